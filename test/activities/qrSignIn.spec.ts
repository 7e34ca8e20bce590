/** The page behind an activity's QR code, in a browser without the app. */
import { type App, expect, test } from "../support/app";

const CHECK_PHONE = "reze-act/app/callback/checkPhone";
const CHECK_IN = "reze-act/app/callback/check-in";

const scan = (app: App, id = "activity101") =>
  app.page.goto(`${app.server.url}/pages/mkma/activityQrcodeSign.html?id=${id}`);
const tap = (app: App, name: string) => app.page.getByRole("button", { name }).tap();
const guest = (app: App, number: number) =>
  app.server.db.activityParticipants.find(({ id }) => id === `activity101-guest${number}`)!;

async function enter(app: App, phone: string): Promise<void> {
  await app.page.getByLabel("手机号").fill(phone);
  await tap(app, "获取信息");
}

test("a guest signs in once for each browser and activity, without the app's session", async ({
  app,
  page,
  server,
}) => {
  await app.login("sales");
  await scan(app);
  await expect(page.locator("h1")).toHaveText(server.db.activities[0]!["merTopic"]);
  await enter(app, guest(app, 1)["customerMobile"]);
  await expect(page.getByText("该客户/人员已签到，不能重复签到")).toBeVisible();
  await expect(page.locator("dt")).toHaveText(["客户名称", "编码", "联系人", "联系电话"]);

  await scan(app);
  const person = { ...guest(app, 6) };
  await enter(app, person["personPhone"]);
  await expect(page.locator("dd")).toHaveText([
    person["personName"],
    person["personCode"],
    person["personPhone"],
  ]);
  await tap(app, "签到");
  await expect(page.getByText("签到成功")).toBeVisible();
  const [{ body, headers }] = server.requestsTo(CHECK_IN) as [(typeof server.requests)[number]];
  expect(body).toEqual(person);
  expect(headers).not.toHaveProperty("token");

  await scan(app);
  await expect(page.getByText("一个手机只能为一个客户/人员签到！")).toBeVisible();
  await scan(app, "activity102");
  await expect(page.getByLabel("手机号")).toBeVisible();
});

test("every failure shows a message, and guests can sign in without browser storage", async ({
  app,
  page,
  server,
}) => {
  await page.addInitScript(() => {
    localStorage.setItem("signed_activity101", "{broken");
    Storage.prototype.setItem = () => {
      throw new Error("storage is full");
    };
  });
  const error = page.getByRole("alert");
  await scan(app);
  await expect(page.locator("h1")).not.toHaveText("活动签到");
  for (const phone of ["1380000000", "138000000000"]) {
    await enter(app, phone);
    await expect(error).toHaveText("您输入的手机号不正确，请重新输入");
  }
  expect(server.requestsTo(CHECK_PHONE)).toHaveLength(1);
  await enter(app, "13800000000");
  await expect(error).toHaveText("该手机号不在参会名单中");
  server.answer(CHECK_PHONE, "dropped");
  await enter(app, guest(app, 2)["customerMobile"]);
  await expect(error).toHaveText("网络连接失败，请重试");
  await tap(app, "获取信息");

  const alerts: string[] = [];
  page.on("dialog", (dialog) => {
    alerts.push(dialog.message());
    void dialog.dismiss();
  });
  server.answer(CHECK_IN, "dropped");
  server.answer(CHECK_IN, { reply: { success: "0", msg: "签到尚未开始" } });
  await tap(app, "签到");
  await expect.poll(() => alerts).toEqual(["签到失败："]);
  await tap(app, "签到");
  await expect(error).toHaveText("签到尚未开始");
  await tap(app, "签到");
  await expect(page.getByText("签到成功")).toBeVisible();
});
