/** The three application forms: what they show is what they save. */
import { field, fill, inPicker, pickOption } from "../customers/steps";
import { expect, test } from "../support/app";
import { fromMenu, tap, tapLast, type } from "../support/steps";
import {
  calls,
  expectStop,
  fillCredit,
  fillPrice,
  fillPromotion,
  lose,
  openBill,
  pickGoods,
  replace,
  save,
  shownAs,
} from "./steps";

const LOOKED_UP = "查询结果已更新，请核对后提交";
const NOW = /^[\d-]{10} \d\d:\d\d:\d\d$/;
const DAY_END = /^[\d-]{10} 23:59:59$/;
const WRITE_BACK = "POST reze-act/mer/apply-prom-items/apply-num-writeback";
/** What every saved bill says of its origin. */
const FROM_HERE = { usercode: "021201011", sourceSystem: "Corventa" };

test.beforeEach(({ app }) => app.login("sales"));

test("a reopened picker marks what the bill holds", async ({ app }) => {
  const forms: [page: string, type: string, status: number, rows: string[]][] = [
    ["indentCreditMessage", "4320", 1, ["客户", "额度类型"]],
    ["indentPriceMessage", "4313", -1, ["运输方式", "发货地点", "价格政策"]],
    ["indentPromotionMessage", "4642", 0, ["收支项目", "发货库存组织"]],
  ];
  const marked = app.rows.filter({ has: app.page.getByRole("img", { name: "当前选择" }) });
  for (const [page, type, status, rows] of forms) {
    await openBill(app, page, type, status);
    await fromMenu(app, "编辑");
    for (const row of rows) {
      const value = await shownAs(app, row).first().innerText();
      await inPicker(app, row, "corpPages/newAgentOptions", async () => {
        await expect(marked.locator(".row-title"), row).toHaveText([value]);
        await tap(app, "返回");
      });
    }
    if (page !== "indentPriceMessage") continue;
    await pickOption(app, "客户", "福满楼");
    await expect(shownAs(app, "发货地点")).toHaveText("请选择");
  }
});

test("credit: sums keep their decimals, and a new customer keeps nothing of the former one", async ({
  app,
}) => {
  await app.openPage("pages/indentCreditAdded?isNew=true");
  await expectStop(app, "客户不能为空!");
  const restore = await replace(app, "nolmnyqry", { respdata: [{ norglimitmny: 200.7 }] });
  await fillCredit(app);
  await expect(shownAs(app, "累计额度")).toHaveText("￥501.20");
  expect(calls(app, "creditlevelquery")).toEqual([{ pk_org: "1001AK0212", ccustid: "KH10033" }]);
  await expect(shownAs(app, "信用等级")).toContainText("级");
  await fill(app, { 本次申请: "三百" });
  await expectStop(app, "本次申请不是数值");
  const amount = app.shown.getByLabel("本次申请");
  await amount.fill("85000");
  await amount.blur();
  await type(amount, "Backspace 5");
  await expect(amount, "a tap on a filled amount puts the caret at its end").toHaveValue("85005");

  restore();
  await replace(app, "nolmnyqry", {});
  await replace(app, "creditlevelquery", { message: "等级查询失败" }, 500);
  await pickOption(app, "客户", "福满楼");
  await fill(app, { 本次申请: "0" });
  await expectStop(app, "提交成功!");
  const head = { pk_org: "1001AK0212", ccustid: "KH10029", ctrantypeid: "creditType01", norglimitmny: null };
  const quota = { climittypeid: "quota1001AK02120", norglimitmny: "", currentapply: "0" };
  expect(calls(app, "creditremote")).toEqual([
    {
      ...{ type: "1", picUrl: "", usercode: "021201011" },
      credits: [
        {
          ...{ ...head, ...FROM_HERE },
          ...{ climitlevel: null, climitlevelName: "", vdef11: "", vnote: "" },
          items: [
            { ...quota, dfromdate: expect.stringMatching(NOW), dtodate: expect.stringMatching(DAY_END) },
          ],
        },
      ],
    },
  ]);
});

test("credit: an edit saves the record's own domain, end date and photos", async ({ app, server }) => {
  await app.openPage("pages/indentCreditAdded?isNew=false");
  await expect(app.shown).toContainText("暂无数据");
  await expect(app.button("保存并提交")).toHaveCount(0);

  for (const { bill } of server.db.erpBills) Object.assign(bill, { pk_org: "1001AK0215", org_name: null });
  const bill = await openBill(app, "indentCreditMessage", "4320", 1);
  const { ccreditauditid, cust_code, vdef11, vnote, ctrantypeid, climitlevel, climitlevelName, items } = bill;
  const [{ dfromdate, dtodate, climittypeid, currentapply, norglimitmny }] = items;
  await expect(app.shown.locator(".fact", { hasText: "有效期开始" })).toContainText(dfromdate);
  await expect(app.shown.locator(`.photo-strip img[src*="${vdef11}"]`)).toBeVisible();
  const sum = (Number(norglimitmny) + Number(currentapply)).toLocaleString("en", {
    minimumFractionDigits: 2,
  });
  await expect(app.shown.locator(".fact", { hasText: "累计额度" })).toContainText(`￥${sum}`);
  await fromMenu(app, "编辑");
  await expect(shownAs(app, "信用控制域"), "it is saved, though its name is unknown").toHaveText("已选择");
  await expectStop(app, "提交成功!");
  const amounts = { norglimitmny: String(norglimitmny), currentapply: String(currentapply) };
  expect(calls(app, "creditremote")[0]!["credits"]).toEqual([
    {
      ...{ ...FROM_HERE, ccreditauditid, ctrantypeid, pk_org: "1001AK0215", ccustid: cust_code },
      ...{ climitlevel, climitlevelName, norglimitmny, vdef11, vnote },
      items: [{ climittypeid, ...amounts, dfromdate, dtodate }],
    },
  ]);
  expect(calls(app, "approveflowaction")).toEqual([
    {
      ...{ cusercode: "021201011", billid: ccreditauditid, billtype: "4320" },
      ...{ actiontype: "SAVE", approveresult: "", checknote: "" },
    },
  ]);
});

test("credit: all quotas of a bill from a desk are shown, and an edit of the first keeps the others", async ({
  app,
  server,
}) => {
  const period = { dfromdate: "2026-01-01 00:00:00", dtodate: "2026-03-31 23:59:59" };
  const other = { climittypeid: "quota2", norglimitmny: "0", currentapply: "300000", ...period };
  for (const { billType, bill } of server.db.erpBills)
    if (billType === "4320") bill.items.push({ ...other, climittypename: "旺季额度" });
  await openBill(app, "indentCreditMessage", "4320", 1);
  await expect(app.shown).toContainText("￥300,000.00");
  await fromMenu(app, "编辑");
  await app.expectPage("pages/indentCreditAdded");
  await expect(app.shown).toContainText("￥300,000.00");
  await expectStop(app, "提交成功!");
  expect(calls(app, "creditremote")[0]!["credits"][0].items).toEqual([expect.anything(), other]);
});

test("credit: after a refused submission, cancelling shows the bill as it is stored now", async ({ app }) => {
  const bill = await openBill(app, "indentCreditMessage", "4320", 1);
  bill["pk_org"] = "1001AK0215";
  bill["items"][0].dtodate = "";
  await fromMenu(app, "编辑");
  await expectStop(app, "有效期结束不能为空!");
  await tap(app, "有效期结束");
  await tapLast(app, "确定");
  await fill(app, { 本次申请: "777.75" });
  await replace(app, "approveflowaction", { respcode: "999", respmsg: "没有审批流" });
  await expectStop(app, "没有审批流");
  await pickOption(app, "信用控制域");
  await expect(shownAs(app, "额度类型"), "another domain has its own").toHaveText("请选择");
  await tap(app, "返回");
  await tapLast(app, "确定");
  await app.expectPage("pages/indentCreditMessage");
  await expect(app.shown).toContainText("￥777.75");
});

test("credit: an application whose start went unanswered is in approval, so later changes are not written to it", async ({
  app,
}) => {
  const bill = await openBill(app, "indentCreditMessage", "4320", 1);
  await fromMenu(app, "编辑");
  await fill(app, { 本次申请: "777.75" });
  await lose(app, "approveflowaction");
  await lose(app, "creditqryparam", "dropped");
  await expectStop(app, "网络异常，未能确认单据是否已提交，请稍后重试");
  await fill(app, { 本次申请: "7" });
  await save(app);
  await expect(app.dialog).toContainText("之后如有修改，没有保存");
  await tapLast(app, "确定");
  await app.expectPage("pages/indentCredit");
  expect(bill).toMatchObject({ fstatusflag: 2, items: [{ currentapply: "777.75" }] });
  expect(calls(app, "creditremote")).toHaveLength(1);
});

test("price: a failed lookup leaves no old price list, and a refused submission no second bill", async ({
  app,
  server,
}) => {
  await app.openPage("pages/indentPriceAdded?isNew=true");
  await expectStop(app, "客户不能为空!");
  await tap(app, "发货地点");
  await expect(app.toast).toHaveText("客户不能为空！");
  await fillPrice(app);
  await expect(shownAs(app, "新价格")).toHaveText("￥464.50");
  await app.idle();
  expect(calls(app, "tariffquery").at(-1)).toEqual({
    ...{ pk_org: "0212", pk_material: "10001", pk_customer: expect.stringMatching(/./) },
    ...{ tpricedate: expect.stringMatching(/^[\d-]{10} [\d:]{8}$/), pk_channeltype: "", pk_unit: "" },
    pk_sendtype: expect.stringMatching(/^1001AKtransportMode/),
    vfree8: "1001AKplace02120",
    vfree9: expect.stringMatching(/^1001AK64733332/),
  });

  let restore = await replace(app, "tariffquery", { message: "未找到" }, 500);
  await pickOption(app, "运输方式", "客户自提");
  await expect(app.toast).toHaveText("未找到价目表");
  await expect(shownAs(app, "基准价")).toHaveText("");
  await app.idle();
  await expectStop(app, "未找到价目表");
  restore();
  restore = await replace(app, "tariffquery", { respdata: [] });
  await pickOption(app, "发货地点", "济南中心仓");
  await expectStop(app, "价目表不存在!");
  restore();
  await pickOption(app, "运输方式", "公路整车");
  await pickOption(app, "运输方式", "客户自提");
  // The other transport has places of its own.
  await expect(shownAs(app, "发货地点")).toHaveText("请选择");
  await expectStop(app, "发货地点不能为空!");
  await pickOption(app, "发货地点", "济南中心仓");
  await fill(app, { 申请数量: "1-2" });
  await expectStop(app, "申请数量不能为负数!");
  await fill(app, { 申请数量: "24" });

  restore = await replace(app, "adjpromote", { respdata: [] });
  await expectStop(app, "请先保存申请单!");
  restore();
  restore = await replace(app, "approveflowaction", { respcode: "999", respmsg: "没有审批流" });
  await save(app);
  await expect(app.dialog, "an answer without the new key").toContainText("可能已经保存成功");
  await tapLast(app, "仍要保存");
  await expect(app.toast).toHaveText("没有审批流");
  restore();
  const { bill } = server.db.erpBills[0]!;
  Object.assign(bill, { npriceadd: "-99", vnote: "已更正" });
  await expectStop(app, "提交成功!");
  expect(bill, "what is submitted is what the form shows").toMatchObject({
    ...{ fstatusflag: 2, npriceadd: "-3.5", vnote: "婚宴用酒" },
  });
  expect(calls(app, "approveflowaction")).toHaveLength(1);
  const typed = { npriceadd: "-3.5", nsinglelimitnum: "24" };
  const row = {
    ...{ ...typed, pk_unit: "", pk_channeltype: "", pk_material: "10001" },
    ...{
      pk_sendtype: "1001AKtransportMode04",
      sendplace: "1001AKplace02120",
      pricepolicy: expect.stringMatching(/^1001AK64733332/),
    },
    ...{ nbaseprice: "468", differprice: "23.4", differratio: "-19.9" },
  };
  const now = expect.stringMatching(NOW);
  const head = {
    ...{ ...typed, ...FROM_HERE, pk_adjpromote: "", pk_org: "0212" },
    ...{ dadjustpricedate: now, dbegindate: now, denddate: expect.stringMatching(DAY_END) },
    ...{ trantypeid: "0001AK10000000004H93", vtrantypecode: "4313-01", billsType: "" },
    ...{ pk_customer: "KH10033", pk_tariffdef: "tariff10001", vnote: "婚宴用酒", items: [row] },
  };
  expect(calls(app, "adjpromote")).toEqual([
    { type: "1", adjpromote: [head] },
    { type: "2", adjpromote: [{ ...head, pk_adjpromote: bill.pk_adjpromote }] },
  ]);
});

test("price: an edit saves the goods picked and the policy that their price list prescribes", async ({
  app,
}) => {
  const bill = await openBill(app, "indentPriceMessage", "4313", -1);
  const price = (bill["nbaseprice"] + bill["npriceadd"]).toLocaleString("en", { minimumFractionDigits: 2 });
  await expect(app.shown.locator(".fact", { hasText: "新价格" })).toContainText(`￥${price}`);
  await fromMenu(app, "编辑");
  const list = { pk_tariffdef: "T2", nbaseprice: 10.8, vbdef9: "P9", pricepolicy_name: "专供价" };
  await replace(app, "tariffquery", { respdata: [list] });
  // The difference range is only for the user to read.
  await replace(app, "differquery", { respcode: "999", respmsg: "差价服务繁忙" });
  await pickGoods(app, "商品名称", 1);
  await expect(shownAs(app, "价格政策")).toHaveText("专供价");
  await expectStop(app, "提交成功!");
  expect(calls(app, "adjpromote")[0]!["adjpromote"]).toMatchObject([
    {
      ...{ pk_adjpromote: bill["pk_adjpromote"], pk_customer: bill["customer_code"], pk_tariffdef: "T2" },
      items: [{ pk_material: "10002", pricepolicy: "P9", nbaseprice: "10.8", sendplace: bill["sendplace"] }],
    },
  ]);
});

test("price: an edit keeps the prices that the ERP system answers in the bill's row, as they were sent", async ({
  app,
  server,
}) => {
  for (const { billType, bill } of server.db.erpBills)
    if (billType === "4313") Object.assign(bill, { items: [{ nbaseprice: 468 }], nbaseprice: undefined });
  await openBill(app, "indentPriceMessage", "4313", -1);
  await expect(app.shown).toContainText("￥468.00");
  await fromMenu(app, "编辑");
  await expectStop(app, "提交成功!");
  expect(calls(app, "adjpromote")).toMatchObject([{ adjpromote: [{ items: [{ nbaseprice: "468" }] }] }]);
});

test("a bill of another business unit isn't edited, unless its form keeps it there", async ({
  app,
  server,
}) => {
  for (const { bill } of server.db.erpBills) bill.pk_org = "0215";
  await app.login("multi");
  await openBill(app, "indentCreditMessage", "4320", 1);
  await fromMenu(app, "编辑");
  await app.expectPage("pages/indentCreditAdded");
  await openBill(app, "indentPriceMessage", "4313", -1);
  await fromMenu(app, "编辑");
  await expect(app.toast).toHaveText("该单据属于其他事业部，请切换后再编辑");
  await app.expectPage("pages/indentPriceMessage");
});

test("price: a price list that arrives during the save is shown before anything is submitted", async ({
  app,
}) => {
  await app.openPage("pages/indentPriceAdded?isNew=true");
  await fillPrice(app);
  const list = { pk_tariffdef: "T2", nbaseprice: 10.8 };
  for (const more of [{}, { vbdef9: "P9", pricepolicy_name: "专供价" }]) {
    const restore = await replace(app, "tariffquery", { message: "未找到" }, 500);
    await pickOption(app, "价格政策");
    await expect(app.toast).toHaveText("未找到价目表");
    restore();
    await replace(app, "tariffquery", { respdata: [{ ...list, ...more }] });
    await expectStop(app, LOOKED_UP);
    await expect(shownAs(app, "新价格")).toHaveText("￥7.30");
  }
  await expect(shownAs(app, "价格政策")).toHaveText("专供价");
  expect(calls(app, "adjpromote")).toEqual([]);
  await expectStop(app, "提交成功!");
  expect(calls(app, "adjpromote")).toMatchObject([
    { adjpromote: [{ items: [{ pricepolicy: "P9", nbaseprice: "10.8" }] }] },
  ]);
});

test("credit: nothing can be tapped while the quota is looked up, and the save does without one", async ({
  app,
}) => {
  await openBill(app, "indentCreditMessage", "4320", 1);
  await fromMenu(app, "编辑");
  let answer = () => {};
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  const restore = await replace(app, "nolmnyqry", { message: "额度服务繁忙" }, 500, answered);
  await pickOption(app, "客户", "福满楼");
  await expect(app.page.locator(".preloader-modal")).toBeVisible();
  answer();
  await expect(app.toast).toHaveText("额度服务繁忙");
  restore();
  await expectStop(app, "提交成功!");
  expect(calls(app, "nolmnyqry")).toEqual([]);
});

test("promotion: an untouched row is saved unchanged, a changed one with its new price", async ({ app }) => {
  const bill = await openBill(app, "indentPromotionMessage", "4642", 0);
  const kept = { ...Object.assign(bill["bvos"][0], { nmaterialorigmny: 99.99, csrcbid: "item1" }) };
  await openBill(app, "indentPromotionMessage", "4642", 0, "&again");
  await expect(app.shown.locator(".fact", { hasText: "价税合计" }).first()).toContainText("￥99.99");
  await fromMenu(app, "编辑");
  await tap(app, "添加物料");
  await tap(app, "删除物料明细 2");
  await expectStop(app, "收支项目不能为空!");

  await replace(app, "refpricequery", { respdata: [{ refprice: 0.1 }] });
  // Neither a failed year amount nor a stock figure that doesn't come holds up the save.
  await replace(app, "nyearpricequery", { respmsg: "忙" }, 500);
  await app.page.route("**/interfaces/call*", (route) =>
    route.request().postDataJSON()?.method === "usenumquery" ? undefined : route.fallback(),
  );
  await app.shown.getByRole("button", { name: /收支项目.*请选择/ }).tap();
  await app.rows.filter({ hasText: "陈列费" }).tap();
  await app.expectPage("pages/indentPromotionAdded");
  await pickGoods(app, /^物料.*请选择/);
  await expectStop(app, "主数量不能为空!");
  await field(app, "主数量").last().fill("-1");
  await expectStop(app, "主数量必须为正数!");
  await field(app, "主数量").last().fill("3");
  await expect(shownAs(app, "价税合计")).toHaveText(["￥99.99", "￥0.3"]);
  await save(app);
  await tapLast(app, "确定");
  await app.expectPage("pages/indentPromotionApply");

  const { cmaterialid, norigprice, vdef2, ccostsubjid } = kept;
  expect(calls(app, "m4642remote")[0]!["promotions"]).toMatchObject([
    {
      ...{ cbillid: bill["cbillid"], dbilldate: bill["dbilldate"], vdef3: "Y", fstatusflag: "0" },
      ...{ pk_org: "0212", cdeptid: "02120101" },
      bvos: [
        { cmaterialid, ccostsubjid, norigprice, vdef2, nmaterialorigmny: 99.99, csrcbid: "item1" },
        { csendstockorgid: "0212", nnum: "3", norigprice: 0.1, nmaterialorigmny: 0.3, csrcbid: "" },
      ],
    },
  ]);
});

test("promotion: another quantity changes a stored amount", async ({ app }) => {
  const bill = await openBill(app, "indentPromotionMessage", "4642", 0);
  bill["bvos"] = [{ ...bill["bvos"][0], norigprice: 12.5, nnum: 8, nmaterialorigmny: 99.99 }];
  await openBill(app, "indentPromotionMessage", "4642", 0, "&again");
  await fromMenu(app, "编辑");
  await replace(app, "refpricequery", { respdata: [{ refprice: 12.5 }] });
  await pickGoods(app, /^物料/, 1);
  await expect(shownAs(app, "价税合计")).toHaveText("￥100");
  await type(field(app, "主数量"), "Backspace 3");
  await expect(shownAs(app, "价税合计")).toHaveText("￥37.5");
  await save(app);
  await tapLast(app, "确定");
  await app.expectPage("pages/indentPromotionApply");
  expect(calls(app, "m4642remote")[0]!["promotions"]).toMatchObject([
    { bvos: [{ nnum: "3", norigprice: 12.5, nmaterialorigmny: 37.5 }] },
  ]);
});

test("promotion: a price that couldn't be looked up isn't saved as 0", async ({ app }) => {
  const restore = await replace(app, "refpricequery", { respmsg: "价格服务繁忙" }, 500);
  await app.openPage("pages/indentPromotionAdded?isNew=true");
  await fillPromotion(app);
  await expectStop(app, "价格服务繁忙");
  await app.idle();
  await expect(app.page.getByText("确认提交您的助促销品申请单？")).toHaveCount(0);

  restore();
  await replace(app, "refpricequery", { respdata: [{ refprice: 12.345 }] });
  await expectStop(app, LOOKED_UP);
  await expect(shownAs(app, "价税合计")).toHaveText("￥37.035");
  const [available, drawn] = [
    await shownAs(app, "可用量").innerText(),
    await shownAs(app, "本年已领用").innerText(),
  ];
  await save(app);
  await tapLast(app, "确定");
  await app.expectPage("pages/indentPromotionApply");
  const row = {
    ...{ vsrcrowno: "", csrcbid: "", ccostsubjid: "01", csendstockorgid: "0212", cmaterialid: "10038" },
    ...{ natpnum: available, nnum: "3", norigprice: 12.345, nmaterialorigmny: 37.035 },
    vdef2: Number(drawn.replace("￥", "")),
  };
  const head = {
    ...{ ...FROM_HERE, cbillid: "", dbilldate: expect.stringMatching(NOW), cfeecustomerid: "KH10033" },
    ...{
      vdef3: "N",
      vdef4: "1001AK64755532-e293-47da-8cb0-d83d313c56c201",
      vnote: "",
      pk_org: "0212",
      cdeptid: "02120101",
    },
    ...{ ctrantypeid: "1001AK1000000000ZW4B", fstatusflag: "0" },
  };
  expect(calls(app, "m4642remote")).toEqual([{ type: "1", promotions: [{ ...head, bvos: [row] }] }]);
  expect(calls(app, "usenumquery")).toEqual([{ orgid: "0212", pk_materials: ["10038"] }]);
  expect(calls(app, "nyearpricequery")).toEqual([
    {
      ...{ vtrantypecode: "4642", firstyear: `${new Date().getFullYear()}-01-01 00:00:00` },
      nnow: expect.stringMatching(NOW),
    },
  ]);
});

test("promotion: an activity gets its quantities once, and a failure of that is told last", async ({
  app,
  server,
}) => {
  test.slow();
  const row = {
    ccostsubjid: "01",
    cmaterialcode: "10038",
    csendstockorgid: "org0215",
    csendstockorgcode: "0215",
  };
  const bvos = [
    { ...row, csrcbid: "a", nnum: 3 },
    { ...row, csrcbid: "b", nnum: 5 },
  ];
  const submit = async (text: string) => {
    await save(app);
    await tapLast(app, "确定");
    await expect(app.toast).toHaveText(text);
  };
  const open = async () => {
    await app.openPage("pages/indentPromotionAdded?isNew=false&isActivity=true", { promoData: { bvos } });
    await pickOption(app, "费用归集客户");
    await pickOption(app, "预算属性");
  };

  await open();
  await expect(app.button("添加物料")).toHaveCount(0);
  expect(calls(app, "refpricequery")[0]).toEqual({ pk_material: "10038", orgid: "0215" });
  const names = {
    cfeecustomerName: await shownAs(app, "费用归集客户").innerText(),
    vdef4Name: await shownAs(app, "预算属性").innerText(),
  };
  const restore = await replace(app, "approveflowaction", { message: "审批流未启用" }, 500);
  await submit("审批流未启用");
  restore();
  await submit("提交成功!");
  await app.expectPage("pages/home");
  expect(server.requestsTo(WRITE_BACK).map(({ body }) => body)).toEqual([{ a: "3", b: "5" }]);
  const rows = ["a", "b"].map((csrcbid) => ({ csrcbid, ccostsubjid: "01", csendstockorgid: "org0215" }));
  expect(calls(app, "m4642remote")).toMatchObject([
    { type: "1", promotions: [{ cbillid: "", ...names, bvos: rows }] },
    { type: "3", promotions: [{ cbillid: expect.stringMatching(/^erp4642/), bvos: rows }] },
  ]);

  await open();
  server.answer(WRITE_BACK, { status: 500 });
  await submit("助促销品数量回写失败!");
  await app.expectPage("pages/home");

  await open();
  const accept = await replace(app, "approveflowaction", { message: "超出预算" }, 500);
  server.answer(WRITE_BACK, "lost");
  await submit("助促销品数量回写失败!");
  await app.idle();
  await submit("超出预算");
  accept();
  await field(app, "主数量").first().fill("2");
  await submit("活动中记录的仍是修改前的数量，请核对!");
  expect(server.requestsTo(WRITE_BACK)).toHaveLength(3);
});

test("promotion: goods that no organisation requires are priced as the user's own sends them", async ({
  app,
}) => {
  const bvos = [{ cmaterialcode: "10038", csendstockorgid: null, csendstockorgcode: null }];
  await app.openPage("pages/indentPromotionAdded?isNew=false&isActivity=true", { promoData: { bvos } });
  await expect.poll(() => calls(app, "refpricequery")).toEqual([{ pk_material: "10038", orgid: "0212" }]);
});

test("promotion: from the stock inquiry, a new organisation drops the old one's figures", async ({
  app,
  server,
}) => {
  for (const unit of server.db.organizations) unit["treeCode"] = "0212";
  await app.openPage("pages/proinventory", { pk_materials: "10038" });
  await app.button("申请").tap();
  await app.expectPage("pages/indentPromotionAdded");
  await fill(app, { 主数量: "2" });
  await expect(shownAs(app, "价税合计")).toContainText("￥");
  await expect(shownAs(app, "可用量")).toHaveText(/^\d+$/);
  expect(calls(app, "usenumquery")).toEqual([]);
  expect(calls(app, "refpricequery")).toEqual([{ pk_material: "10038", orgid: "0212" }]);

  for (const method of ["usenumquery", "refpricequery"]) await replace(app, method, { respdata: [] });
  await pickOption(app, "发货库存组织", "Sundrel");
  for (const [label, text] of Object.entries({ 可用量: "无", 参考单价: "无", 价税合计: "" }))
    await expect(shownAs(app, label)).toHaveText(text);

  await pickOption(app, "费用归集客户");
  await pickOption(app, "预算属性");
  await tap(app, "删除物料明细 1");
  await expectStop(app, "物料不能为空!");
  await tap(app, "返回");
  await tapLast(app, "删除");
  await app.expectPage("pages/proinventory");
});
