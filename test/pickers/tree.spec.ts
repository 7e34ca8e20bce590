/** The tree picker: one tap or many ticks, a search in between, and the answer that the form gets. */
import { type App, expect, test } from "../support/app";

const CLASSES = "HTTP_PRODUCT_GETCLASSES";

/** Opens the picker from a form that notes what it gets back. */
async function choose(app: App, query: object): Promise<void> {
  await app.page.evaluate(
    (given) =>
      (window as unknown as { opener: { pick(page: string, query: object): void } }).opener.pick(
        "corpPages/tree",
        given,
      ),
    query,
  );
}
async function openForm(app: App): Promise<void> {
  await app.login("sales");
  await app.openPage("pages/samplePicking");
}
const row = (app: App, name: string) => app.shown.locator(`.tree-row[data-name="${name}"] .tree-name`);
const names = (app: App) =>
  app.shown
    .locator(".tree-row")
    .evaluateAll((rows) => rows.map((one) => (one as HTMLElement).dataset["name"]).join(" "));
const answers = (app: App): Promise<Record<string, unknown>[]> => app.page.evaluate("opener.answers");

test("one tap answers, only on a leaf unless the form allows others", async ({ app, server }) => {
  await openForm(app);
  await choose(app, { type: "agentType", key: "kind", searchParams: { idepth: 3, orgId: "7" } });
  await row(app, "零售商").tap();
  await expect.poll(() => names(app)).toBe("无 经销商 零售商 连锁超市 烟酒店 餐饮店 电商");
  await row(app, "烟酒店").tap();
  await expect.poll(() => answers(app)).toHaveLength(1);
  const [answer] = await answers(app);
  const chosen = { id: "0202", code: "C0202", name: "烟酒店" };
  expect(answer).toMatchObject({ key: "kind", type: "agentType", ...chosen });
  expect(JSON.parse(answer!["data"] as string)).toEqual({ "0202": { ...chosen, depth: "2" } });
  expect(answer!["dataAll"]).toHaveLength(3);
  expect(server.requestsTo("HTTP_AGENT_GETAGENTCATEGORYLISTBYPARENTID")[0]!.query).toEqual({
    idepth: "1",
    orgId: "7",
  });

  await choose(app, { type: "agentType", finalSelection: false, selected: answer!["data"] });
  await app.shown.getByRole("button", { name: "下级" }).nth(1).tap();
  await expect(row(app, "烟酒店")).toHaveAttribute("aria-checked", "true");
  await row(app, "烟酒店").tap();
  await choose(app, { type: "agentType", selected: answer!["data"] });
  await row(app, "无").tap();
  await expect.poll(() => answers(app)).toHaveLength(3);
  for (const empty of (await answers(app)).slice(1))
    expect(empty).toMatchObject({ id: "", code: "", name: "" });
});

test("many ticks outlast a search and are answered together", async ({ app, server }) => {
  const leaf = (id: number, name: string) => ({ id, name, iDepth: 2, iStatus: 1 });
  const lsChildClass = [leaf(30, "特曲"), leaf(4, "老窖"), leaf(5, "陈酿")];
  server.answer(CLASSES, {
    reply: { status: 1, data: { content: [{ id: 1, name: "白酒", lsChildClass }] } },
  });
  await openForm(app);
  const selected = JSON.stringify({ gone: { id: "gone", name: "停产" } });
  await choose(app, { type: "productClass", singleSelection: false, selected });
  await row(app, "白酒").tap();
  const summary = app.shown.locator(".tree-summary");
  for (const name of ["特曲", "老窖", "陈酿", "老窖"]) await row(app, name).tap();
  await expect(summary).toHaveText("特曲,陈酿");
  const search = app.shown.getByPlaceholder("搜索");
  await search.fill("老");
  await expect.poll(() => names(app)).toBe("白酒 老窖");
  await search.fill("老(");
  await row(app, "老窖").tap();
  await search.fill("");
  await expect.poll(() => names(app)).toBe("无 白酒");
  await expect(summary).toHaveCount(0);
  await app.shown.getByRole("button", { name: "确定" }).tap();
  await expect
    .poll(() => answers(app))
    .toMatchObject([{ id: "4,5,30,gone", code: ",,,", name: "老窖,陈酿,特曲,停产" }]);

  await choose(app, { type: "productClass", singleSelection: false, selected });
  await row(app, "无").tap();
  await row(app, "白酒").tap();
  await row(app, "特曲系列").tap();
  await expect(row(app, "无")).toHaveAttribute("aria-checked", "false");
  await app.shown.getByRole("button", { name: "确定" }).tap();
  await expect.poll(() => answers(app)).toMatchObject([{}, { name: "特曲系列" }]);
});

test("chain organisations wait for the button", async ({ app }) => {
  await openForm(app);
  await choose(app, { type: "parentId" });
  await row(app, "银座商城股份有限公司").tap();
  await row(app, "家家悦集团股份有限公司").tap();
  await expect(app.shown.getByRole("radio", { checked: true })).toHaveText(/家家悦集团/);
  await app.shown.getByRole("button", { name: "确定" }).tap();
  await expect.poll(() => answers(app)).toMatchObject([{ id: "02", code: "LS02" }]);
});

test("if the tree fails to load, the form is unchanged", async ({ app, server }) => {
  await openForm(app);
  server.answer("HTTP_KNOWLEDGE_CATALOGS", { reply: { status: 0, msg: "知识库维护中" } });
  await choose(app, { type: "knowDir" });
  await expect(app.page.getByText("知识库维护中")).toBeVisible();
  await expect.poll(() => answers(app)).toEqual(["nothing"]);
  await expect(app.shown).toHaveAttribute("data-page", "samplePicking");
});

test("a request that fails after the picker was left doesn't go back again", async ({ app, server }) => {
  await openForm(app);
  const tree = server.hold("HTTP_AGENT_GETAGENTAREALISTTREE", { status: 500 });
  await choose(app, { type: "agentRegion" });
  await tree.arrived;
  await app.button("返回").dispatchEvent("click");
  await tree.release();
  await app.idle();
  expect(await app.address()).toBe("pages/samplePicking");
  expect(await app.toast.count()).toBe(0);
});
