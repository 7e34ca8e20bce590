/** The list of channel terminals, that of group-purchase terminals and, from the page of all modules, that of both. */
import { html, type TemplateResult } from "lit-html";
import { terminalModule } from "#areas/terminals/modules";
import { listTerminals, type Terminal } from "#areas/terminals/terminal";
import { terminalFilter } from "#areas/terminals/terminalFilter";
import { terminalRow } from "#areas/terminals/terminalRow";
import { listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import type { ListQuery } from "#core/service";
import { isPatrol } from "#core/user";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export default class POSTerminalPage extends Page<{ selfPid?: string }> {
  static override pageName = "POSTerminal";

  private readonly module = terminalModule(this.query.selfPid);
  private readonly filter = listFilter(
    this,
    terminalFilter((id) => this.module.has(id)),
    () => this.list.reloadFromTop(),
  );

  private readonly list = pagedList(this, {
    load: () => listTerminals(this.conditions),
    row: (terminal) => ({ ...terminalRow(terminal), onClick: () => this.open(terminal) }),
  });

  /** The module's channel condition overrides the filter's. */
  private get conditions(): ListQuery {
    return {
      "search_EQ_terminalBases.isEnable": "1",
      ...this.filter.getFilterData(),
      ...this.module.channels,
    };
  }

  view(): TemplateResult {
    const { selfPid } = this.query;
    const add = {
      icon: "icon-newly",
      label: "新增终端",
      className: "added_button",
      hidden: isPatrol(),
      onClick: () => this.add(),
    };
    return html`
      ${navbar({ title: this.module.title, right: [add] })}
      ${listBar({
        search: {
          text: "搜索终端",
          onClick: () => openPage("pages/clienteleSearch?listType=posTerminalType", { selfPid }),
        },
        filter: this.filter,
        count: this.list.countText("家终端"),
      })}
      ${content(this.list.view())}`;
  }

  private add(): void {
    const { selfPid } = this.query;
    void openPage("pages/posterminaladd?isNew=true", { fromPageUrl: this.page.url, selfPid });
  }

  private open({ id, code }: Terminal): void {
    const { selfPid } = this.query;
    void openPage("pages/posterminaldetail", { posId: id, code, fromPageUrl: this.page.url, selfPid });
  }
}
