/** The choice of business unit, market area and role at login: the account `multi` has several of each. */
import type { Page } from "@playwright/test";
import { type App, expect, test } from "../support/app";
import { logIn, openLogin } from "./byHand";

const CHOICE = "HTTP_BASE_SETROLEANDORGNIZE";
const box = (page: Page) => page.locator("#pop-alert-info");
const tap = (page: Page, ...names: string[]) =>
  names.reduce(
    (done, name) => done.then(() => box(page).getByRole("button", { name, exact: true }).tap()),
    Promise.resolve(),
  );

/** What the phone keeps under a key. */
const stored = (page: Page, key: string): Promise<string> =>
  page.evaluate((name) => {
    const bytes = Uint8Array.from(atob(localStorage.getItem(name) ?? ""), (sign) => sign.charCodeAt(0));
    return new TextDecoder().decode(bytes);
  }, key);

async function askForChoice(app: App): Promise<void> {
  await openLogin(app);
  await logIn(app, "multi");
  await box(app.page).waitFor();
}

test("a login opens the home for the chosen role, and keeps every area to choose from", async ({
  app,
  server,
}) => {
  const { page } = app;
  await askForChoice(app);
  await expect(box(page).locator("[aria-pressed=true]")).toHaveCount(0);
  await tap(page, "确定");
  await expect(page.getByText("请选择角色")).toBeVisible();

  await tap(page, "Sundrel事业部", "临淄市场", "客户代表");
  let answer = () => {};
  const late = new Promise<void>((resolve) => {
    answer = resolve;
  });
  server.answer(CHOICE, { late });
  await tap(page, "确定");
  await expect(box(page).getByRole("button", { name: "确定" })).toBeDisabled();
  await expect(box(page).getByRole("button", { name: "取消" })).toBeDisabled();
  answer();
  await expect(box(page)).toHaveCount(0);
  await expect(page.locator(".view-main .page")).toBeVisible();

  const choice = { role: "G07", organization: "org0215", marketAreaId: "area0215010202" };
  const calls = server.requestsTo(CHOICE).map(({ body }) => body);
  expect(calls).toEqual([{ userId: "user021202011", ...choice }]);
  expect(await stored(page, "multicurrentRoleAndOrganize")).toBe("G07,org0215,area0215010202");
  const record = JSON.parse(await stored(page, "personInfoStr"));
  expect(record.organization).toHaveLength(1);
  expect(record.authority.role).toHaveLength(1);
  expect(record.marketArea).toHaveLength(4);
});

test("a choice that failed to save can be retried", async ({ app, server }) => {
  const { page } = app;
  await askForChoice(app);
  await tap(page, "Kestrin事业部", "蓬莱及长岛海岛综合试验区联合市场", "巡查专员");
  server.answer(CHOICE, { reply: { status: 0, msg: "<i>请稍后再试</i>" } });
  await tap(page, "确定");
  await expect(page.getByText("<i>请稍后再试</i>")).toBeVisible();
  await expect(box(page).locator("[aria-pressed=true]")).toHaveCount(3);
  await tap(page, "确定");
  await expect(box(page)).toHaveCount(0);
  expect(server.requestsTo(CHOICE)).toHaveLength(2);
});

test("if the server requires a new login, the choice applies only after it", async ({ app, server }) => {
  const { page } = app;
  await askForChoice(app);
  await tap(page, "Kestrin事业部", "蓬莱及长岛海岛综合试验区联合市场", "巡查专员");
  server.answer(CHOICE, { reply: { status: 1, data: "ok" } });
  await tap(page, "确定");
  await expect(page.getByText("事业部,区域市场及角色信息发生变化，请重新登录")).toBeVisible();
  await expect(box(page)).toHaveCount(0);
  await expect(page.locator("#mylogin")).toBeVisible();
  expect(await stored(page, "personInfoStr")).toBe("");
  expect(await stored(page, "multicurrentRoleAndOrganize")).toBe("null,null,null");
});
