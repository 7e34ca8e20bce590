/** Platform-wide services: versions, broadcasts, texts, publish times and sample pictures. */

import { dateTime, dayMs } from "#standin/data/random";
import { type Call, service } from "#standin/engine";
import { drawPicture } from "#standin/pictures";
import { provide } from "#standin/provide";
import { envelopes, HttpReply, ok } from "#standin/reply";

const open = { open: true };

/** Resource id without its prefix, then the text in each of `LANGUAGES`. */
const RESOURCES = [
  ["Bulletin_bulletinList_000040", "确定", "確定", "OK"],
  ["Orders_neworder_000150", "取消", "取消", "Cancel"],
  ["Login_login_000010", "营销助手", "營銷助手", "Sales Assistant"],
  ["Login_login_000020", "请输入用户名", "請輸入用戶名", "User name"],
  ["Login_login_000030", "请输入密码", "請輸入密碼", "Password"],
  ["Login_login_000040", "记住密码", "記住密碼", "Remember password"],
  ["Login_login_000050", "忘记密码", "忘記密碼", "Forgot password"],
  ["Login_login_000060", "登录", "登錄", "Log in"],
  ["Login_login_000070", "正在登录", "正在登錄", "Logging in"],
  ["Login_login_000080", "注册账号", "註冊賬號", "Register"],
  ["Login_login_000090", "短信找回密码", "短信找回密碼", "Reset by SMS"],
  ["Login_login_000100", "游客登录", "遊客登錄", "Guest"],
  ["Login_login_000110", "旧版注册", "舊版註冊", "Old registration"],
  ["Index_tabs_000010", "日程", "日程", "Schedule"],
  ["Index_tabs_000020", "分类", "分類", "Catalogue"],
  ["Index_tabs_000030", "首页", "首頁", "Home"],
  ["Index_tabs_000040", "购物车", "購物車", "Cart"],
  ["Index_tabs_000050", "分析", "分析", "Analysis"],
  ["Index_tabs_000060", "知识", "知識", "Library"],
  ["Index_tabs_000070", "信息", "信息", "Messages"],
  ["Index_tabs_000080", "我的", "我的", "Me"],
];
const LANGUAGES = ["zh-cn", "zh-tw", "en-us"];
const TEXTS = Object.fromEntries(
  LANGUAGES.map((language, column) => [
    language,
    Object.fromEntries(RESOURCES.map(([id, ...texts]) => [`MC_Brisca_${id}`, texts[column]])),
  ]),
);

provide({
  services: [
    service("POST HTTP_COMMON_GETVERSION", newestVersion, open),
    service("HTTP_COMMON_GETRESOURCES", () => envelopes.code(TEXTS), open),
    service("HTTP_BROADCAST_GETBROADCAST", latestBroadcast, open),
    service("HTTP_PUBLISH_TIME", () => ok(PUBLISHED)),
    service("HTTP_AGENT_GETBULLETINCOUNTBYUSERID", () => envelopes.code(0)),
    service("HTTP_AGENT_ADDHOTAGENTS", ({ query }) => envelopes.code(query["iAgentId"])),
    service("standin/picture/:seed/:label", picture, open),
  ],
});

const lastMonth = dateTime(dayMs(-30, 8));
const PUBLISHED = { template: lastMonth, archive: lastMonth, custDoc: lastMonth };

function newestVersion({ body, tables }: Call) {
  const newest = tables.versions.at(-1);
  const isNewer = newest?.["version"].localeCompare(body["version"], "en", { numeric: true }) > 0;
  return ok({ ...newest, upgrade: isNewer ? "1" : "0" });
}

function latestBroadcast({ tables }: Call) {
  const broadCast = tables.broadcasts.at(-1);
  return envelopes.code(broadCast && { broadCast });
}

function picture({ parts }: Call) {
  const label = (parts["label"] ?? "").replace(/\.\w+(@\w+)?$/, "");
  return new HttpReply(200, drawPicture(Number(parts["seed"]), label), "image/svg+xml");
}
