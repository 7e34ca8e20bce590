/** What the tests of the ERP bills do again and again. */
import type { Row } from "#standin/engine";
import { fill, inPicker, pickOption } from "../customers/steps";
import { type App, expect } from "../support/app";
import { tap, tapLast } from "../support/steps";

export const GATEWAY = "HTTP_INTERFACE_CALLKQ";

/** The data of each call of an ERP method. */
export const calls = (app: App, method: string): Row[] =>
  app.server.requestsTo(GATEWAY).flatMap(({ body }) => (body["method"] === method ? [body["data"]] : []));

/** Answers a method with this reply until the returned function is called, but not before `start`. */
export async function replace(
  app: App,
  method: string,
  json: object,
  status = 200,
  start: Promise<void> = Promise.resolve(),
) {
  let isActive = true;
  await app.page.route("**/interfaces/call*", async (route) => {
    if (!isActive || route.request().postDataJSON()?.method !== method) return route.fallback();
    await start;
    await route.fulfill({ json, status });
  });
  return () => {
    isActive = false;
  };
}

/**
 * The ERP system does what the next call of a method asks, but its answer gets lost; "dropped": it never gets there. A
 * gateway says so, as the app could tell that an aborted request has never left.
 */
export async function lose(app: App, method: string, how: "lost" | "dropped" = "lost"): Promise<void> {
  let isActive = true;
  await app.page.route("**/interfaces/call*", async (route) => {
    if (!isActive || route.request().postDataJSON()?.method !== method) return route.fallback();
    isActive = false;
    if (how === "lost") await route.fetch();
    await route.fulfill({ status: 504 });
  });
}

/** The value that a form shows under a label. */
export const shownAs = (app: App, label: string) =>
  app.shown.locator(".form-row", { hasText: label }).locator(".form-field");

export const save = (app: App) => tap(app, "保存并提交");

export async function expectStop(app: App, text: string): Promise<void> {
  await save(app);
  await expect(app.toast).toHaveText(text);
  // The tap on the button also leaves a field, whose own message comes before the save has stopped.
  await expect(app.shown).not.toHaveAttribute("aria-busy", "true");
}

export const pickGoods = (app: App, row: string | RegExp, index = 0) =>
  inPicker(app, row, "pages/goodsListquery", async () => {
    await app.shown
      .getByRole("button", { name: /浓香高端酒|品鉴用品/ })
      .first()
      .tap();
    await app.button("查询").tap();
    await app.expectPage("pages/selectGoods");
    await app.rows.nth(index).tap();
  });

export const CUSTOMER = "郭记酒业";

export async function fillCredit(app: App): Promise<void> {
  await app.expectPage("pages/indentCreditAdded");
  await pickOption(app, "单据类型");
  await pickOption(app, "客户", CUSTOMER);
  await pickOption(app, "额度类型");
  await fill(app, { 本次申请: "300.5" });
  await tap(app, "有效期结束");
  await tapLast(app, "确定");
}

export async function fillPrice(app: App): Promise<void> {
  await app.expectPage("pages/indentPriceAdded");
  await pickOption(app, "客户", CUSTOMER);
  await fill(app, { 调价幅度: "-3.5", 申请数量: "24", 备注: "婚宴用酒" });
  await pickGoods(app, "商品名称");
  for (const row of ["运输方式", "发货地点", "价格政策"]) await pickOption(app, row);
  // A price that arrives only during the save is shown to the user first, and nothing is sent.
  await app.idle();
}

export async function fillPromotion(app: App): Promise<void> {
  await app.expectPage("pages/indentPromotionAdded");
  await pickOption(app, "费用归集客户", CUSTOMER);
  await pickOption(app, "预算属性");
  await pickOption(app, "收支项目");
  await pickGoods(app, /^物料/);
  await fill(app, { 主数量: "3" });
  await app.idle();
}

/** Opens the detail of the newest bill of `sales` with this type and status; `link` makes it an approver's. */
export async function openBill(
  app: App,
  page: string,
  type: string,
  status: number,
  link = "",
): Promise<Row> {
  const entry = app.server.db.erpBills.find(
    ({ billType, bill }) => billType === type && bill.fstatusflag === status,
  )!;
  await app.openPage(`pages/${page}?billId=${entry["id"]}${link}`);
  await expect(app.shown).toContainText(entry["bill"].vbillcode);
  return entry["bill"];
}
