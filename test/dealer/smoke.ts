import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/abandonHome": { account: "dealer", shows: "推荐商品" },
  "pages/contacts": { account: "dealer" },
  "pages/user": { account: "dealer" },
} satisfies SmokeEntries;
