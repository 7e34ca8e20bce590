/** Hand-laid forms: their rows, checks and lookups. */
import { type App, expect, test } from "../support/app";
import { type } from "../support/steps";

const input = (app: App, name: string) => app.shown.getByRole("textbox", { name });
const row = (app: App, label: string) => app.shown.locator(".form-row", { hasText: label });
const save = (app: App) => app.shown.getByRole("button", { name: "保存" }).tap();
const sent = (app: App) => app.server.requestsTo("sample/save").map(({ body }) => body);

const VALID = { name: "甲", contact: { phone: "13800000000" }, amount: 0 };

async function open(app: App, claim?: object): Promise<void> {
  await app.login("sales", "phone");
  app.server.answer("sample/save", { reply: {} }, 9);
  await app.openPage("pages/samplePickerForm", { claim });
}

async function choose(app: App, label: string, option: string): Promise<void> {
  await row(app, label).tap();
  await app.page.locator(".picker-sheet").getByText(option).tap();
  await expect(app.page.locator(".picker-sheet")).toHaveCount(0);
}

test("every kind of row writes its field, into a copy of the record", async ({ app }) => {
  const claim = { ...VALID, kind: null, brands: ["停产"], untouched: null };
  await open(app, claim);
  await expect(app.shown.getByRole("radio", { name: "补货" })).toBeChecked();
  await app.shown.getByRole("button", { name: "查询" }).tap();
  // A tap on a filled field puts the caret at its end.
  await type(input(app, "电话"), "Backspace 5");
  await app.shown.getByRole("radio", { name: "退货" }).tap();
  await choose(app, "等级", "丙");
  await input(app, "数量").fill("");
  await input(app, "数量").pressSequentially("12.55");
  for (const name of ["金樽", "老窖", "金樽"]) await app.shown.getByRole("checkbox", { name }).tap();
  await input(app, "备注").fill("注：");
  await app.shown.getByRole("button", { name: "语音输入" }).tap();
  await expect(input(app, "备注")).toHaveValue("注：今天进店拜访陈列");
  await app.shown.getByRole("button", { name: "拍照" }).tap();
  await app.page.getByRole("button", { name: "从相册选择" }).tap();
  await expect(app.shown.getByAltText("照片")).toBeVisible();
  await app.shown.getByRole("button", { name: "拍照" }).tap();
  await expect(app.toast).toHaveText("最多能上传1张图片");
  await save(app);
  await expect
    .poll(() => sent(app))
    .toEqual([
      {
        name: "查到的名称",
        contact: { phone: "13800000005" },
        kind: 0,
        grade: "丙",
        amount: "12.5",
        brands: ["停产", "老窖"],
        remark: "注：今天进店拜访陈列",
        photos: [expect.any(String)],
        untouched: null,
      },
    ]);
  await expect(app.shown.locator("output[hidden]")).toHaveText(JSON.stringify(claim));
});

test("checks run in their order; spaces are blank, 0 isn't, and a row that isn't shown isn't checked", async ({
  app,
}) => {
  await open(app);
  const steps: [string, string, string][] = [
    ["名称", " ", "数量不能为空!"],
    ["数量", "12-", "数量不是数值"],
    ["数量", "101", "数量过大"],
    ["数量", "0", "名称不能为空!"],
    ["名称", "甲", "请填写电话"],
    ["电话", "138", "电话有误"],
  ];
  for (const [label, value, problem] of steps) {
    await input(app, label).fill(value);
    await save(app);
    await expect(app.toast).toHaveText(problem);
  }
  const fault = app.shown.getByRole("alert");
  await expect(fault, "the row shows it until it is mended").toHaveText("电话有误");
  await input(app, "电话").fill("13800000000");
  await expect(fault).toHaveCount(0);
  await app.shown.getByRole("switch").tap();
  await save(app);
  await expect(app.toast).toHaveText("期限不能为空!");
  expect(sent(app)).toEqual([]);
  await app.shown.getByRole("switch").tap();
  await save(app);
  await expect.poll(() => sent(app)).toEqual([{ ...VALID, amount: "0", kind: 1, isUrgent: 0 }]);
});

test("a changed choice clears the rows that depend on it, and only the newest lookup counts", async ({
  app,
}) => {
  await open(app, VALID);
  await row(app, "批次").tap();
  await expect(app.toast).toHaveText("请先选择商品");
  const held = app.server.hold("sample/price", { reply: { price: 111 } });
  app.server.answer("sample/price", { reply: { price: 222 } });
  await choose(app, "商品", "白酒");
  await choose(app, "批次", "一批");
  await choose(app, "商品", "白酒");
  await expect(row(app, "批次")).toContainText("一批");
  await choose(app, "商品", "红酒");
  await expect(row(app, "批次")).toContainText("请选择");
  await expect(row(app, "单价")).toContainText("222");
  const stale = app.page.waitForEvent("requestfinished", (request) => request.url().includes("sample/price"));
  await held.release();
  await stale;
  await save(app);
  await expect
    .poll(() => sent(app))
    .toMatchObject([{ goodsId: "id红酒", goodsName: "红酒", batchId: null, price: 222 }]);
});

test("a save repeats a failed lookup and never sends the earlier value", async ({ app }) => {
  await open(app, { ...VALID, goodsId: "id白酒", price: 111 });
  for (const msg of ["价目表繁忙", "价目表仍然繁忙"])
    app.server.answer("sample/price", { reply: { status: 0, msg } });
  await choose(app, "商品", "红酒");
  await expect(app.toast).toHaveText("价目表繁忙");
  await expect(row(app, "单价")).not.toContainText("111");
  await save(app);
  await expect(app.toast).toHaveText("价目表仍然繁忙");
  app.server.answer("sample/price", { reply: { price: 222 } });
  await save(app);
  await expect.poll(() => sent(app)).toMatchObject([{ price: 222 }]);
});

test("dates start at their value, a setter stores any shape, and only the tapped photo goes", async ({
  app,
}) => {
  const [a, b] = ["/standin/picture/1/a", "/standin/picture/2/b"];
  await open(app, {
    ...VALID,
    isUrgent: 1,
    due: "2024-05-01",
    time: "2024-05-02 08:30:00",
    tags: "新品",
    photos: [a, b, a],
  });
  await choose(app, "期限", "17");
  await choose(app, "时间", "确定");
  await app.shown.getByRole("checkbox", { name: "促销" }).tap();
  await app.button("删除图片").last().tap();
  await save(app);
  await expect
    .poll(() => sent(app))
    .toMatchObject([{ due: "2024-05-17", time: "2024-05-02 08:30:00", tags: "新品,促销", photos: [a, b] }]);
});
