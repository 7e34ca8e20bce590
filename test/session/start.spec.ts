/** What the app shows at start, and its handling of phone events and announcements. */
import type { Page } from "@playwright/test";
import { A, call, openWithSamples, serveSamples } from "../screen/samplePages";
import { expect, shown, test } from "../support/app";
import { loginScreen } from "../support/steps";
import { logIn } from "./byHand";
import { onPhone, seen } from "./simulatedPhone";

const welcome = (page: Page) => page.locator(".welcomescreen");
const agreement = (page: Page) => page.locator("#peopleassis");
const tap = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).tap();

test("a first start shows the slides below the agreement, which returns until it is accepted", async ({
  app,
}) => {
  const { page } = app;
  await app.open();
  await expect(agreement(page)).toBeVisible();
  await expect(welcome(page)).toBeVisible();
  await expect(loginScreen(page)).toHaveCount(0);

  await app.open();
  await expect(agreement(page)).toBeVisible();
  await expect(welcome(page)).toHaveCount(0);
  await tap(page, "同意并继续");
  await expect(agreement(page)).toHaveCount(0);
  await app.open();
  await expect(loginScreen(page)).toBeVisible();
  await expect(agreement(page)).toHaveCount(0);
});

test("the slides end in the login, whoever skips them or refuses the agreement", async ({ app }) => {
  const { page } = app;
  await app.open("phone");
  await tap(page, "不同意");
  expect(await seen(page, "hasQuit")).toBe(true);
  await tap(page, "同意并继续");
  await welcome(page)
    .locator(".welcomescreen-slides")
    .evaluate((slides) => slides.scrollTo(9999, 0));
  await expect(welcome(page).locator(".welcomescreen-dots i").last()).toHaveClass("active");
  await tap(page, "开始使用");
  await expect(loginScreen(page)).toBeVisible();
});

test("other devices in the network get the simulated phone too", async ({ app, server }) => {
  const { page } = app;
  await page.goto(`${server.url.replace("localhost", "another.localhost")}/?phone`);
  await tap(page, "不同意");
  expect(await seen(page, "hasQuit")).toBe(true);
});

test("a login that comes before the agreement is answered waits below it", async ({ app, server }) => {
  const { page } = app;
  server.answer("HTTP_COMMON_GETVERSION", { status: 502 });
  await app.open("phone");
  await page.locator(".dialog").getByText("确定").tap();
  await expect(loginScreen(page)).toHaveCount(1);
  await tap(page, "同意并继续");
  await tap(page, "登录");
  await expect(page.getByText("请输入用户名和密码！")).toBeVisible();
});

test("a link leads to the registration or past the slides", async ({ app }) => {
  const { page } = app;
  await serveSamples(app);
  await app.open("?#regist");
  await expect(shown(page).locator("small")).toHaveText("pages/registerNew");
  await expect(shown(page).locator("output")).toHaveText('{"noback":true}');
  await expect(page.locator(".layer")).toHaveCount(0);

  await page.evaluate(() => localStorage.clear());
  await app.open("again&?#login");
  await expect(loginScreen(page)).toBeVisible();
  await expect(page.locator(".layer")).toHaveCount(1);
});

test("an iPhone asks first whether its session still holds", async ({ app, server }) => {
  const { page } = app;
  server.answer("HTTP_IOS_LOGINOUT", { status: 502 });
  await openWithSamples(app, {}, "phone=ios");
  await expect(page.getByText("发现好像断网了～")).toBeVisible();
  await tap(page, "重试");
  await expect(shown(page)).toBeVisible();
  await expect(page.locator("#start-cover")).toHaveCount(0);

  server.answer("HTTP_IOS_LOGINOUT", { reply: { ret: "1", msg: "已在别处登录" } });
  await app.open("phone=ios&again");
  await expect(page.getByText("已在别处登录")).toBeVisible();
  await expect(loginScreen(page)).toBeVisible();

  await openWithSamples(app, {}, "phone=android");
  await expect(shown(page)).toBeVisible();
  expect(server.requestsTo("HTTP_IOS_LOGINOUT"), "others are not asked about").toHaveLength(3);
});

test("an iPhone that was started without reception leads to the login, and from there to a tapped push", async ({
  app,
  server,
}) => {
  const { page } = app;
  for (const key of ["HTTP_IOS_LOGINOUT", "HTTP_COMMON_GETVERSION"] as const)
    server.answer(key, { status: 502 });
  await openWithSamples(app, {}, "phone=ios");
  await expect(page.getByText("发现好像断网了～")).toBeVisible();
  await onPhone(page, "tap", { msgCatalog: "消息" });
  const agree = () => page.locator(".dialog").getByText("确定").tap();
  await agree();
  await logIn(app, "sales");
  await agree();
  await expect(shown(page).locator("small")).toHaveText("pages/informationMess");
  await expect(page.locator("#start-cover")).toHaveCount(0);
});

test("a tab shown again is reloaded and stays highlighted", async ({ app }) => {
  const { page } = app;
  await openWithSamples(app);
  const links = page.locator(".tab-bar .tab-link.active");
  await expect(links).toContainText("首页");
  const first = await shown(page).getAttribute("data-object");
  await page.locator("#toMy").tap();
  await expect(links).toContainText("日程");
  await page.getByRole("link", { name: "首页" }).tap();
  await expect(links).toContainText("首页");
  await expect(shown(page)).not.toHaveAttribute("data-object", first!);
  await call(page, "openPage", A);
  await expect(page.locator(".tab-bar"), "deeper pages have the whole screen").toBeHidden();
});

test("an announcement shows until it is acknowledged, and never twice at once", async ({ app, server }) => {
  const { page } = app;
  server.db.broadcasts = [
    { id: "b1", title: "系统公告", content: "今晚升级", outhref: "https://a.example/x" },
  ];
  await page.clock.install();
  await openWithSamples(app, {}, "phone");
  const notice = page.locator(".broadcast");
  const period = async () => {
    await page.clock.runFor(1_000_000);
    await expect(notice).toHaveCount(1);
  };
  await expect(notice).toHaveCount(0);
  await period();
  await period();
  await page.getByRole("button", { name: "请访问：https://a.example/x" }).tap();
  await expect(shown(page).locator("output")).toHaveText(
    '{"outsideurl":"https://a.example/x","activeType":""}',
  );
  await period();
  await tap(page, "我知道了");
  await expect(notice).toHaveCount(0);

  const asked = server.requestsTo("HTTP_BROADCAST_GETBROADCAST").length;
  await page.clock.runFor(3_000_000);
  expect(server.requestsTo("HTTP_BROADCAST_GETBROADCAST")).toHaveLength(asked);
});

test("the app reports a lost network and offers a newer version", async ({ app, server }) => {
  const { page } = app;
  server.db.versions = [
    { id: "v2", version: "1.2.0", forceUpgrade: "0", description: "", url: "https://a.example" },
  ];
  await openWithSamples(app, {}, "phone");
  await expect(page.locator(".updataVersion")).toContainText("优化了部分已知BUG");
  await tap(page, "跳过此版本");
  await onPhone(page, "setNetwork", "CONNECTION_NONE");
  await page.getByText("当前网络不可用，请检查网络设置").tap();
  await expect(page.locator(".popup-innernet")).toBeVisible();
  await tap(page, "我知道了");
  await onPhone(page, "setNetwork", "CONNECTION_WIFI");
  await expect(page.locator(".new-popup-network")).toHaveCount(0);
});

test("external addresses must be web URLs, and are framed without access to the app", async ({
  app,
  server,
}) => {
  const { page } = app;
  await app.login("sales", "phone");
  await call(page, "clicked", "javascript:alert(1)", true);
  await expect(page.getByText("链接地址无效")).toBeVisible();
  const address = `${server.url}/standin/picture/1/A?b=1&c=2`;
  await call(page, "clicked", address, true);
  const frame = shown(page).locator("iframe");
  await expect(frame).toHaveAttribute("src", address);
  await expect(frame).not.toHaveAttribute("sandbox", /same-origin/);
});

test("marked texts follow the chosen language, and none shows its number", async ({ app }) => {
  const { page } = app;
  await page.addInitScript(() => localStorage.setItem("systemUsed", btoa("true")));
  await app.open();
  await page.evaluate(() => {
    const id = "MC_Brisca_Bulletin_bulletinList_000040";
    document.body.insertAdjacentHTML(
      "beforeend",
      `<div id="marked"><b i18n="${id}">确定</b><i i18n="${id}" i18n-set="title"></i><u i18n="MC_X" i18n-default="好">?</u></div>`,
    );
  });
  await page.locator("#picker-lang").selectOption("en-us");
  await expect(page.locator("#marked b")).toHaveText("OK");
  await expect(page.locator("#marked i")).toHaveAttribute("title", "OK");
  await expect(page.locator("#marked u")).toHaveText("好");
});

test("a home that fails to load can be retried", async ({ app }) => {
  app.allow(/page not loaded/);
  const { page } = app;
  await serveSamples(app);
  await page.route(/\/js\/pages\/\w+\.js/, (route) => route.abort(), { times: 1 });
  await app.login("sales");
  await page.locator(".emptytip").getByRole("button", { name: "重试" }).tap();
  await expect(shown(page).locator("h1")).toBeVisible();
  await expect(page.locator(".view-main .page")).toHaveCount(1);
});

test("a tab that is opened offline shows the picture of a lost connection", async ({ app }) => {
  app.allow(/page not loaded/);
  const { page } = app;
  await app.login("sales");
  await page.waitForLoadState("networkidle");
  await page.context().setOffline(true);
  await page.locator(".tab-bar").getByText("知识").tap();
  const picture = page.locator(".emptytip img");
  await expect(picture).toBeVisible();
  await expect(picture).not.toHaveJSProperty("naturalWidth", 0);
});

test("the user is told when a text is cut, whether it was pasted or inserted by the keyboard", async ({
  app,
}) => {
  const { page } = app;
  const tooLong = "走访".repeat(150);
  await app.login("sales");
  await app.openPage("pages/signAdd");
  await page.context().grantPermissions(["clipboard-read", "clipboard-write"]);
  await page.evaluate((text) => navigator.clipboard.writeText(text), tooLong);
  const note = app.shown.getByLabel("备注");
  for (const insert of [() => note.press("ControlOrMeta+v"), () => page.keyboard.insertText(tooLong)]) {
    await note.fill("");
    await insert();
    await expect(app.toast).toContainText("最多输入200个字");
    await expect(app.toast).toHaveCount(0);
  }
});
