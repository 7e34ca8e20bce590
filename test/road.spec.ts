/** The main flow of a salesperson's day: from the schedule to a nearby terminal, and through the visit to its end. */
import type { Page } from "@playwright/test";
import { onPhone } from "./session/simulatedPhone";
import { expect, shown, test } from "./support/app";
import { onPage } from "./support/steps";
import { choose, field, fillDisplayCheck, photograph, step, tapButton } from "./visits/steps";

/** Fills and saves a card of the shown visit. */
async function note(page: Page, name: string, fill: () => Promise<void>): Promise<void> {
  await test.step(name, async () => {
    await step(page, name).tap();
    await fill();
    await tapButton(page, "保存");
    await onPage(page, "scheduleVisitMessage");
    await expect(step(page, name)).toContainText("已完成");
  });
}

test("from the day's schedule to a visit that is done", async ({ app }) => {
  const { page, server } = app;
  await app.login("sales", "phone");
  const {
    id: terminalId,
    name,
    latitude,
    longitude,
  } = server.db.outlets.find(
    (outlet) =>
      outlet["isEnable"] === 1 && !server.db.visits.some((visit) => visit["terminalId"] === outlet["id"]),
  )!;
  // At the door, some twenty metres from where the outlet is marked on the map.
  await onPhone(page, "setPosition", {
    latitude: latitude + 0.0002,
    longitude,
    addresses: "济南市历下区泺源大街1号",
  });

  await test.step("a visit is planned to the outlet in front of the user", async () => {
    await page.locator("#toMy").tap();
    await expect(shown(page).locator("#J-visit-total")).toHaveText("8");
    await tapButton(page, "新增拜访");
    await shown(page).locator(".terminal-row", { hasText: name }).first().locator(".row-title").tap();
    await shown(page).getByText("日常拜访").tap();
    await onPage(page, "scheduleVisitMessage");
    await tapButton(page, "返回");
  });
  const visit = server.db.visits.find((one) => one["terminalId"] === terminalId)!;
  const row = shown(page).locator("#visitItemsWrap .row", { hasText: name });

  await test.step("it stands on the schedule, opens, and is signed in on the spot", async () => {
    await expect(shown(page).locator("#J-visit-total")).toHaveText("9");
    await expect(row).toContainText(/未拜访.*临时.*日常拜访.*22 米/s);
    await row.tap();
    await expect(shown(page)).toContainText("已在签到范围内");
    await tapButton(page, "签到");
    await expect(shown(page)).toContainText("签到成功");
  });

  await note(page, "陈列检查", () => fillDisplayCheck(page));
  await note(page, "物料与氛围", async () => {
    await choose(page, "visitMaterial_atmosphereId_Name", "浓厚");
    await photograph(page, "visitMaterial_photos");
    await choose(page, "visitMaterialDetail_goodsId_Name", "海报");
    await field(page, "visitMaterialDetail_ext04").fill("2");
  });
  await note(page, "月度盘点", async () => {
    await field(page, "visitCheckDetail_purchaseCount").fill("2");
    await field(page, "visitCheckDetail_ext02").fill("3");
  });
  await note(page, "进货上报", () => field(page, "visitReportDetail_ext01").fill("0"));
  await note(page, "拜访总结", () => field(page, "visitSummary_content").fill("客户认可活动政策"));

  await test.step("the schedule shows it done", async () => {
    await tapButton(page, "返回日程");
    await onPage(page, "scheduleVisitIndex");
    await expect(row).toContainText("已完成");
    await expect(shown(page).locator("#J-visit-completedNum")).toHaveText("3");
  });
  expect(visit).toMatchObject({ status: 3, type: "private", signAddress: "济南市历下区泺源大街1号" });
  const [panorama, ...others] = server.requestsTo("POST HTTP_UPLOAD_FILE");
  expect(panorama!.body).toMatchObject({ businessName: "visitDisplayCheck", businessCode: visit["code"] });
  expect(others).toHaveLength(2);
});
