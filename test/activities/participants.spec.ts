/** An activity's participants: the lists, the two pickers, and a customer's orders. */
import { expect, test } from "../support/app";
import { row } from "../support/steps";
import { APPLICATION, SUMMARY } from "./componentSmoke";
import { begin, filterBy, refusal } from "./steps";

const PARTICIPANTS = "pages/mkma/activityParticipant";
const ADD = "HTTP_ACT_ADDPARTICIPANT";

test("participants beyond the first page are found, signed in and deleted in any state", async ({
  app,
  server,
}) => {
  const guest = (index: number) => ({
    id: `g${index}`,
    applyId: "activity101",
    type: "01",
    customerName: `来宾${index}号`,
  });
  server.db.activityParticipants.push(...Array.from({ length: 500 }, (_, index) => guest(index)));
  await begin(app, PARTICIPANTS, { ...APPLICATION, approveStatus: 2 });
  await expect(app.shown.getByRole("tab")).toHaveText(["客户（504）", "人员（2）"]);
  await expect(app.button("添加")).toHaveCount(0);

  const loads = server.requestsTo("HTTP_ACT_GETPARTICIPANT").length;
  await app.shown.getByPlaceholder("请输入客户名称").fill("499");
  await app.page.keyboard.press("Enter");
  await expect(app.rows).toHaveText([/来宾499号/]);
  expect(server.requestsTo("HTTP_ACT_GETPARTICIPANT")).toHaveLength(loads);

  await expect(app.button("签到")).toBeInViewport({ ratio: 1 });
  app.server.answer("POST HTTP_ACT_GETAPPLYBATCHSIGN", { reply: { status: 501, message: "活动已结束" } });
  await app.button("签到").tap();
  await expect(app.toast).toHaveText("活动已结束");
  await app.button("签到").tap();
  await expect(app.rows).toHaveText([/来宾499号.*已签到/s]);
  app.server.answer("HTTP_ACT_DELETEPARTICIPANT", refusal("已签到的来宾不能删除"));
  await app.button("删除").tap();
  await expect(app.toast).toHaveText("已签到的来宾不能删除");
  await expect(app.toast).toBeHidden(); // A tap right after the first would count as a double tap.
  await app.button("删除").tap();
  await expect(app.shown.getByRole("tab").first()).toHaveText("客户（503）");
  expect(app.lastRequest("HTTP_ACT_DELETEPARTICIPANT").body).toEqual({ ids: "g499" });
});

test("a list that failed loads at the retry", async ({ app, server }) => {
  server.answer("HTTP_ACT_GETPARTICIPANT", { status: 500 }, 2);
  await begin(app, PARTICIPANTS, APPLICATION);
  await app.button("重新加载").tap();
  await expect(app.rows).toHaveCount(4);
});

test("customers are enrolled; a refusal keeps the ticks, a filter drops them", async ({ app, server }) => {
  const [enrolled, newcomer] = [server.db.customers[1]!, server.db.customers[10]!];
  await begin(app, "pages/mkma/analysisMtsumclient", SUMMARY);
  await app.button("确定").tap();
  await expect(app.toast).toHaveText("请先选择一项");
  await row(app, enrolled["name"]).tap();
  await app.button("确定").tap();
  await expect(app.toast).toHaveText(`${enrolled["name"]}已在参会名单中`);
  await expect(app.shown.locator(".tick-count")).toHaveText("已选 1");

  await filterBy(app, newcomer["channelTypeName"]);
  await expect(app.shown.locator(".tick-count")).toHaveText("已选 0");
  expect(app.lastRequest("HTTP_CUSTOMERS_GETLIST_FILTER").body).toEqual({
    ...{
      page: 0,
      size: 15,
      sort: "ts,desc",
      search_type: "1",
      search_EQ_isEnable: "1",
      search_EQ_isFrozen: "0",
    },
    channelTypeIds: newcomer["channelTypeId"],
  });
  await row(app, newcomer["mobile"]).tap();
  await app.button("确定").tap();
  await app.expectPage(PARTICIPANTS);
  await expect(app.rows).toHaveCount(5);
  expect(app.lastRequest(ADD).body).toEqual([
    {
      applyId: SUMMARY.applyId,
      ...{ customerId: newcomer["id"], customerCode: newcomer["code"], customerName: newcomer["name"] },
      ...{ customerLinkman: newcomer["linkman"], customerMobile: newcomer["mobile"] },
      ...{ marketId: newcomer["marketAreaId"], marketName: newcomer["marketAreaName"] },
    },
  ]);

  // The picker has passed the summary's id on, which the orders are loaded by.
  await row(app, enrolled["name"]).locator(".row-title").tap();
  await expect(app.shown.getByLabel("调整后数量")).toHaveValue("60.5");
});

test("persons are enrolled, and a refusal doesn't count as success", async ({ app, server }) => {
  await begin(app, PARTICIPANTS, APPLICATION);
  await app.shown.getByRole("tab", { name: "人员" }).tap();
  await app.button("添加").tap();
  await app.expectPage("pages/mkma/analysisMtsumperson");
  await app.rows.first().tap();
  expect(server.requestsTo("HTTP_ACT_FINDPERSON")[0]!.query).toEqual({
    channelTypeId: "",
    inputStr: "",
    page: "0",
    size: "15",
  });
  server.answer(ADD, refusal("名额已满"));
  await app.button("确定").tap();
  await expect(app.toast).toHaveText("名额已满");
  await app.button("确定").tap();
  await app.expectPage(PARTICIPANTS);
  await expect(app.rows).toHaveCount(3);
  await expect(app.rows.last()).toContainText(server.db.persons[0]!["name"]);
});

test("a customer's quantities are adjusted while the summary is free; a failed save says so", async ({
  app,
  server,
}) => {
  const SAVE = "HTTP_ACT_UPDATECUSTOMERDETAIL";
  await begin(app, PARTICIPANTS, SUMMARY);
  await app.rows.first().tap();
  const quantity = app.shown.getByLabel("调整后数量").first();
  await quantity.fill("3.456");
  server.answer(SAVE, { status: 500 });
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("发现服务器接口异常了～");
  await expect(quantity).toHaveValue("3.46");
  await app.button("保存").tap();
  await app.expectPage(PARTICIPANTS);
  const [changed, untouched] = Object.values(app.lastRequest(SAVE).body);
  expect(changed).toMatchObject({ orginalQuantity: 120, adjustedQuantity: 3.46, persistStatus: "upd" });
  expect(untouched).not.toHaveProperty("persistStatus");

  await begin(app, PARTICIPANTS, { ...SUMMARY, approveStatus: 1 });
  await app.rows.first().tap();
  await app.expectPage("pages/mkma/activityClientOrderDetails");
  await expect(app.shown.getByText("调整后数量3.46")).toBeVisible();
});
