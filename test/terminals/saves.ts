import type { SaveEntries } from "../support/saves";
import { tap, tapAbove } from "../support/steps";

const table = "outlets";

export default {
  "an outlet": {
    open: ["pages/posterminal", "春江便利店", "更多操作", "编辑"],
    change: { 终端联系人: "林小满" },
    sends: ["POST HTTP_POS_EDIT"],
    table,
    // The market of whoever saves is added.
    stores: { contictsPerson: "林小满", "terminalMarkets.new": [{ cityMarketId: "area0212010101" }] },
  },
  // The service takes whole records only, so this one is read first.
  "an outlet's attachments": {
    open: ["pages/posterminal", "春江便利店", "附件"],
    change: async (app) => {
      await tap(app, /^删除/);
      await tapAbove(app, "确定");
    },
    button: "确定",
    sends: ["HTTP_POS_GETDETAIL", "POST HTTP_POS_EDIT"],
    table,
    stores: {
      "terminalAttachGroupDtos.1.list.0": "gone",
      "terminalAttachGroupDtos.1.attachmentCount": 1,
    },
  },
} satisfies SaveEntries;
