/** From the list of applications through the commitment and the form, with its lookups and pickers. */
import { DAY, format } from "#core/dates";
import { filledWith } from "#core/utils";
import { type App, expect, test } from "../support/app";
import { expectRefusal, row, type } from "../support/steps";
import { APPLICATION, field, LIST, pickDayOfMonth } from "./hubSteps";
import { begin, choose, filterBy } from "./steps";

const FORM = "pages/mkma/activityApplyBasicInfoEdit";

/** What a new application sends empty if nobody fills it in. */
const BLANK = `id merPolicyTopic channelTypeId channelTypeCode channelTypeName place estimateCost minority
  isAttendFlagRaising isVisitRdCenter isProTrain isNeedProTeacher trainContent applyTime approveStaffId approveTime
  approveStatus applyBillStatusId applyBillStatusCode applyBillStatusName isSum totalEstimateSaleTarget
  totalEstimateTotalFee totalPersonNum photoDemand cateringDemand accommodationDemand conferenceDemand
  remark`.split(/\s+/);

async function edit(app: App, applyId: string): Promise<void> {
  await begin(app, APPLICATION, { applyId });
  await app.button("编辑").tap();
  await app.expectPage(FORM);
}

test("a new application is checked in order, filled by its lookups, and shown in its list", async ({
  app,
}) => {
  await app.login("sales");
  await app.shown.getByText("活动申请").tap();
  await app.button("二级经销商会议").tap();
  await app.page.getByRole("button", { name: "团购品鉴会" }).tap();
  await expect(app.rows.first()).toContainText("团购客户答谢会");
  await app.button("新增").tap();
  await app.button("同意").tap();

  await expectRefusal(app, "结束日期不能为空");
  await pickDayOfMonth(app, "结束日期", 9);
  await expectRefusal(app, "活动政策不能为空");
  await expect(app.shown.getByRole("alert"), "no other row takes the blame").toHaveCount(0);
  const day = await pickDayOfMonth(app, "开始日期", 10);
  const beginDate = Date.parse(`${day}T00:00+08:00`);
  await expectRefusal(app, "开始日期不能大于结束日期");
  await pickDayOfMonth(app, "结束日期", 11);
  await expectRefusal(app, "客户不能为空");
  await choose(app, "主办客户", "KH10001");
  await expectRefusal(app, "地点类型不能为空");
  await choose(app, "地点类型", "本地酒店");
  await app.shown.getByLabel("预计人数").fill("3");
  await expect(field(app, "赞助额度")).toContainText("￥361.50");
  await expect(app.page.getByText("不存在对应的赞助标准")).toHaveCount(0);

  await field(app, "品牌").tap();
  await expect(row(app, "明湖春")).toBeVisible();
  await app.button("确定").tap();
  await expect(app.toast).toHaveText("请先选择一项");
  for (const name of ["明湖春", "泉城特曲"]) await row(app, name).tap();
  await app.button("确定").tap();
  await app.button("保存").tap();

  await app.expectPage(APPLICATION);
  const lastDay = format(beginDate + 30 * DAY, "yyyy-MM-dd");
  await expect(app.shown.getByText(`${day} 至 ${lastDay}`)).toBeVisible();
  expect(app.lastRequest("POST HTTP_ACT_APPLY").body).toEqual({
    ...filledWith("", BLANK),
    ...{ applyTypeId: "applyType10", applyTypeCode: "10", applyTypeName: "团购品鉴会", persistStatus: "new" },
    ...{ beginDate, endDate: beginDate + DAY, trackBeginDate: beginDate, trackEndDate: beginDate + 30 * DAY },
    ...{ merPolicyId: "policy102", merPolicyName: "团购客户答谢会", merTopic: "团购客户答谢会" },
    merTarget: "维护核心团购客户，锁定节前订单",
    ...{ masterCustomerId: "customer10001", masterCustomerCode: "KH10001" },
    masterCustomerName: app.server.db.customers[0]!["name"],
    ...{ placeTypeId: "placeType1", placeTypeCode: "01", placeTypeName: "本地酒店" },
    ...{ estimateAttendCount: 3, feePerPerson: 120.5, sponsorLimit: 361.5 },
    ...{ brandIds: "brand2,brand3", brandNames: "泉城特曲,明湖春" },
    ...{ productLineIds: "line1", productLineNames: "高端酒" },
    ...{ saleMarketId: "area0212010101", saleMarketCode: "0212010101", saleMarketName: "历下市场" },
    ...{ saleOrganizationId: "org0212", saleOrganizationCode: "0212" },
    ...{ saleOrganizationName: "Moravin事业部", applyStaffId: "person021201011" },
  });
  await app.button("返回").tap();
  await app.expectPage(LIST);
  await expect(app.rows.first()).toContainText(day);
  await expect(app.shown.getByText("共 16 场活动")).toBeVisible();

  // The list was loaded afresh, and the next application needs the commitment all the same.
  await app.button("新增").tap();
  await app.expectPage("pages/mkma/agreementsInterface");
});

test("opened without a type, the form waits until it has found one", async ({ app }) => {
  app.server.answer("POST HTTP_ACT_ACTTYPE", { status: 500 });
  await begin(app, FORM, {});
  await expect(app.button("重新加载")).toBeVisible();
  await expect(app.button("保存")).toHaveCount(0);
  await app.button("重新加载").tap();
  await pickDayOfMonth(app, "开始日期");
  await expect(app.shown.getByText("新增专项活动")).toBeVisible();
  await app.idle();
  expect(app.lastRequest("HTTP_ACT_GETPOLICY").query["policyTypeId"]).toBe("policyType30");
});

test("fee and limit follow the customer, the attendance, the place type and the policy", async ({ app }) => {
  await edit(app, "activity101");
  const limit = field(app, "赞助额度").locator(".form-field");
  await choose(app, "地点类型", "景区酒店");
  await expect(limit).toHaveText("￥3,600.00");
  app.server.answer("HTTP_ACT_GETFRRPERPERSON", { reply: 0.07 });
  await choose(app, "主办客户", "KH10003");
  await expect(limit).toHaveText("￥1.40");
  expect(app.lastRequest("HTTP_ACT_GETFRRPERPERSON").query["marketId"]).toBe(
    app.server.db.customers[2]!["marketAreaId"],
  );
  await app.shown.getByLabel("预计人数").fill("");
  await expect(limit).toHaveText("￥0.00");
  await app.shown.getByLabel("预计人数").fill("10");

  await choose(app, "地点类型", "景区会场");
  await expect(app.toast).toHaveText("所选地点类型和活动政策不存在对应的赞助标准");
  await expect(limit).toHaveText("");
  await choose(app, "地点类型", "景区酒店");
  await expect(limit).toHaveText("￥1,800.00");

  app.server.answer("HTTP_ACT_GETPOLICY", { reply: {} });
  await pickDayOfMonth(app, "开始日期");
  await expect(app.toast).toHaveText("所选日期不存在对应的活动政策");
  await expect(limit).toHaveText("");
  await expectRefusal(app, "活动政策不能为空");
});

test("a half guest is refused, and a negative cost keeps its sign", async ({ app }) => {
  await edit(app, "activity101");
  const guests = app.shown.getByLabel("预计人数");
  await type(guests, "End Backspace Backspace 1 2 . 5");
  await expectRefusal(app, "预计人数必须是整数");
  await type(guests, "1 , 2 0 0");
  await expectRefusal(app, "预计人数必须是整数");
  await expect(guests).toHaveValue("");
  await app.idle();
  expect(app.sent("PUT HTTP_ACT_APPLY")).toEqual([]);
  await type(guests, "1 2");
  await type(app.shown.getByLabel("预计费用"), "ControlOrMeta+a - 1 2 0 . 5 5");
  await app.button("保存").tap();
  await app.expectPage(APPLICATION);
  expect(app.lastRequest("PUT HTTP_ACT_APPLY").body).toMatchObject({
    estimateAttendCount: 12,
    sponsorLimit: 1446,
    estimateCost: "-120.55",
  });

  await app.button("编辑").tap();
  await guests.fill("");
  await app.button("保存").tap();
  await app.expectPage(APPLICATION);
  expect(app.lastRequest("PUT HTTP_ACT_APPLY").body).toMatchObject({
    estimateAttendCount: 0,
    sponsorLimit: 0,
  });
});

test("a stored limit survives without an attendance, and another attendance without a fee", async ({
  app,
  server,
}) => {
  const stored = server.db.activities.find(({ id }) => id === "activity101")!;
  stored["estimateAttendCount"] = null;
  await edit(app, "activity101");
  await app.button("保存").tap();
  await app.expectPage(APPLICATION);
  expect(app.lastRequest("PUT HTTP_ACT_APPLY").body).toMatchObject({
    estimateAttendCount: null,
    sponsorLimit: 2410,
  });

  Object.assign(stored, { feePerPerson: null, sponsorLimit: 5000 });
  await edit(app, "activity101");
  await type(app.shown.getByLabel("预计人数"), "2 5");
  await app.button("保存").tap();
  await app.expectPage(APPLICATION);
  expect(app.lastRequest("PUT HTTP_ACT_APPLY").body).toMatchObject({
    estimateAttendCount: 25,
    sponsorLimit: 5000,
  });
});

test("a stored application keeps its fee standard on another day of its policy", async ({ app, server }) => {
  await edit(app, "activity101");
  const held = server.hold("HTTP_ACT_GETPOLICY");
  await pickDayOfMonth(app, "开始日期");
  // The save waits for the policy and what follows from it.
  await app.button("保存").tap();
  await held.release();
  await app.expectPage(APPLICATION);
  expect(app.sent("HTTP_ACT_GETFRRPERPERSON")).toEqual([]);
  expect(app.lastRequest("PUT HTTP_ACT_APPLY").body).toMatchObject({
    feePerPerson: 120.5,
    sponsorLimit: 2410,
  });
});

test("an application that was stored without a fee standard gets the one that there is by now", async ({
  app,
  server,
}) => {
  const stored = server.db.activities.find(({ id }) => id === "activity101")!;
  Object.assign(stored, { feePerPerson: null, sponsorLimit: null });
  await edit(app, "activity101");
  await choose(app, "主办客户", "KH10001");
  await expect(field(app, "赞助额度")).toContainText("￥2,410.00");
});

test("tracking days and brands picked after a failed lookup stay, and the same day asks for the policy again", async ({
  app,
}) => {
  await edit(app, "activity101");
  const busy = { reply: { status: 0, msg: "服务繁忙" } };
  app.server.answer("HTTP_ACT_GETPOLICY", busy, 2);
  const day = Number((await pickDayOfMonth(app, "开始日期")).slice(-2));
  await expect(app.toast).toHaveText("服务繁忙");
  const from = await pickDayOfMonth(app, "跟踪开始日期", 21);
  const until = await pickDayOfMonth(app, "跟踪结束日期", 22);
  await pickDayOfMonth(app, "开始日期", day);
  await expect.poll(() => app.server.requestsTo("HTTP_ACT_GETPOLICY").length).toBe(2);
  await pickDayOfMonth(app, "开始日期", day);
  await expect(field(app, "活动政策")).not.toContainText("由开始日期决定");

  const held = app.server.hold("HTTP_ACT_CUSTOMER_FINDAREAID");
  await choose(app, "主办客户", "KH10003");
  await field(app, "品牌").tap();
  await row(app, "明湖春").tap();
  await app.button("确定").tap();
  await held.release();
  await app.idle();
  await app.button("保存").tap();
  await app.expectPage(APPLICATION);
  expect(app.lastRequest("PUT HTTP_ACT_APPLY").body).toMatchObject({
    trackBeginDate: Date.parse(`${from}T00:00+08:00`),
    trackEndDate: Date.parse(`${until}T00:00+08:00`),
    merPolicyId: expect.any(String),
    feePerPerson: 120.5,
    brandNames: "明湖春",
    productLineNames: expect.any(String),
  });
});

test("a factory visit needs no host; untouched dates go as text, and a failed save keeps the input", async ({
  app,
}) => {
  const visit = Object.assign(app.server.db.activities[3]!, { masterCustomerId: null, isProTrain: null });
  visit["beginDate"] = Date.parse("2024-05-10T00:00+08:00");
  await edit(app, "activity104");
  await app.shown.getByRole("switch", { name: "参观研发中心" }).tap();
  app.server.answer("PUT HTTP_ACT_APPLY", { reply: { status: 0, msg: "政策已停用" } });
  await expectRefusal(app, "政策已停用");
  await app.button("保存").tap();
  await app.expectPage(APPLICATION);
  expect(app.lastRequest("PUT HTTP_ACT_APPLY").body).toMatchObject({
    ...{ persistStatus: "upd", isFourConference: true, beginDate: "2024-05-10" },
    ...{ isAttendFlagRaising: "1", isVisitRdCenter: "0", isProTrain: "0" },
  });
});

test("the commitment can be accepted without its text", async ({ app }) => {
  app.server.answer("reze-act/mer/agreements/get-content", { status: 500 });
  await begin(app, "pages/mkma/agreementsInterface", {
    activityTypeId: "applyType40",
    activityTypeCode: "40",
  });
  await expect(app.toast).toHaveText("获取承诺失败");
  await app.button("同意").tap();
  await expect(app.shown.getByText("参观安排")).toBeVisible();
});

test("the list asks for a type when it has none, and searches within it", async ({ app }) => {
  await begin(app, LIST, {});
  await expect(app.shown.getByText("请选择活动类型")).toBeVisible();
  await row(app, "回厂游").tap();
  await app.button("搜索活动主题").tap();
  await app.shown.getByPlaceholder("搜索活动主题").fill("第15场");
  await app.page.keyboard.press("Enter");
  await expect(app.rows).toHaveCount(1);
  expect(app.lastRequest("HTTP_ACT_GETAPPLY").query).toMatchObject({
    "search_EQ_applyType.id": "applyType40",
    size: "15",
  });
});

test("with customer types chosen, searches go through the filtered service too", async ({ app }) => {
  await begin(app, "pages/mkma/activityChooseCustomer?type=customers", {});
  const search = app.shown.getByPlaceholder("请输入客户名称或编码");
  await search.fill("half-typed");
  await filterBy(app, "总经销商");
  await app.idle();
  expect(app.lastRequest("POST HTTP_CUSTOMERS_GETLIST_FILTER").body["search_name_union"]).toBeUndefined();
  await search.fill("KH10001");
  await search.press("Enter");
  await expect(app.rows).toHaveCount(1);
  expect(app.lastRequest("POST HTTP_CUSTOMERS_GETLIST_FILTER").body).toMatchObject({
    ...{ page: 0, size: 25, search_type: "2", search_name_union: "KH10001" },
    channelTypeIds: app.server.db.customers[0]!["channelTypeId"],
  });
});
