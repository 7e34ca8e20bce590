/** The address picker, and what it caches for the terminal form. */
import { ok } from "#standin/reply";
import { type App, expect, test } from "../support/app";

const DISTRICTS = "HTTP_CUSTOMERS_REFER_DISTRICTS";
const YUZHONG = {
  container: "addr",
  value: ["500000000000", "500100000000", "500103000000"],
  fullName: "重庆市 市辖区 渝中区 ",
};

interface Opener {
  answers: unknown[];
  pick(page: string, query: object): void;
}
const opener = <T>(app: App, read: (opener: Opener) => T) =>
  app.page.evaluate(`(${read})(opener)`) as Promise<T>;

async function choose(app: App, { isMin = false } = {}): Promise<void> {
  await app.login("sales");
  await app.openPage("pages/samplePicking");
  await app.page.evaluate((compact) => {
    const { rest } = (window as unknown as { __app: { rest: { isMin: boolean } } }).__app;
    rest.isMin = compact;
  }, isMin);
  await opener(app, (page) => page.pick("corpPages/selectAddress", { container: "addr" }));
}
const tap = (app: App, name: string) => app.page.getByRole("option", { name, exact: true }).tap();
const columns = (app: App) => app.page.locator(".address-column");

/** The names in each of the three lists that stay. */
const kept = (app: App) =>
  app.page.evaluate(() =>
    ["second_city", "third", "third_other"].map((list) => {
      const text = localStorage.getItem(`key_cache_${list}_district`);
      return (
        text &&
        JSON.parse(text)
          .map(({ name }: { name: string }) => name.slice(0, 2))
          .join()
      );
    }),
  );

test("a county answers with its full path, and its siblings are cached", async ({ app, server }) => {
  await choose(app);
  await tap(app, "山东省");
  await tap(app, "淄博市");
  await expect(columns(app).nth(2)).toHaveText(/张店区/);
  expect(await kept(app)).toEqual([null, "张店,临淄,桓台", null]);
  await tap(app, "重庆市");
  await expect(columns(app).nth(2)).toHaveText("");
  await tap(app, "市辖区");
  await tap(app, "渝中区");
  await expect.poll(() => opener(app, ({ answers }) => answers)).toEqual([YUZHONG]);
  await expect.poll(() => kept(app)).toEqual(["市辖,县", "万州,渝中,江北,沙坪", "城口,丰都,垫江"]);
  const sent = server.requestsTo(DISTRICTS).map(({ query }) => Object.values(query).join(" "));
  expect(sent).toEqual([
    ...[" 2 1 100 0", "370000000000 3 100", "370300000000 4 1 100"],
    ...["500000000000 3 100", "500100000000 4 1 100", "500200000000 4 1 100 0"],
  ]);
});

test("the last tap wins, and a failed one can be retried", async ({ app, server }) => {
  server.answer(DISTRICTS, { reply: { status: 0, msg: "区划维护中" } });
  await choose(app);
  await expect(app.page.getByText("区划维护中")).toBeVisible();
  await app.page.getByRole("button", { name: "重新加载" }).tap();
  await tap(app, "江苏省");
  await expect(columns(app).nth(1)).toHaveText(/南京市/);

  const lateReply = app.page.waitForResponse(/parent\.id=110000000000/);
  const held = server.hold(DISTRICTS);
  await tap(app, "北京市");
  await held.arrived;
  server.answer(DISTRICTS, { status: 500 });
  await tap(app, "山东省");
  await expect(columns(app).nth(1)).toHaveText("");
  await tap(app, "山东省");
  await expect(columns(app).nth(1)).toHaveText(/济南市/);
  await held.release();
  await lateReply;
  await expect(columns(app).nth(1)).toHaveText(/济南市/);
  expect(await kept(app)).toEqual([null, null, null]);
});

test("the compact build goes down to the towns", async ({ app, server }) => {
  await choose(app, { isMin: true });
  await tap(app, "北京市");
  await tap(app, "市辖区");
  await app.idle();
  server.answer(DISTRICTS, { reply: { content: [{ id: "110101001000", fullName: "东华门街道" }] } });
  await tap(app, "东城区");
  await tap(app, "东华门街道");
  const fullName = "北京市 市辖区 东城区 东华门街道 ";
  await expect.poll(() => opener(app, ({ answers }) => answers)).toMatchObject([{ fullName }]);
  const sent = server.requestsTo(DISTRICTS).map(({ query }) => Object.values(query).join(" "));
  expect(sent).toEqual(["CN 1 100 0", "110000000000 2 100", "110100000000 3 100", "110101000000 4 100"]);
  expect(await kept(app)).toEqual([null, null, null]);
});

test("a city without counties can be chosen itself", async ({ app, server }) => {
  await choose(app);
  await tap(app, "山东省");
  await app.idle();
  server.answer(DISTRICTS, { reply: ok([]) });
  await tap(app, "济南市");
  await tap(app, "无下级地区，选到这里");
  await expect
    .poll(() => opener(app, ({ answers }) => answers))
    .toMatchObject([{ value: ["370000000000", "370100000000"], fullName: "山东省 济南市 " }]);
});

test("an empty list of provinces is a failure with a retry", async ({ app, server }) => {
  server.answer(DISTRICTS, { reply: ok([]) });
  await choose(app);
  await app.button("重新加载").tap();
  await expect(columns(app).first()).toContainText("山东省");
});
