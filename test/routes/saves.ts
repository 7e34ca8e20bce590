import type { SaveEntries } from "../support/saves";

export default {
  "a route": {
    open: ["pages/lineMaintain", "泉城路线", "编辑"],
    change: { 路线名称: "泉城环线" },
    sends: ["PUT HTTP_ROUTES_GETONEBYIDUPD"],
    table: "routes",
    stores: { name: "泉城环线" },
    broken: "reads before the write",
  },
} satisfies SaveEntries;
