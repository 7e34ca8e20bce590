import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/externalPage": {
    before: ({ page }) =>
      page.route("https://outside.example/", (route) => route.fulfill({ body: "外部网页" })),
    query: { outsideurl: "https://outside.example/" },
    shows: "outside.example",
  },
  "pages/forgetPwd": { query: { username: "sales" } },
} satisfies SmokeEntries;
