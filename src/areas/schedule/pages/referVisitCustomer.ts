/** The first step of a visit plan: a terminal near the phone, by its name, its grade or its dealer. */

import { html, type TemplateResult } from "lit-html";
import { listNearby } from "#areas/schedule/nearby";
import { nearbyFilter } from "#areas/schedule/nearbyFilter";
import type { Terminal } from "#areas/terminals/terminal";
import { terminalRow } from "#areas/terminals/terminalRow";
import { listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import { listSearch } from "#blocks/search/listSearch";
import { dotted } from "#core/texts";
import { currentOrganization, isPatrol } from "#core/user";
import { distanceTo } from "#phone/distance";
import { getUserLocation, globalPosition } from "#phone/position";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { datetimefmt } from "#screen/helpers/dates";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, emptytip, navbar, type RowOptions } from "#screen/views";

interface Opening {
  /** A moment within the day to plan for. */
  plannedTime?: number;
  homePageUrl?: string;
}

const ONLY_IN_APP = "请在APP端进行该操作";

export default class ReferVisitCustomerPage extends Page<Opening> {
  static override pageName = "ReferVisitCustomer";

  private readonly search = listSearch(this, { placeholder: "请输入终端名称", clearSearches: false }, () =>
    this.list.reloadFromTop(),
  );
  private readonly filter = listFilter(this, nearbyFilter, () =>
    shell() ? this.list.reloadFromTop() : toast(ONLY_IN_APP, "error"),
  );

  private readonly list = pagedList(this, {
    load: () => this.around(),
    row: (terminal) => this.row(terminal),
    before: () => this.withoutPosition(),
    empty: { text: "暂无数据，请使用关键字搜索" },
  });

  /** The list stays as it is while the phone doesn't know where it is. */
  private async around(): Promise<Listing<Terminal> | undefined> {
    const here = shell() && (await getUserLocation().catch(() => undefined));
    if (!here) return undefined;
    globalPosition.update(here);
    return listNearby(here, this.search.keyword.trim(), this.filter.getFilterData());
  }

  private showNearest(): void {
    this.search.reset();
    void this.list.reloadFromTop();
  }

  /* ---------- The view ---------- */

  view(): TemplateResult {
    const add = {
      icon: "icon-newly",
      label: "新增终端",
      hidden: isPatrol(),
      onClick: () => this.addTerminal(),
    };
    return html`
      ${navbar({ title: "选择终端", right: [add] })}
      ${this.search.view()}
      ${listBar({
        count: this.list.countText("家终端", "附近"),
        sort: { text: "由近到远", isDescending: true, onClick: () => this.showNearest() },
        filter: this.filter,
      })}
      ${content(this.list.view())}`;
  }

  private row(terminal: Terminal): RowOptions {
    const { address, lastVisitTime } = terminal;
    const open = () =>
      openPage("pages/posterminaldetail", { posId: terminal.id, fromPageUrl: this.page.url });
    const visited = lastVisitTime ? `上次 ${datetimefmt(lastVisitTime)}` : "还没有拜访过";
    return {
      ...terminalRow(terminal),
      lines: [dotted(distanceTo(terminal), address), html`<span class="num">${visited}</span>`],
      button: { text: "详情", label: "终端详情", onClick: open },
      onClick: () => this.plan(terminal),
    };
  }

  private withoutPosition(): TemplateResult {
    if (!shell()) return emptytip({ text: ONLY_IN_APP });
    const action = { text: "重新定位", onClick: () => void this.list.reload() };
    return emptytip({ text: "没有取到当前位置，请开启定位后重试", action });
  }

  /* ---------- Where the taps lead ---------- */

  private plan({ id, code, name, address, terminalGradeId }: Terminal): void {
    const { plannedTime, homePageUrl } = this.query;
    void openPage("pages/scheduleVisitAdd", {
      plannedTime,
      terminalId: id,
      terminalCode: code,
      terminalName: name,
      address,
      terminalGradeId,
      organizationId: currentOrganization().organizationId,
      homePageUrl,
    });
  }

  private addTerminal(): void {
    const { url } = this.page;
    const { plannedTime } = this.query;
    const query = { referFromPageUrl: url, fromPageUrl: url, plannedTime, selfPid: "201" };
    void openPage("pages/posterminaladd?isNew=true", query);
  }
}
