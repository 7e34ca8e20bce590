import type { SaveEntries } from "../support/saves";

export default {
  subscriptions: {
    open: ["pages/informationSubscriptions"],
    change: (app) => app.shown.getByLabel("目标进度").tap(),
    sends: ["POST HTTP_MSG_SUBMITBOOKED"],
    table: "subscriptions",
    stores: { isBook: 1 },
  },
} satisfies SaveEntries;
