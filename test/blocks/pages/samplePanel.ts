/** Filters with every kind of item. */
import { html } from "lit-html";
import { activityCommonFilter } from "#areas/activities/activityCommonFilter";
import type { StaffCustomer } from "#areas/pickers/staffCustomer";
import { chips, fixedChips, formatChecklist } from "#blocks/filter/chips";
import { choice } from "#blocks/filter/choice";
import { date, range } from "#blocks/filter/dates";
import { text, toggle } from "#blocks/filter/entries";
import { type Filter, type FilterDefinition, listFilter } from "#blocks/filter/filter";
import { picked } from "#blocks/filter/picked";
import { refer } from "#blocks/filter/refer";
import { getRows } from "#blocks/list/source";
import { pick } from "#blocks/optionPicker/pick";
import { namedRows } from "#core/nullable";
import { Page } from "#screen/page";
import { button, content, navbar } from "#screen/views";

export default class SamplePanelPage extends Page {
  heard: unknown[] = [];

  filter = this.recorded({
    items: [
      chips({ label: "终端类型", key: "types", chips: [] }),
      chips({
        label: "启用状态",
        key: "isEnable",
        chips: fixedChips({ 停用: "2", 启用: "1" }),
        choose: "one",
      }),
      refer({ label: "负责人", key: "persons", referType: "TERperson", multi: true, searchable: true }),
      refer({ label: "经销商", key: "dealer", referType: "customer_search", searchable: true }),
      range({ label: "拜访日期", startKey: "from", endKey: "to" }),
      date({ label: "截止日期", key: "until" }),
      text({ label: "单据编号", key: "code", placeholder: "请输入编号", isLikeSearch: true }),
    ],
    reopens: "blank",
  });
  activity = this.recorded(activityCommonFilter.activitySumType);
  analysis = this.recorded(activityCommonFilter.analysisMtlientType);
  people = this.recorded({
    items: [chips({ key: "persons", label: "我的部门", chips: fixedChips({ 张伟: "1", 李娜: "2" }) })],
  });
  brand = this.recorded({
    items: [
      choice({
        key: "brand",
        label: "品牌",
        load: async () =>
          namedRows(await getRows<{ id: string; name: string }>("HTTP_CUSTOMERS_REFER_BRAND")),
      }),
    ],
  });

  rows = this.recorded({
    reopens: "as left",
    arrays: true,
    items: [
      chips({
        key: "brandIds",
        label: "品牌",
        chips: async () => formatChecklist(await getRows("HTTP_CUSTOMERS_REFER_BRAND")),
      }),
      picked({
        key: "customerIds",
        label: "客户",
        pick: (selectedDatas: StaffCustomer[]) => pick("pages/referCustomer", { selectedDatas }),
      }),
      range({
        startKey: "startDate",
        endKey: "endDate",
        label: "日期",
        starts: [-29, 0],
        stays: true,
        periods: [
          { name: "近一周", days: 6 },
          { name: "近一月", days: 29 },
          { name: "近三月", days: 87 },
        ],
      }),
      toggle({ key: "mine", label: "只看我的", on: "1", off: "0" }),
    ],
  });

  private recorded(definition: FilterDefinition): Filter {
    const filter: Filter = listFilter(this, definition, () => this.heard.push(filter.getFilterData()));
    return filter;
  }

  override pageInit() {
    Object.assign(window, { sample: this });
  }

  private async pickTerminals() {
    const answer = await pick("pages/lineMaintainRefer", {});
    this.heard.push(answer?.selectedDatas.map(({ name }) => name) ?? "no choice");
  }

  view() {
    return html`${navbar({ title: "筛选" })}${content([
      button({ text: "筛选", onClick: () => this.filter.show() }),
      button({ text: "活动", onClick: () => this.activity.show() }),
      button({ text: "客户分析", onClick: () => this.analysis.show() }),
      button({ text: "目标", onClick: () => this.rows.show() }),
      button({ text: "路线终端", onClick: () => void this.pickTerminals() }),
      button({ text: "基础", onClick: () => this.people.show() }),
      button({ text: "单选", onClick: () => this.brand.show() }),
    ])}`;
  }
}
