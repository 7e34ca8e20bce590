/** The promotion team of an application and of a summary. */
import { filledWith } from "#core/utils";
import { ok } from "#standin/reply";
import { expect, test } from "../support/app";
import { row } from "../support/steps";
import { APPLICATION, SUMMARY } from "./componentSmoke";
import { agree, begin, choose, refusal, totals } from "./steps";

const LIST = "pages/mkma/activityPromoteTeamList";
const DETAIL = "pages/mkma/activityPromoteTeamDetail";

/** What a new member sends empty if the policy's team doesn't know it. */
const BLANK =
  `id creator creationTime modifier modifiedTime tel remark personPhone identityId identityCode identityName
  orgId orgCode orgName`.split(/\s+/);

test("a new member is checked in order, priced exactly and belongs to the form's application", async ({
  app,
  server,
}) => {
  const trainee = {
    id: "row",
    applyId: "another",
    personId: "p1",
    personCode: "007",
    personName: "实习生",
    lessionPrice: 0.1,
  };
  server.answer("HTTP_ACT_TEAMS", { reply: { content: [trainee] } });
  const refused = async (text: string) => {
    await app.button("保存").tap();
    await expect(app.toast).toHaveText(text);
  };
  await begin(app, "pages/mkma/activityPromoteTeamEdit", APPLICATION);
  const hours = app.shown.getByRole("textbox", { name: "预计课时" });
  await expect(hours).toHaveValue("1");
  await refused("人员编码不能为空");
  await choose(app, "人员编码", "实习生");
  await expect(app.shown.getByText("￥0.10")).toHaveCount(2);
  await hours.fill("");
  await refused("预计课时不能为空");
  await hours.fill("3");
  await refused("客户类型不能为空");
  await choose(app, "客户类型", "零售商");
  await app.button("保存").tap();

  await app.expectPage(DETAIL);
  const { id, applyId, ...person } = trainee;
  expect(app.lastRequest("POST HTTP_ACT_TEAMEDIT").body).toEqual({
    ...filledWith("", BLANK),
    ...person,
    ...{ applyId: "activity101", persistStatus: "new", actualClassHour: "3", actualPrice: "0.3" },
    ...{ channelTypeId: "02", channelTypeCode: "02", channelTypeName: "零售商" },
  });
  await app.button("返回").tap();
  await app.expectPage(LIST);
  await expect(totals(app)).toHaveText(["3", "6", "￥1,800.30"]);
});

test("an edit counts as saved though the answer lacks the record", async ({ app, server }) => {
  const nothing = { reply: ok(null) };
  server.answer("PUT HTTP_ACT_TEAMEDIT", nothing);
  server.answer("PUT HTTP_ACT_APPLY", nothing);
  await begin(app, LIST, APPLICATION);
  await row(app, "高级讲师").tap();
  await app.button("编辑").tap();
  await app.shown.getByLabel("备注").fill("讲两场");
  await app.button("保存").tap();
  await app.expectPage(DETAIL);
  await expect(app.shown.getByText("讲两场")).toBeVisible();

  await app.openPage("pages/mkma/activityApplyDetail", APPLICATION);
  await app.button("编辑").tap();
  await app.button("保存").tap();
  await app.expectPage("pages/mkma/activityApplyDetail");
});

test("other hours leave the price of a member without a lesson price", async ({ app }) => {
  const teamData = {
    id: "m1",
    personName: "外聘讲师",
    actualClassHour: 1,
    actualPrice: 500,
    lessionPrice: null,
  };
  await begin(app, "pages/mkma/activityPromoteTeamEdit", { ...SUMMARY, teamData });
  await app.shown.getByRole("textbox", { name: "实际课时" }).fill("2");
  await expect(app.shown.getByText("￥500.00")).toBeVisible();
});

test("a summary's member is edited, where a refusal stays on the form, and deleted", async ({
  app,
  server,
}) => {
  await begin(app, LIST, SUMMARY);
  await row(app, "高级讲师").tap();
  await app.button("编辑").tap();
  await app.shown.getByRole("textbox", { name: "实际课时" }).fill("2.5");
  server.answer("PUT HTTP_ACT_SUMTEAMADD", refusal("课时超出上限"));
  await app.button("保存").tap();
  await expect(app.toast).toHaveText("课时超出上限");
  await app.button("保存").tap();
  await app.expectPage(DETAIL);
  await expect(app.shown.getByText("实际费用￥1,250.00")).toBeVisible();
  await app.button("返回").tap();

  await row(app, "首席品酒师").getByText("删除").tap();
  await expect(app.dialog).toContainText("确认删除？");
  await agree(app);
  await expect(totals(app)).toHaveText(["1", "2.5", "￥1,250.00"]);
});

test("a member from another platform locks a summary's team, but not an application's", async ({
  app,
  server,
}) => {
  for (const team of [server.db.summaryTeams, server.db.applicationTeams])
    team.find(({ applyId }) => applyId === SUMMARY.applyId)!["sourcePlat"] = "app";
  for (const [pageType, adds, deletes] of [
    ["summary", 0, 1],
    ["apply", 1, 2],
  ] as const) {
    await begin(app, LIST, { ...SUMMARY, pageType });
    await expect(app.button("删除")).toHaveCount(deletes);
    await expect(app.button("添加")).toHaveCount(adds);
  }
});
