import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/clienteleSearch?listType=clenteleListType": {},
} satisfies SmokeEntries;
