/** Forms that the server lays out, on a phone: filling, choosing, saving, opening again. */
import type { Page } from "@playwright/test";
import { type App, expect, shown, test } from "../support/app";
import { type } from "../support/steps";
import { field } from "../visits/steps";

interface Sample {
  sample: { saved: Record<string, unknown>[] };
  shownPage(): { handBack(answer: object): void };
  __app: { goBack(): Promise<unknown> };
}

const line = (page: Page, name: string) => shown(page).locator(`[data-key="${name}"]`);
const saved = (page: Page) => page.evaluate(() => (window as unknown as Sample).sample.saved);

async function openForm(app: App, settings: object, record: object = {}): Promise<void> {
  const query = { settings, record, organzationId: "org0212", terminalStoreId: "outlet10001" };
  await app.openPage(`pages/sampleForm?t=${Math.random()}`, query);
  await app.shown.locator(".ui-template-form").waitFor();
}

/** Makes the open picker answer with this choice. */
const pick = (page: Page, choice: object) =>
  page.evaluate((answer) => (window as unknown as Sample).shownPage().handBack(answer), choice);

const report = {
  busiObject: "visitPurchaseReport",
  templateType: "mob-edit",
  tables: { visitReportDetail: { list: "details", keys: "goodsId" } },
};
const goods = { id: "goods10001", code: "10001", text: "泉城老窖52度500ml", price: 468, unitName: "瓶" };

test("a form is filled, saved and opened again with the same values", async ({ app }) => {
  const { page } = app;
  await app.login("sales", "phone");
  await openForm(app, report, { recordId: "v1", lastReportDate: "2026-01-05 08:00:00" });

  await shown(page).getByRole("button", { name: "保存" }).tap();
  await expect(page.locator(".toast")).toHaveText(/本次上报日期不能为空/);
  const fault = line(page, "visitPurchaseReport_reportDate").getByRole("alert");
  await expect(fault).toHaveText("不能为空");
  await expect(async () => {
    await shown(page)
      .locator(".page-content")
      .evaluate((content) => content.scrollTo(0, 9999));
    await expect(fault).not.toBeInViewport({ timeout: 100 });
  }).toPass();
  await shown(page).getByRole("button", { name: "保存" }).tap();
  await expect(fault).toBeInViewport();

  await field(page, "visitPurchaseReport_reportDate").tap();
  await page.getByRole("button", { name: "确定" }).tap();
  const today = new Date().toLocaleDateString("sv", { timeZone: "Asia/Shanghai" });
  await expect(field(page, "visitPurchaseReport_reportDate")).toHaveText(today);
  await expect(fault).toHaveCount(0);

  await line(page, "visitReportDetail_goodsId").tap();
  await expect(shown(page)).not.toHaveAttribute("data-page", "sampleForm");
  await pick(page, goods);
  await expect(field(page, "visitReportDetail_goodsId_Name")).toHaveText(goods.text);
  await expect(shown(page).locator(".form-rowname")).toHaveText(goods.text);
  await field(page, "visitReportDetail_purchaseCount").fill("2");
  await expect(field(page, "visitReportDetail_ext01")).toHaveValue("12");
  await field(page, "visitReportDetail_ext02").fill("3");
  await line(page, "visitReportDetail_remark").getByRole("button", { name: "语音输入" }).tap();
  await expect(field(page, "visitReportDetail_remark")).toHaveValue("今天进店拜访陈列整齐");
  await shown(page).getByRole("button", { name: "添加" }).tap();
  await shown(page).getByRole("button", { name: "暂存" }).tap();

  const [record] = await saved(page);
  expect(record).toMatchObject({
    recordId: "v1",
    reportDate: today,
    lastReportDate: "2026-01-05 08:00:00",
    persistStatus: "new",
  });
  expect(record!["details"]).toMatchObject([
    {
      goodsId: goods.id,
      purchaseCount: "2",
      ext01: "12",
      ext05: "0.5",
      price: "468",
      id: "",
      persistStatus: "new",
    },
  ]);

  await openForm(app, report, {
    ...record,
    id: "card1",
    details: [{ ...(record!["details"] as object[])[0], id: "row1", persistStatus: "nrm" }],
  });
  await expect(field(page, "visitReportDetail_goodsId_Name")).toHaveText(goods.text);
  await expect(field(page, "visitReportDetail_ext01")).toHaveValue("12");
  await shown(page).getByRole("button", { name: "保存" }).tap();
  const [again] = await saved(page);
  expect(again).toMatchObject({
    id: "card1",
    persistStatus: "upd",
    details: [{ id: "row1", persistStatus: "upd" }],
  });
});

test("a refused key changes no other field, and a retyped number is saved without its zeros", async ({
  app,
}) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  const details = [{ id: "row1", goodsId: goods.id, purchaseCount: 1.17, ext01: 7 }];
  await openForm(app, report, { id: "card1", details });
  const [cases, bottles] = ["purchaseCount", "ext01"].map((key) => field(page, `visitReportDetail_${key}`));
  await type(cases!, "5");
  await app.idle();
  await expect(cases!).toHaveValue("1.17");
  await expect(bottles!).toHaveValue("7");
  await type(bottles!, "Backspace 0 1 2 . 5");
  await expect(bottles!).toHaveValue("012");
  await expect(cases!).toHaveValue("2");
  await app.idle();
  await shown(page).getByRole("button", { name: "暂存" }).tap();
  expect(await saved(page)).toMatchObject([{ details: [{ purchaseCount: "2", ext01: "12" }] }]);

  // Both were typed by now, but the bottles were counted in cases of the former goods.
  await type(cases!, "Backspace 3");
  await expect(bottles!).toHaveValue("18");
  server.answer("HTTP_REF_DEAL_GOODS_UNIT", { status: 502 });
  await line(page, "visitReportDetail_goodsId").tap();
  await expect(shown(page)).not.toHaveAttribute("data-page", "sampleForm");
  await pick(page, { ...goods, id: "goods10002" });
  await expect(bottles!).toHaveValue("");
  await expect(cases!).toHaveValue("3");
  await type(field(page, "visitReportDetail_ext05"), ".");
  await app.idle();
  await shown(page).getByRole("button", { name: "暂存" }).tap();
  await expect(field(page, "visitReportDetail_ext05")).toHaveValue("");
  expect(await saved(page)).toMatchObject([{}, { details: [{ purchaseCount: "3", ext01: "", ext05: "" }] }]);
});

test("an answer reaches only the form, the row and the field that asked", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  await openForm(app, { busiObject: "visitDisplayCheck", templateType: "mob-edit" });
  await shown(page).getByRole("tab", { name: "品项陈列" }).tap();
  await shown(page).getByRole("button", { name: "添加" }).tap();
  const categories = field(page, "visitItemDisplay_categoryId_Name");

  await categories.nth(1).tap();
  await expect(shown(page)).not.toHaveAttribute("data-page", "sampleForm");
  await page.evaluate(() => (window as unknown as Sample).__app.goBack());
  await categories.nth(1).tap();
  await expect(shown(page)).not.toHaveAttribute("data-page", "sampleForm");
  await pick(page, { id: "category2", text: "清香型" });
  await expect(categories).toHaveText(["请选择", "清香型"]);

  // Another page's picker of the same kind.
  await app.openPage("corpPages/newAgentOptions?type=productCategoryId");
  await pick(page, { id: "category3", text: "酱香型" });
  await expect(categories).toHaveText(["请选择", "清香型"]);
});

test("a save sends a photo again that couldn't be uploaded, and waits until it is stored", async ({
  app,
}) => {
  const { page, server } = app;
  app.allow(/photo not uploaded/);
  await app.login("sales", "phone");
  await openForm(app, { busiObject: "visitSummary", templateType: "mob-edit" });
  server.answer("POST HTTP_UPLOAD_FILE", { status: 500 });
  await shown(page).getByRole("button", { name: "拍照" }).tap();
  await expect(shown(page).getByText("重新上传")).toBeVisible();
  const held = server.hold("POST HTTP_UPLOAD_FILE");
  for (let tap = 0; tap < 2; tap++) {
    await shown(page).getByRole("button", { name: "暂存" }).tap();
    await expect(page.locator(".toast")).toHaveText(/请等待图片上传完成后重试/);
  }
  await held.release();
  await expect(shown(page).locator(".know-imgitem img[data-src^='/']")).toBeVisible();
  await shown(page).getByRole("button", { name: "暂存" }).tap();
  const [record] = await saved(page);
  expect(record!["photos"]).toMatch(/^\//);

  // The record may hold the photo by now, so its file stays until the next save.
  await shown(page).getByRole("button", { name: "删除图片" }).tap();
  await app.dialog.getByRole("button", { name: "确定" }).tap();
  await expect(shown(page).locator(".know-imgitem")).toHaveCount(0);
  await app.idle();
  expect(server.requestsTo("HTTP_DEL_FILE")).toEqual([]);
});

test("what a server writes is shown as text", async ({ app }) => {
  const { page, server } = app;
  const nasty = `<img src=x onerror="window.hacked=1">{{js "hacked"}}\${1}`;
  const items = [
    { type: "text", key: "a", label: nasty, busiTip: nasty, required: "1" },
    { type: "label", key: "b", label: "b" },
    { type: "docrefer", key: "c", label: "c", refcode: nasty },
    { type: "label", key: "d", label: "d" },
  ];
  server.db.templates.push({
    busiObject: "nasty",
    templateId: "nasty",
    publishTime: 1,
    schema: {
      head: { visible: "1", comps: [{ type: "form", objectKey: "nasty", items }] },
      tabs: [1, 2].map((tab) => ({
        tabName: nasty,
        visible: "1",
        comps: [{ type: "table", objectKey: `t${tab}`, items }],
      })),
    },
  });
  await app.login("sales");
  const record = { b: nasty, c: nasty, c_Name: nasty };
  await openForm(app, { busiObject: "nasty", templateType: "mob-edit" }, record);
  await expect(line(page, "nasty_a").locator(".item-title")).toHaveText(`${nasty}*`);
  await expect(field(page, "nasty_b")).toHaveText(nasty);
  await expect(field(page, "nasty_d")).toHaveText("");
  await shown(page).getByRole("button", { name: "保存" }).tap();
  await expect(page.locator(".toast")).toContainText(nasty);
  for (const name of ["nasty_a", "t1_a"]) {
    await field(page, name).fill(nasty);
    await shown(page).getByRole("button", { name: "保存" }).tap();
  }
  await expect(shown(page).getByRole("tab", { selected: true })).toHaveAttribute("aria-controls", "t2_tab");
  await expect(shown(page).getByRole("tab", { selected: true })).toBeInViewport();
  await openForm(app, { busiObject: "nasty", templateType: "mob-detail" }, record);
  await expect(line(page, "nasty_c").locator(".item-after")).toHaveText(nasty);
  expect(await page.evaluate(() => "hacked" in window)).toBe(false);
});

test("typing renders only the row that depends on it", async ({ app }) => {
  const { page } = app;
  await app.login("sales");
  const rows = Array.from({ length: 20 }, (_, index) => ({ id: `${index}`, price: 2 }));
  await openForm(
    app,
    { busiObject: "visitDisplayCheck", templateType: "mob-edit" },
    { visitPayDisplayList: rows },
  );
  await shown(page).getByRole("tab", { name: "付费陈列" }).tap();
  await page.evaluate(() => {
    const changed = new Set<Element>();
    Object.assign(window, { changed });
    new MutationObserver((records) => {
      for (const { target } of records) {
        const row = (target instanceof Element ? target : target.parentElement)?.closest("section");
        if (row) changed.add(row);
      }
    }).observe(document.querySelector(".ui-template-form")!, {
      subtree: true,
      childList: true,
      characterData: true,
      attributes: true,
    });
  });
  const changed = () => page.evaluate(() => (window as unknown as { changed: Set<Element> }).changed.size);
  await field(page, "visitPayDisplay_remark").first().fill("整齐");
  expect(await changed()).toBe(0);
  await field(page, "visitPayDisplay_num").nth(3).fill("4");
  await expect(field(page, "visitPayDisplay_amount").nth(3)).toHaveValue("8");
  expect(await changed()).toBeLessThanOrEqual(1);
});

test("a template that fails to load can be retried", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales");
  server.answer("POST HTTP_BASE_TEMPLE_PROVIDE", { status: 502 });
  await app.openPage("pages/sampleForm", {
    settings: { busiObject: "cwdaily", templateType: "mob-edit" },
    record: { content: "拜访" },
  });
  await shown(page).getByRole("button", { name: "重新加载" }).tap();
  await expect(field(page, "cwdaily_content")).toHaveValue("拜访");
});
