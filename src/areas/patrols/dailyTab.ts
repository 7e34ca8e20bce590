/** The terminals for a daily patrol, the nearest first. A tap signs in and opens the patrol form. */
import { html, type TemplateResult } from "lit-html";
import { listForPatrol, openDailyPatrol, type PatrolledTerminal } from "#areas/patrols/dailyPatrol";
import { dailyFilter } from "#areas/patrols/filters";
import { openSignDialog } from "#areas/patrols/signDialog";
import { terminalRow } from "#areas/terminals/terminalRow";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { type ListSearch, listSearch } from "#blocks/search/listSearch";
import { dotted } from "#core/texts";
import { distanceTo } from "#phone/distance";
import type { Point } from "#phone/map/point";
import { getUserLocation } from "#phone/position";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { minutefmt } from "#screen/helpers/dates";
import { askMenu } from "#screen/menus";
import type { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, type RowOptions } from "#screen/views";

const ORDERS = { dis: "由近到远", vstdate: "默认排序" };
const NO_POSITION = "定位失败，请开启定位后重试";

export class DailyTab {
  private order: keyof typeof ORDERS = shell() ? "dis" : "vstdate";
  private here?: Point;
  /** All loads wait for the same fix. */
  private locating?: Promise<void>;
  private readonly filter: Filter;
  private readonly search: ListSearch;
  private readonly list: PagedList<PatrolledTerminal>;

  constructor(private readonly host: Page<{ plannedTime?: number }>) {
    const reload = () => this.list.reloadFromTop();
    this.filter = listFilter(host, dailyFilter, reload);
    this.search = listSearch(host, { placeholder: "请输入终端名称", on: "key" }, reload);
    this.list = pagedList(host, {
      load: () => this.listing(),
      row: (terminal) => this.row(terminal),
      end: "loaded",
    });
  }

  refresh(): void {
    void this.list.reload();
  }

  view(): TemplateResult {
    return html`
      ${this.search.bar({
        count: this.list.countText("家终端"),
        sort: { text: ORDERS[this.order], isDescending: true, onClick: () => this.changeOrder() },
        filter: this.filter,
      })}
      ${content(this.list.view())}`;
  }

  private async listing() {
    if (this.order === "dis") {
      this.locating ??= this.locate();
      await this.locating;
    }
    return listForPatrol({
      search_EQ_longitude: this.here?.longitude,
      search_EQ_latitude: this.here?.latitude,
      search_LIKE_name: this.search.keyword && this.search.pattern,
      orderBy: this.order === "dis" ? 1 : 0,
      ...this.filter.getFilterData(),
    });
  }

  private async locate(): Promise<void> {
    const here = shell() && (await getUserLocation().catch(() => undefined));
    if (here) this.here = here;
    else {
      this.order = "vstdate";
      void toast(NO_POSITION, "error");
    }
  }

  private async changeOrder(): Promise<void> {
    const order = await askMenu(ORDERS, "排序");
    if (!order) return;
    this.order = order;
    // The user may have turned the positioning on meanwhile.
    if (!this.here) this.locating = undefined;
    await this.list.reloadFromTop();
  }

  private row(terminal: PatrolledTerminal): RowOptions {
    const { id, name, address, lastPotrolTime } = terminal;
    const { url } = this.host.page;
    const start = () => openDailyPatrol(terminal, url, this.host.query.plannedTime);
    return {
      ...terminalRow(terminal),
      lines: [
        dotted(this.order === "dis" && distanceTo(terminal), address),
        lastPotrolTime && html`<span class="num">上次巡查 ${minutefmt(lastPotrolTime)}</span>`,
      ],
      button: {
        text: "详情",
        label: "终端详情",
        onClick: () => openPage("pages/posterminaldetail", { posId: id, fromPageUrl: url }),
      },
      onClick: () => openSignDialog({ kind: "daily", name, start }),
    };
  }
}
