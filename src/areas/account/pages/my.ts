/** The "我的" tab: the user's identity, knowledge-base counts, settings and logout. */

import { html } from "lit-html";
import { portrait, postArea, roleLine } from "#areas/account/self";
import { countDownloads, countKnowledge, type KnowledgeCountInfo } from "#areas/knowledge/counts";
import type { Maybe } from "#core/nullable";
import { person, readLogin } from "#core/user";
import { shell } from "#phone/shell";
import { figure } from "#screen/helpers/amounts";
import { icon } from "#screen/icons";
import type { PageUrl } from "#screen/links";
import { askMenu } from "#screen/menus";
import { Page } from "#screen/page";
import { openPage, previousPage, refreshPage } from "#screen/stack";
import { button, content, listRow, navbar, rows, section } from "#screen/views";
import { choiceKey } from "#session/chooser";
import { switchRole } from "#session/chooser/switchRole";
import { steps } from "#session/steps";

/** Long enough that nobody finds the console by accident. */
const HOLD = 10_000;

export default class MyPage extends Page {
  static override pageName = "My";

  /** True as a tab's root; opened from the home page, it has a back button. */
  private isTab = true;
  private counts: Maybe<KnowledgeCountInfo>;
  private hold?: ReturnType<typeof setTimeout>;

  override preprocess(): void {
    this.isTab = !previousPage();
    this.onRelease(this.letGo);
  }

  override async afterFromPageBack(): Promise<void> {
    this.render();
    this.counts = await countKnowledge();
    this.render();
  }

  private async switchRole(): Promise<void> {
    if (!(await switchRole({ isBareKept: true }))) return;
    refreshPage("pages/home");
    this.render();
  }

  private async logOut(): Promise<void> {
    const out = html`<span class="my-logout">退出登录</span>`;
    if (!(await askMenu({ out }, "退出后你将不再收到消息"))) return;
    localStorage.removeItem(choiceKey(readLogin()?._A_P_userLoginName));
    localStorage.removeItem("preAccount");
    steps.outLogin();
  }

  private readonly takeHold = (): void => {
    this.letGo();
    this.hold = setTimeout(() => void import("#areas/account/debugConsole").then(({ open }) => open()), HOLD);
  };
  private readonly letGo = (): void => clearTimeout(this.hold);

  view() {
    const title = html`<h1 class="topbar-title my-title" @pointerdown=${this.takeHold} @pointerup=${this.letGo}
      @pointercancel=${this.letGo} @pointerleave=${this.letGo}>我的</h1>`;
    return html`
      ${navbar({ title: "", center: title, back: !this.isTab })}
      ${content([this.profile(), this.knowledge(), settings(), this.exit()], "my")}`;
  }

  private profile() {
    const { name, code } = person();
    return section(
      "",
      rows([
        listRow({
          media: portrait(),
          title: name,
          lines: [code],
          className: "my-profile",
          onClick: () => openPage("pages/myInfo"),
        }),
        listRow({
          title: "角色",
          after: html`<span class="showMultipUserInfo">${roleLine()}</span>`,
          className: "multipUserInfoRow",
          onClick: () => this.switchRole(),
        }),
        listRow({ title: "区域市场", after: postArea() }),
      ]),
    );
  }

  private knowledge() {
    const { knowledgeCount, collectCount, commentCount } = this.counts ?? {};
    const counter = (text: string, count: Maybe<number>, page: PageUrl) => html`
      <button type="button" class="my-counter" @click=${() => openPage(page)}>
        <b class="num">${figure(count)}</b>${text}
      </button>`;
    return section(
      "我的知识",
      html`<div class="my-counters">
        ${counter("发布", knowledgeCount, "pages/knowledgeMyLore")}
        ${counter("收藏", collectCount, "pages/knowledgeMyCollect")}
        ${counter("评论", commentCount, "pages/knowledgeMyComment")}
        ${counter("下载", countDownloads(), "pages/knowledgeMyDownLoad")}
      </div>`,
    );
  }

  private exit() {
    return button({ text: "退出登录", kind: "plain", className: "my-exit", onClick: () => this.logOut() });
  }
}

function settings() {
  const entry = (glyph: string, title: string, page: PageUrl, after = "") =>
    listRow({ media: icon(glyph), title, after, onClick: () => openPage(page) });
  const version = shell()?.runtime.version;
  return section(
    "",
    rows([
      entry("lock", "修改密码", "pages/pass"),
      entry("hand_raised", "隐私政策", "pages/privacy"),
      entry("info_circle", "关于", "pages/myAbout", version && `v${version}`),
    ]),
  );
}
