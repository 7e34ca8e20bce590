/** The home page: the user's role and area, today's visits and the work tiles. */

import { html } from "lit-html";
import { portrait, roleLine, workplace } from "#areas/account/self";
import { authIsChange, dropOutdated } from "#areas/home/checks";
import {
  approvalTile,
  fetchMenu,
  findTile,
  type HomeMenu,
  type HomeTile,
  storedMenu,
  tileQuery,
} from "#areas/home/menu";
import { Slider } from "#areas/home/slider";
import { tileBlocks, waitingTiles, withoutMenu } from "#areas/home/tileBlocks";
import { todaysWork } from "#areas/home/today";
import { unitLook } from "#areas/home/unitLook";
import { setUnread } from "#areas/information/unread";
import { countWaitingApprovals, showInInbox, WAITING } from "#blocks/approval/inbox";
import { loadedRecord } from "#blocks/loadedRecord";
import { data } from "#core/data";
import { reportFailure, ServiceError } from "#core/service";
import { setValueToLocalStorage } from "#core/storage";
import { currentOrganization, currentRole, person } from "#core/user";
import { shell } from "#phone/shell";
import { icon, picture } from "#screen/icons";
import { unchecked } from "#screen/links";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content } from "#screen/views";
import { emptyPopAlertInfo } from "#session/chooser/popAlertInfo";
import { switchRole } from "#session/chooser/switchRole";
import { prepareShop } from "#session/shop";

const BANNERS = ["banner", "banner-1", "banner-2", "banner-3", "banner-4", "banner-5"].map((name) => ({
  image: picture(`img/home/${name}.jpg`),
}));

export default class HomePage extends Page {
  static override pageName = "HomePage";

  private menu?: HomeMenu;
  private isWaiting = true;
  /** Shows the red dot. A failed count leaves it as it is. */
  private hasTasks = false;
  private readonly approvals = loadedRecord(this, {
    load: async () => ({ count: await countWaitingApprovals() }),
    onLoad: ({ count }) => {
      this.hasTasks = count > 0;
    },
  });
  private readonly banner = new Slider(this, BANNERS);

  override pageInit(): void {
    // Set when the tab first opens, after a login or at the start; absent on returns to the home page.
    const isFresh = this.page.url.includes("cache");
    data.multilayerTag = false;
    setUnread("noticeNotReadNum", 0);
    emptyPopAlertInfo();
    // A phone keeps the app open overnight, and the page shows the date.
    this.listen(document, "visibilitychange", () => this.render());

    void this.loadMenu(isFresh);
    void authIsChange(isFresh).catch(console.info);
    void dropOutdated().catch(console.info);
    // The phone may throw an error, so this comes last.
    const phone = shell();
    if (phone) setValueToLocalStorage("cDeviceId", phone.push.getClientInfo().clientid ?? "");
  }

  /** The avatar or the role may have been changed on another page, and tasks decided. */
  override afterFromPageBack(): void {
    showInInbox(WAITING);
    void this.approvals.load();
    prepareShop();
    this.render();
  }

  /** The user has switched roles, and each role has its own tasks. */
  override refresh(): void {
    this.hasTasks = false;
    void this.loadMenu(true);
    void this.approvals.load();
  }

  /** Shows the cached menu first and replaces it when the fresh one arrives. */
  private async loadMenu(isFresh: boolean): Promise<void> {
    const { roleId } = currentRole();
    const show = (menu: HomeMenu | undefined, isWaiting: boolean) => {
      if (roleId !== currentRole().roleId) return;
      Object.assign(this, { menu, isWaiting });
      this.render();
    };
    const stored = await storedMenu();
    const isEnough = stored !== undefined && !isFresh;
    show(stored, !isEnough);
    if (isEnough) return;
    try {
      show(await fetchMenu(), false);
    } catch (failure) {
      show(stored, false);
      // No toast for a network failure: the page shows it where it matters.
      if (!(failure instanceof ServiceError) || failure.kind === "business") reportFailure(failure);
    }
  }

  private openModule(menu: HomeMenu, tapped: HomeTile): void {
    // Tiles without an id are no module, so they have nothing in common.
    const tile = tapped.moduleId ? findTile(menu, tapped.moduleId) : tapped;
    if (tile?.applyUrl) void openPage(unchecked(tile.applyUrl), tileQuery(tile));
    else console.info("无对应的菜单", tapped.moduleId);
  }

  private async switchRole(): Promise<void> {
    if (await switchRole()) this.refresh();
  }

  view() {
    return html`
      ${this.header()}
      ${content(html`${this.banner.view("home-swiper")}${todaysWork()}${this.tiles()}`, "home")}`;
  }

  private header() {
    const { colour, sign } = unitLook(currentOrganization().organizationName);
    return html`
      <header class="home-head">
        <button type="button" class="J-back" aria-label="我的" @click=${() => openPage("pages/my")}>${portrait()}</button>
        <div class="home-who">
          <div class="home-name"><h1>${person().name}</h1><span class="showMultipUserInfo">${roleLine()}</span></div>
          <button type="button" class="ORGAREROLE" style="color:${colour}" @click=${() => this.switchRole()}>
            <span>${workplace()}</span><img src=${sign} width="12" height="12" alt="" />${icon("icon-dropdown")}
          </button>
        </div>
        <button type="button" class="homenotice-right-text"
          @click=${() => openPage("pages/informationNotice", { from: "home" })}>${icon("bell")}<span>通知</span></button>
      </header>`;
  }

  private tiles() {
    const { menu, isWaiting, hasTasks } = this;
    if (!menu) return isWaiting ? waitingTiles() : withoutMenu(() => this.refresh());
    const marked = hasTasks ? approvalTile(menu) : undefined;
    return tileBlocks(menu, (tile) => this.openModule(menu, tile), marked);
  }
}
