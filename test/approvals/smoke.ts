import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/examineSubmit": { account: "branch", shows: "客户移交申请" },
} satisfies SmokeEntries;
