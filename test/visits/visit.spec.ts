/** A visit from the sign-in to its last card, and what stands in the way of signing in. */
import type { Page } from "@playwright/test";
import { townTime } from "#standin/data/team";
import { onPhone, seen } from "../session/simulatedPhone";
import { expect, shown, test } from "../support/app";
import { reopenAt } from "../support/clock";
import {
  choose,
  field,
  fillDisplayCheck,
  openVisit,
  PLANNED,
  photograph,
  STARTED,
  standAt,
  step,
  tapButton,
  visitOf,
} from "./steps";

const toast = (page: Page) => page.locator(".toast-text");

async function save(page: Page): Promise<void> {
  await tapButton(page, "保存");
  await expect(shown(page)).toHaveAttribute("data-page", "scheduleVisitMessage");
}

test("a visit is signed in, noted on its cards with photos, and done", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  await standAt(app, PLANNED, 0.2);
  await openVisit(app, PLANNED);

  await step(page, "陈列检查").tap();
  await expect(toast(page)).toHaveText(/请先签到/);
  await expect(shown(page)).toContainText("已在签到范围内");
  await tapButton(page, "签到");
  await expect(shown(page).locator(".visit-signed")).toContainText(/签到成功.*济南市历下区泺源大街1号/s);
  expect(app.sent("POST HTTP_VISIT_SIGN")).toEqual([
    {
      ...{ id: PLANNED, address: "济南市历下区泺源大街1号" },
      ...{ longitude: expect.closeTo(117, 0), latitude: expect.closeTo(36.7, 0) },
    },
  ]);

  await step(page, "陈列检查").tap();
  await fillDisplayCheck(page);
  await save(page);
  await expect(step(page, "陈列检查")).toContainText("已完成");
  await expect(shown(page)).toContainText("签到成功");

  await step(page, "物料与氛围").tap();
  await choose(page, "visitMaterial_atmosphereId_Name", "浓厚");
  await photograph(page, "visitMaterial_photos");
  await choose(page, "visitMaterialDetail_goodsId_Name", "海报");
  await field(page, "visitMaterialDetail_ext04").fill("2");
  await save(page);

  await step(page, "月度盘点").tap();
  await field(page, "visitCheckDetail_purchaseCount").fill("2");
  await field(page, "visitCheckDetail_ext02").fill("3");
  await save(page);

  await step(page, "进货上报").tap();
  await expect(shown(page)).toContainText("若是没有进货上报，请将进货瓶数量填 0 保存！");
  await field(page, "visitReportDetail_ext01").fill("0");
  await save(page);

  await step(page, "拜访总结").tap();
  await field(page, "visitSummary_content").fill("客户认可活动政策");
  await save(page);
  await expect(shown(page)).toContainText("已完成 5/5");

  expect(visitOf(server, PLANNED)).toMatchObject({ status: 3, signAddress: "济南市历下区泺源大街1号" });
  const card = (code: string) =>
    server.db.visitCards.find(({ recordId, card }) => recordId === PLANNED && card === code)!;
  // The shop is paid for no display: the row that stayed empty is none.
  expect(card("DISPLAY_CHECK")).toMatchObject({ payDisplays: [], displays: [{ categoryId: "category1" }] });
  expect(card("MONTHLY_CHECK")).toMatchObject({
    lastCheckDate: null,
    isEnable: 1,
    details: [{ goodsId: "goods10001", ext01: "12", ext02: "3" }],
  });
  const [panorama] = server.requestsTo("POST HTTP_UPLOAD_FILE");
  expect(panorama!.body).toMatchObject({
    businessName: "visitDisplayCheck",
    businessCode: visitOf(server, PLANNED)["code"],
    fieldName: "panoramaPhotos",
  });

  await tapButton(page, "返回日程");
  await expect(shown(page)).not.toHaveAttribute("data-page", "scheduleVisitMessage");
});

test("a card's photos are filed under its visit, though another one was opened meanwhile", async ({
  app,
  server,
}) => {
  const { page } = app;
  await app.login("sales", "phone");
  const lookAtAnother = async () => {
    const address = (await app.address())!;
    await openVisit(app, PLANNED);
    await onPhone(page, "pressBack");
    await app.expectPage(address);
  };
  await openVisit(app, STARTED);
  await lookAtAnother();
  await step(page, "陈列检查").tap();
  await shown(page).locator(".form-edit").waitFor();
  await lookAtAnother();
  await shown(page).locator('.photo-add[data-field="visitDisplayCheck_doorPhotos"]').tap();
  await expect.poll(() => server.requestsTo("POST HTTP_UPLOAD_FILE")).toHaveLength(1);
  expect(app.lastRequest("POST HTTP_UPLOAD_FILE").body).toMatchObject({
    businessCode: visitOf(server, STARTED)["code"],
  });
});

test("a sign-in counts up to 1.5 km from the outlet, and on its day alone", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  await standAt(app, PLANNED, 1.501);
  await page.clock.setFixedTime(townTime(-1, 20));
  await openVisit(app, PLANNED);
  await step(page, "陈列检查").tap();
  await expect(toast(page)).toHaveText("请先签到");
  await expect(toast(page)).toHaveCount(0);
  await reopenAt(page, townTime(0, 7));
  await tapButton(page, "重新定位");
  await expect(shown(page)).toContainText("不在签到范围内(>1.50公里)");
  await tapButton(page, "签到");
  await expect(toast(page)).toHaveText("当前位置与客户位置距离1.501km，超出签到有效范围");

  const { visitDate } = visitOf(server, PLANNED);
  await standAt(app, PLANNED, 1.5);
  visitOf(server, PLANNED)["visitDate"] = visitDate + 7 * 86_400_000;
  await tapButton(page, "重新定位");
  await expect(toast(page)).toHaveText("位置已更新！");
  await tapButton(page, "签到");
  await expect(toast(page)).toHaveText("签到日期和拜访日期不一致，不能签到");
  expect(server.requestsTo("HTTP_VISIT_SIGN")).toHaveLength(0);

  visitOf(server, PLANNED)["visitDate"] = visitDate;
  await tapButton(page, "重新定位");
  await expect(toast(page)).toHaveText("位置已更新！");
  await tapButton(page, "签到");
  await expect(shown(page)).toContainText("签到成功");
  expect(visitOf(server, PLANNED)["isSigned"]).toBe(1);
});

test("whatever goes wrong while signing in, the next tap begins anew", async ({ app }) => {
  const { page, server } = app;
  await page.clock.install();
  await app.login("sales", "phone");
  await standAt(app, PLANNED);
  await openVisit(app, PLANNED);
  const sign = shown(page).getByRole("button", { name: "签到", exact: true });
  await expect(shown(page)).toContainText("已在签到范围内");

  await test.step("a phone that doesn't answer", async () => {
    await page.evaluate(() => {
      const { geolocation } = (window as unknown as { phoneShell: Record<string, Record<string, unknown>> })
        .phoneShell as { geolocation: Record<string, unknown> };
      const answers = geolocation["getCurrentPosition"];
      geolocation["getCurrentPosition"] = () => {
        geolocation["getCurrentPosition"] = answers;
        return new Promise(() => {});
      };
    });
    await sign.tap();
    await expect(shown(page).getByRole("button", { name: "签到中，请稍候..." })).toBeDisabled();
    await page.clock.fastForward(16_000);
    await expect(toast(page)).toHaveText(/^定位失败:./);
  });

  await test.step("a refusal, a failure of the service, a broken one", async () => {
    server.answer("POST HTTP_VISIT_SIGN", { reply: { status: 0, data: "该路线今日已停用" } });
    await sign.tap();
    await expect(toast(page)).toHaveText("该路线今日已停用");
    server.answer("POST HTTP_VISIT_SIGN", { status: 500, reply: { message: "服务繁忙" } });
    await sign.tap();
    await expect(toast(page)).toHaveText("服务繁忙");
    server.answer("POST HTTP_VISIT_SIGN", { status: 502 });
    await sign.tap();
    await expect(toast(page)).toHaveText(/接口异常/);
  });

  await test.step("two taps in a row", async () => {
    const earlier = server.requestsTo("POST HTTP_VISIT_SIGN").length;
    const signing = server.hold("POST HTTP_VISIT_SIGN");
    await sign.evaluate((button: HTMLElement) => {
      button.click();
      button.click();
    });
    await signing.release();
    await expect(shown(page)).toContainText("签到成功");
    expect(server.requestsTo("POST HTTP_VISIT_SIGN")).toHaveLength(earlier + 1);
  });
});

test("an outlet without a position gets the phone's", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  const outlet = server.db.outlets.find(({ id }) => id === visitOf(server, PLANNED)["terminalId"])!;
  Object.assign(outlet, { latitude: null, longitude: null });
  await openVisit(app, PLANNED);
  await shown(page).getByText("导航").tap();
  await expect(toast(page)).toHaveText("客户还没有位置");
  server.answer("POST HTTP_CUSTOMERS_DETAIL_ALTERADDR", { status: 502 });
  await tapButton(page, "用当前位置更新客户位置");
  await expect(toast(page)).toHaveText(/接口异常/);
  await tapButton(page, "用当前位置更新客户位置");
  await expect(toast(page)).toHaveText("使用当前地址信息更新客户地址成功");
  expect(outlet).toMatchObject({ latitude: 36.6612, longitude: 117.0215 });
  await tapButton(page, "签到");
  await expect(shown(page)).toContainText("签到成功");
});

test("another subject brings other steps, outlives a card, and is saved with all that was noted", async ({
  app,
}) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  await standAt(app, PLANNED);
  await openVisit(app, PLANNED);
  await tapButton(page, "签到");
  await expect(shown(page)).toContainText("签到成功");
  await shown(page).getByText("拜访主题").tap();
  await shown(page).getByText("客诉处理").tap();
  await expect(shown(page).locator(".visit-steps .row")).toHaveText([/拜访总结/]);
  await tapButton(page, "返回");
  await page.getByRole("alertdialog").getByRole("button", { name: "取消" }).tap();
  await step(page, "拜访总结").tap();
  await field(page, "visitSummary_content").fill("已换货");
  await save(page);
  await expect(shown(page)).toContainText("已完成 1/1");
  await tapButton(page, "保存更改");
  await expect(shown(page)).toHaveAttribute("data-page", "scheduleVisitMessageDetail");
  expect(visitOf(server, PLANNED)).toMatchObject({
    subjectName: "客诉处理",
    subjectCode: "05",
    isSigned: 1,
    signAddress: "济南市历下区泺源大街1号",
  });
});

test("a subject without sign-in keeps the steps closed until another one is chosen", async ({ app }) => {
  const { page, server } = app;
  const { subjectId } = visitOf(server, PLANNED);
  const sign = server.db.subjectCards.find(
    (card) => card["subjectId"] === subjectId && card["code"] === "SIGN",
  );
  sign!["isEnable"] = 0;
  await app.login("sales", "phone");
  await standAt(app, PLANNED);
  await openVisit(app, PLANNED);
  await step(page, "陈列检查").tap();
  await expect(toast(page)).toHaveText("该主题未启用签到，请更换拜访主题");
  await shown(page).getByText("拜访主题", { exact: true }).tap();
  await shown(page).getByText("客诉处理").tap();
  await tapButton(page, "保存更改");
  await tapButton(page, "继续拜访");
  await tapButton(page, "签到");
  await expect(shown(page)).toContainText("签到成功");
  await step(page, "拜访总结").tap();
  await expect(field(page, "visitSummary_content")).toBeVisible();
});

test.describe("voiding", () => {
  const openMenu = async (page: Page) => {
    await shown(page).getByRole("button", { name: "更多" }).tap();
    await page.locator(".menu-sheet").getByText("作废", { exact: true }).tap();
  };

  test("asks for reasons and keeps them until they were accepted", async ({ app }) => {
    const { page, server } = app;
    await app.login("sales", "phone");
    await openVisit(app, PLANNED, { pagefromurl: "pages/my" });
    await openMenu(page);
    const dialog = page.getByRole("alertdialog");
    await dialog.getByText("行程冲突").tap();
    await dialog.getByText("客户停业").tap();
    await dialog.getByRole("textbox").fill("店主回老家");
    server.answer("POST HTTP_VISIT_CANCELRECORD", { reply: { status: 0, msg: "请稍后再试" } });
    await dialog.getByRole("button", { name: "确定" }).tap();
    await expect(toast(page)).toHaveText("请稍后再试");
    await openMenu(page);
    await dialog.getByRole("button", { name: "确定" }).tap();
    await expect(toast(page)).toHaveText("作废成功！");
    await expect(shown(page)).toHaveAttribute("data-page", "My");
    expect(visitOf(server, PLANNED)).toMatchObject({
      status: 2,
      cancelReason: "店主回老家,客户停业,行程冲突",
    });
  });

  test("is for the user's own plans that have not begun", async ({ app }) => {
    const { page, server } = app;
    await app.login("sales", "phone");
    await openVisit(app, STARTED);
    await openMenu(page);
    await expect(toast(page)).toHaveText("路线周期生成拜访计划，不允许作废！");
    await app.openPage("pages/scheduleVisitMessageDetail", { scheduleId: STARTED });
    await openMenu(page);
    await expect(toast(page)).toHaveText("拜访计划已开始，不允许作废！");
    // Done meanwhile on another phone.
    visitOf(server, PLANNED)["status"] = 3;
    await openVisit(app, PLANNED, { status: 0 });
    await openMenu(page);
    await expect(toast(page)).toHaveText("拜访计划已完成，不允许作废！");
    expect(server.requestsTo("HTTP_VISIT_CANCELRECORD")).toHaveLength(0);
  });

  test("shows on the read view although it got no answer", async ({ app, server }) => {
    await app.login("sales");
    await app.openPage("pages/scheduleVisitMessageDetail", { scheduleId: PLANNED });
    await openMenu(app.page);
    server.answer("POST HTTP_VISIT_CANCELRECORD", "lost");
    await app.dialog.getByRole("button", { name: "确定" }).tap();
    await expect(app.shown.locator(".visit-head")).toContainText("已作废");
  });
});

test("a visit that is over is there to read", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  const past = server.db.visits.find(
    ({ personId, status, id }) => personId === "person021201011" && status === 3 && id.startsWith("visit12"),
  )!;
  await app.openPage("pages/scheduleVisitMessageDetail", {
    scheduleId: past["id"],
    plannedTime: past["visitDate"],
  });
  await expect(shown(page)).toContainText(past["terminalName"]);
  await expect(shown(page).getByRole("button", { name: "继续拜访" })).toHaveCount(0);
  await step(page, "拜访总结").tap();
  await expect(shown(page)).toContainText("端架陈列已恢复");
  await expect(shown(page).locator("input, textarea")).toHaveCount(0);
  await shown(page).getByRole("button", { name: "返回" }).tap();
  await page.getByRole("alertdialog").getByRole("button", { name: "确定" }).tap();
  await shown(page).getByText("导航").tap();
  const outlet = server.db.outlets.find(({ id }) => id === past["terminalId"])!;
  await expect
    .poll(() => seen(page, "opened"))
    .toEqual([`map:${outlet["longitude"]},${outlet["latitude"]},${past["terminalAddress"]}`]);
});

test("a visit begun through 继续拜访 can't be voided as a planned one", async ({ app, server }) => {
  await app.login("sales", "phone");
  await standAt(app, PLANNED);
  await app.openPage("pages/scheduleVisitMessageDetail", { scheduleId: PLANNED, plannedTime: Date.now() });
  await app.button("继续拜访").tap();
  await app.button("签到").tap();
  await expect(app.shown).toContainText("签到成功");
  await onPhone(app.page, "pressBack");
  await app.expectPage("pages/scheduleVisitMessageDetail");
  await expect(app.shown.locator(".visit-head")).toContainText("进行中");
  await app.button("更多").tap();
  await app.page.locator(".menu-rows").getByText("作废").tap();
  await expect(app.toast).toHaveText("拜访计划已开始，不允许作废！");
  expect(visitOf(server, PLANNED)["status"]).toBe(1);
});

test("保存更改 waits for a sign-in under way, and keeps it", async ({ app, server }) => {
  await app.login("sales", "phone");
  await standAt(app, PLANNED);
  await openVisit(app, PLANNED);
  await app.shown.getByText("拜访主题").tap();
  await app.shown.getByText("客诉处理").tap();
  await expect(app.button("保存更改")).toBeVisible();
  const signIn = server.hold("POST HTTP_VISIT_SIGN");
  await app.button("签到").tap();
  await signIn.arrived;
  await app.button("保存更改").dispatchEvent("click");
  await signIn.release();
  await app.idle();
  expect(server.requestsTo("PUT HTTP_VISIT_RECORDSUPD")).toHaveLength(0);
  await app.button("保存更改").tap();
  await app.expectPage("pages/scheduleVisitMessageDetail");
  expect(visitOf(server, PLANNED)).toMatchObject({ subjectName: "客诉处理", isSigned: 1 });
  expect(app.lastRequest("PUT HTTP_VISIT_RECORDSUPD").body["persistStatus"]).toBe("upd");
});
