/** Notices: their list, their texts from outside the app, and their files. */
import { onPhone, seen } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";
import { back } from "../support/steps";

const pageName = (app: App) => app.page.locator(".view-main").getAttribute("data-page");

/** Opens a notice with this text. */
async function read(app: App, content: string, query = ""): Promise<void> {
  app.server.db.notices[0]!["content"] = content;
  await app.login("sales", query);
  await app.openPage("pages/informationNoticeDetail", { msgId: "notice101" });
  await expect(app.shown.locator(".article")).toBeVisible();
}

test("the list leads back to where it was opened, and counts what was read", async ({ app }) => {
  await app.login("sales");
  await app.shown.getByText("通知", { exact: true }).tap();
  await app.shown.getByRole("tab", { name: "市场政策" }).tap();
  await expect
    .poll(() => app.server.requestsTo("HTTP_WORK_GETNOTICE").map(({ query }) => query))
    .toContainEqual({
      page: "0",
      size: "15",
      search_typeId: "2",
    });
  await back(app);
  await expect.poll(() => pageName(app)).toBe("HomePage");

  await app.page.locator(".tab-bar").getByText("信息").tap();
  await expect(app.rows.last().locator(".badge")).toHaveText("2");
  await app.rows.last().tap();
  for (let turn = 0; turn < 2; turn++) {
    await app.rows.first().tap();
    await expect(app.shown.getByRole("heading", { name: "关于下发中秋宴席政策的通知" })).toBeVisible();
    await back(app);
    await expect(app.rows.first().getByLabel("未读")).toHaveCount(0);
  }
  expect(await app.page.evaluate(() => atob(localStorage.getItem("noticeNotReadNum")!))).toBe("1");
  await back(app);
  await expect.poll(() => pageName(app)).toBe("Information");
  await expect(app.rows.last().locator(".badge")).toHaveText("1");

  // The badge of the tab follows, though the notice is read from the home page. Its text holds a script.
  app.allow(/inline event handler/);
  const badge = app.page.locator(".news-num-tip");
  const count = Number(await badge.textContent());
  await app.page.locator(".tab-bar").getByText("首页").tap();
  await app.shown.getByText("通知", { exact: true }).tap();
  await app.rows.filter({ has: app.page.getByLabel("未读") }).tap();
  await app.expectPage("pages/informationNoticeDetail");
  await back(app);
  await app.expectPage("pages/informationNotice");
  await back(app);
  await expect(badge).toHaveText(String(count - 1));
});

// What was written, and what of it is shown; "SERVER" stands for the file service.
const TEXTS: [written: string, shown: string][] = [
  [`<p onclick="window.__hacked=1">a<script>window.__hacked=1</script></p>`, "<p>a</p>"],
  [`<img src="x" onerror="window.__hacked=1" alt="图">`, `<img alt="图">`],
  [`<img src="https://elsewhere.example/pixel.gif">`, `<img alt="">`],
  [`<img src="/standin/picture/1/A">`, `<img src="SERVER/standin/picture/1/A" alt="">`],
  [`<a href="javascript:window.__hacked=1">b</a>`, "<a>b</a>"],
  [
    `<a href="https://a.example/?b=1" target="_self" id="app">c</a>`,
    `<a href="https://a.example/?b=1" class="external" target="_blank" rel="noopener noreferrer">c</a>`,
  ],
  [`<div class="popup" style="position:fixed;top:0;color:red">d</div>`, `<div style="color:red">d</div>`],
  [`<svg><a href="javascript:1">e</a></svg><iframe src="/"></iframe><form><input></form>`, ""],
  [
    "<table><tr><td colspan=2>f</td></tr></table>",
    `<table><tbody><tr><td colspan="2">f</td></tr></tbody></table>`,
  ],
];

test("only the layout markup of an external text is kept", async ({ app }) => {
  // The browser's own guard notes what it finds before the text is cleaned.
  app.allow(/inline event handler/);
  await read(app, TEXTS.map(([written]) => `<blockquote>${written}</blockquote>`).join(""));
  const parts = await app.shown.locator("blockquote").evaluateAll((all) => all.map((one) => one.innerHTML));
  expect(parts).toEqual(TEXTS.map(([, kept]) => kept.replace("SERVER", app.server.url)));
  expect(await app.page.evaluate(() => "__hacked" in window)).toBe(false);
});

test("links open in the phone's browser, pictures in the viewer", async ({ app }) => {
  const picture = (seed: number) => `<img src="/standin/picture/${seed}/A" width="60">`;
  await read(app, `<p><a href="https://a.example/b">更多</a>${picture(1)}${picture(2)}</p>`, "phone");
  await app.page.context().route("https://a.example/**", (route) => route.fulfill({ body: "" }));
  await app.shown.getByText("更多").tap();
  expect(await seen(app.page, "opened")).toEqual(["https://a.example/b"]);
  await app.page.bringToFront();
  await app.shown.locator(".article img").last().tap();
  await expect(app.page.locator(".pswp__counter")).toHaveText("2 / 2");
});

test("a file is fetched once; one without an address says so", async ({ app }) => {
  const files = (...paths: string[]) =>
    paths.map((attachmentUrl) => ({ fileName: `文件${attachmentUrl.slice(-5)}`, attachmentUrl }));
  const [path] = [app.server.db.files[0]!["path"]];
  app.server.db.notices[0]!["attachments"] = files(path, "");
  await read(app, "见附件", "phone");
  await onPhone(app.page, "setNetwork", "CONNECTION_CELL4G");
  const row = app.shown.locator(".attach-item");
  await row.first().tap();
  await expect(app.page.getByText("当前网络是4G网络请确认是否下载!")).toBeVisible();
  await app.page.getByRole("button", { name: "确定" }).tap();
  await expect(app.page.getByText("下载成功")).toBeVisible();
  await expect.poll(() => seen(app.page, "opened")).toHaveLength(1);

  await row.first().tap();
  await expect.poll(() => seen(app.page, "opened")).toHaveLength(2);

  const other = "/group1/M00/00/other.pdf";
  app.server.db.files.push({ path: other, content: Buffer.alloc(10), type: "pdf" });
  app.server.db.notices[2]!["attachments"] = [{ ...files(path)[0], attachmentUrl: other }];
  await app.openPage("pages/informationNoticeDetail", { msgId: "notice103" });
  await row.first().tap();
  await app.page.getByRole("button", { name: "确定" }).tap();
  await expect.poll(() => seen(app.page, "opened")).toContain("other.pdf");
  await back(app);

  await row.last().tap();
  await app.page.getByRole("button", { name: "确定" }).tap();
  await expect(app.page.getByText("下载链接不存在，请联系管理员")).toBeVisible();
});

test("pictures are downloaded like documents, and told apart without a name", async ({ app }) => {
  const folder = "/group1/M00/00/";
  await app.page.route(`**${folder}*`, (route) =>
    route.fulfill({ contentType: "image/jpeg", body: "photo" }),
  );
  const names = ["standard.jpg", "shelf.jpg"];
  app.server.db.notices[0]!["attachments"] = names.map((name) => ({ attachmentUrl: folder + name }));
  await read(app, "见附件", "phone");
  for (const name of names) {
    await app.shown.locator(".attach-item", { hasText: name }).tap();
    await expect.poll(() => seen(app.page, "opened")).toContain(name);
  }
});
