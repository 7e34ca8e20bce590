/** Picks the terminals to enrol in an activity, or the persons to assign to a sign-up. The ticks outlive searches. */
import { html, type TemplateResult } from "lit-html";
import {
  assignPersons,
  confirmEnrolment,
  enrolTerminals,
  type Period,
  personShortName,
  personsNamed,
} from "#areas/patrols/enrolment";
import { enrolmentFilter } from "#areas/patrols/filters";
import { listTerminals, type Terminal } from "#areas/terminals/terminal";
import { terminalRow } from "#areas/terminals/terminalRow";
import { formatChecklist } from "#blocks/filter/chips";
import { dayFromNow } from "#blocks/filter/dates";
import { listFilter } from "#blocks/filter/filter";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { tickAllOrClear } from "#blocks/list/row";
import { contentOf } from "#blocks/list/source";
import { listSearch } from "#blocks/search/listSearch";
import { terminalTypes } from "#core/baseData";
import type { Maybe } from "#core/nullable";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage, refreshPage } from "#screen/stack";
import { bottomBar, content, navbar, type RowOptions } from "#screen/views";

interface Query {
  activityId?: Maybe<string>;
  activityTypeCode?: Maybe<string>;
  /** The sign-up that persons are assigned to. */
  attendrId?: Maybe<string>;
  fromPageUrl?: string;
}

const personRow = (person: Terminal): RowOptions => ({
  media: html`<span class="patrol-person">${personShortName(person)}</span>`,
  title: person.name,
  lines: [person.code],
});

export default class POSSelectedPage extends Page<Query> {
  static override pageName = "POSSelected";

  private readonly isForPersons = this.isFrom("vhspecialactivityperson");
  private readonly period: Period = { startDate: dayFromNow(), endDate: dayFromNow() };

  private readonly filter = listFilter(this, enrolmentFilter, () => this.list.reloadFromTop());
  private readonly search = listSearch(
    this,
    { placeholder: this.isForPersons ? "搜索人员" : "请输入终端名称", clearSearches: false },
    () => this.list.reloadFromTop(),
  );
  /** Lists persons too, whose fields are among a terminal's. */
  private readonly list: PagedList<Terminal> = pagedList<Terminal>(this, {
    load: () => {
      const keyword = this.search.keyword.trim();
      if (this.isForPersons) return personsNamed(keyword);
      return listTerminals({
        size: 1000,
        search_EQ_terminalStoreName: keyword || undefined,
        ...this.filter.getFilterData(),
      });
    },
    row: this.isForPersons ? personRow : terminalRow,
    end: "loaded",
    selecting: true,
    keepsSelection: true,
  });

  override async pageInit(): Promise<void> {
    const types = this.isForPersons ? undefined : await terminalTypes();
    if (types) this.filter.setDataSource("seniorTerminalTypeId", formatChecklist(contentOf(types)));
  }

  override backRule(): BackRule {
    return { button: { action: () => goBack({ url: "pages/home", force: true }) } };
  }

  view(): TemplateResult {
    const { isForPersons, list } = this;
    const add = () => openPage("pages/posterminaladd?isNew=true", { fromPageUrl: this.page.url });
    return html`
      ${navbar({
        title: isForPersons ? "人员报名" : "未报名",
        right: [{ icon: "icon-newly", label: "新增终端", hidden: isForPersons, onClick: add }],
      })}
      ${this.search.bar({
        filter: isForPersons ? undefined : this.filter,
        count: list.countText(isForPersons ? "人" : "家终端"),
      })}
      ${content(list.view())}
      ${bottomBar([{ text: isForPersons ? "分配" : "报名", onClick: () => this.write(() => this.confirmSelected()) }], tickAllOrClear(list.selection, list.rows))}`;
  }

  private isFrom(page: string): boolean {
    return this.query.fromPageUrl?.includes(page) ?? false;
  }

  private async confirmSelected(): Promise<void> {
    const { records } = this.list.selection;
    if (records.length === 0) return void toast("请选择要报名的内容");
    if (this.isForPersons) await assignPersons(records, this.query.attendrId);
    else if (await confirmEnrolment(records.length, this.period))
      await enrolTerminals(records, this.query, this.period);
    else return;
    await this.leave();
    void toast("活动报名成功,可在日程中查看");
  }

  private leave(): Promise<unknown> {
    const { activityId, activityTypeCode: activityCode, attendrId } = this.query;
    if (this.isForPersons)
      return goBack({ url: "pages/vhspecialactivityperson", force: true, query: { activityId, attendrId } });
    if (!this.isFrom("pages/vhactivityDetail") && !this.isFrom("pages/vhactivityposdetail")) return goBack();
    // The activity below the list shows the number of sign-ups.
    refreshPage("pages/vhactivityDetail");
    return goBack({ url: "pages/vhactivityposdetail", force: true, query: { activityId, activityCode } });
  }
}
