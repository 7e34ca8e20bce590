/** The activities of one customer, page by page. */
import { expect, test } from "../support/app";

const HOSTED = "HTTP_CUSTOMERS_REFER_GETHOSTAPPLY";

test("a customer's activities come with their states, until there are no more", async ({ app, server }) => {
  const { page } = app;
  const rows = page.locator(".page-current .rows:not(.skeleton) > .row");
  server.db.activities = Array.from({ length: 65 }, (_, index) => ({
    id: `activity${index}`,
    merTopic: `品鉴会 ${index}`,
    masterCustomerId: index < 45 ? "customer10001" : "customer10002",
    saleMarketId: server.db.customers[0]!["marketAreaId"],
    approveStatus: index % 4,
  }));
  await app.login("sales");
  await app.openPage("pages/clienteleHostActivity", { customerId: "customer10001" });
  await expect(rows.nth(2)).toContainText("已通过");
  await app.picture("activities");
  expect(server.requestsTo(HOSTED)[0]!.query).toEqual({ customerId: "customer10001", page: "0", size: "20" });

  const content = page.locator(".page-current .page-content");
  // The second page may load by itself, as the first ends just below the screen.
  await expect(async () => {
    await content.evaluate((el) => el.scrollTo(0, el.scrollHeight));
    await expect(page.getByText("没有更多数据了")).toBeVisible({ timeout: 300 });
  }).toPass();
  await expect(rows).toHaveCount(45);
  expect(server.requestsTo(HOSTED).map(({ query }) => query["page"])).toEqual(["0", "1", "2", "3"]);

  await app.openPage("pages/clientelePartActivity", { customerId: "customer10001" });
  await expect(rows).toHaveCount(20);
  server.db.activities = [];
  await app.openPage("pages/clienteleHostActivity", { customerId: "customer10002" });
  await expect(page.getByText("暂无数据")).toBeVisible();
});
