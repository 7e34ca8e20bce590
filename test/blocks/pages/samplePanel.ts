/** The filter panel by itself, in each of its faces. */

import { html } from "lit-html";
import { activityCommonFilter } from "#areas/activities/activityCommonFilter";
import { baseFilter } from "#blocks/filter/baseFilter";
import { chips } from "#blocks/filter/chips";
import { choice } from "#blocks/filter/choice";
import { range } from "#blocks/filter/dates";
import { text, toggle } from "#blocks/filter/entries";
import type { PanelValues } from "#blocks/filter/field";
import { Filter } from "#blocks/filter/filter";
import { openPanel } from "#blocks/filter/openPanel";
import { Panel } from "#blocks/filter/panel";
import { picked } from "#blocks/filter/picked";
import { type Maybe, namedRows } from "#core/nullable";
import { get, type Paged } from "#core/service";
import { unchecked } from "#screen/links";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { button, content, navbar } from "#screen/views";

export default class SamplePanelPage extends Page {
  static override pageName = "samplePanel";
  heard: unknown[] = [];
  values: PanelValues = {};

  filter: Filter = new Filter(
    [
      { type: "checklist", label: "终端类型", key: "types", multi: true, dataSource: [] },
      {
        type: "checklist",
        label: "启用状态",
        key: "isEnable",
        dataSource: [
          { name: "停用", value: "2" },
          { name: "启用", value: "1" },
        ],
      },
      {
        type: "refer",
        label: "负责人",
        key: "persons",
        referType: "TERperson",
        multi: true,
        searchable: true,
      },
      { type: "refer", label: "经销商", key: "dealer", referType: "customer_search", searchable: true },
      { type: "daterange", label: "拜访日期", startKey: "from", endKey: "to" },
      { type: "date", label: "截止日期", key: "until" },
      { type: "manualInput", label: "单据编号", key: "code", placeholder: "请输入编号", isLikeSearch: true },
    ],
    () => this.heard.push(this.filter.getFilterData()),
  );

  /** As a page keeps it that reads its filter at every request. */
  rows = new Panel(
    [
      chips({
        key: "brandIds",
        label: "品牌",
        chips: async () =>
          namedRows(
            (await get<Paged<{ id: string; name: string }>>("HTTP_CUSTOMERS_REFER_BRAND"))?.content,
          ).map(({ id, name }) => ({ name, value: id })),
      }),
      picked({
        key: "customerIds",
        label: "客户",
        pick: (selectedDatas, afterConfirmSelection) =>
          openPage(unchecked("pages/referCustomer"), { selectedDatas, afterConfirmSelection }),
      }),
      range({
        key: "months",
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
    { confirm: () => this.rows.close() },
  );

  /** A chooser with a search of its own. */
  searched = [
    choice({
      key: "customer",
      label: "客户",
      title: "选择客户",
      search: "请输入客户名称",
      value: ({ code }: { id: string; name: string; code?: Maybe<string> }) => code ?? "",
      load: async (keyword) =>
        namedRows(
          (
            await get<Paged<{ id: string; name: string; code: string }>>("HTTP_CUSTOMERS_GETLIST", {
              search_LIKE_name: `%${keyword}%`,
            })
          )?.content,
        ),
    }),
    text({ key: "model", label: "型号" }),
  ];

  override pageInit() {
    Object.assign(window, { sample: this });
  }

  async open(mode: keyof typeof activityCommonFilter) {
    this.values = (await openPanel(activityCommonFilter[mode], this.values)) ?? this.values;
    this.heard.push(this.values);
  }

  override afterFromPageBack() {
    if (Object.keys(this.handedBack).length) this.heard.push(this.handedBack);
  }

  async openSearched() {
    this.heard.push(await openPanel(this.searched));
  }
  async openBase() {
    this.heard.push(
      await baseFilter(
        [
          {
            type: "checklist",
            key: "persons",
            label: "我的部门",
            dataSource: [
              { name: "张伟", value: "1" },
              { name: "李娜", value: "2" },
            ],
          },
          { type: "dailyList", key: "days", label: "日期" },
        ],
        { persons: "2,9" },
      ),
    );
  }

  view() {
    return html`${navbar({ title: "筛选" })}${content([
      button({ text: "筛选", onClick: () => this.filter.show() }),
      button({ text: "活动", onClick: () => void this.open("activitySumType") }),
      button({ text: "客户分析", onClick: () => void this.open("analysisMtlientType") }),
      button({ text: "目标", onClick: () => this.rows.open() }),
      button({ text: "搜索", onClick: () => void this.openSearched() }),
      button({ text: "基础", onClick: () => void this.openBase() }),
    ])}`;
  }
}
