/** Picks terminals for a route. The ticks outlive searches, filters and further pages. */
import { html, type TemplateResult } from "lit-html";
import { listTerminals, type Terminal } from "#areas/terminals/terminal";
import { ENABLED_STATES } from "#areas/terminals/terminalFilter";
import { terminalRow } from "#areas/terminals/terminalRow";
import { chips, fixedChips, formatChecklist } from "#blocks/filter/chips";
import { type FilterDefinition, listFilter } from "#blocks/filter/filter";
import { pagedList } from "#blocks/list/pagedList";
import { tickCount } from "#blocks/list/row";
import { contentOf } from "#blocks/list/source";
import { PickerPage } from "#blocks/optionPicker/pick";
import { listSearch } from "#blocks/search/listSearch";
import { terminalTypes } from "#core/baseData";
import type { ListQuery } from "#core/service";
import { bottomBar, content, navbar } from "#screen/views";

interface Answer {
  /** In the order in which they were ticked. */
  selectedDatas: Terminal[];
}

const TYPE = "seniorTerminalTypeId";

const terminalFilter: FilterDefinition = {
  items: [
    // These three are shown until the company's types have loaded.
    chips({ key: TYPE, label: "终端类型", chips: fixedChips({ 烟酒: "01", 餐饮: "02", 商超: "03" }) }),
    chips({ key: "isEnable", label: "启用状态", chips: ENABLED_STATES, choose: "one" }),
  ],
  reopens: "blank",
};

export default class LineMaintainReferPage extends PickerPage<object, Answer> {
  private readonly filter = listFilter(this, terminalFilter, () => this.list.reloadFromTop());
  private readonly search = listSearch(
    this,
    { placeholder: "请输入终端名称", on: "key", clearSearches: false },
    () => this.list.reloadFromTop(),
  );
  private readonly list = pagedList(this, {
    load: () => listTerminals(this.conditions),
    row: terminalRow,
    end: "loaded",
    selecting: true,
    keepsSelection: true,
  });

  private get conditions(): ListQuery {
    const chosen = this.filter.getFilterData();
    return {
      "search_EQ_terminalBases.isEnable": "1",
      ...chosen,
      search_LIKE_name: this.search.pattern,
      search_EQ_isEnable: String(chosen["isEnable"] ?? ""),
      "search_IN_terminalBases.seniorTerminalType.id": String(chosen[TYPE] ?? ""),
    };
  }

  override async pageInit(): Promise<void> {
    const types = await terminalTypes();
    if (types) this.filter.setDataSource(TYPE, formatChecklist(contentOf(types)));
  }

  view(): TemplateResult {
    const { selection } = this.list;
    const confirm = () => this.handBack({ selectedDatas: selection.records });
    return html`
      ${navbar({ title: "选择终端" })}
      ${this.search.bar({ filter: this.filter, count: this.list.countText("家终端") })}
      ${content(this.list.view())}
      ${bottomBar([{ text: "确定", onClick: confirm }], tickCount(selection))}`;
  }
}
