import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/externalLink?externalUrl=https%3A%2F%2Fexample.com%2Fa": {},
} satisfies SmokeEntries;
