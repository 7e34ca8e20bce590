import type { SaveEntries } from "../support/saves";
import { tap } from "../support/steps";

export default {
  "a route": {
    open: ["pages/lineMaintain", "泉城路线", "编辑"],
    change: { 路线名称: "泉城环线" },
    sends: ["PUT HTTP_ROUTES_GETONEBYIDUPD"],
    table: "routes",
    stores: { name: "泉城环线" },
  },
  "a cycle": {
    open: ["pages/lineCycle", "日常拜访", "更多", "编辑"],
    change: async (app) => {
      await tap(app, /拜访主题/);
      await app.shown.getByText("政策宣讲").tap();
    },
    sends: ["PUT HTTP_ROUTES_PERIODSUPDATE"],
    table: "routeCycles",
    stores: { subjectId: "visitSubject06", subjectCode: "06", subjectName: "政策宣讲" },
  },
} satisfies SaveEntries;
