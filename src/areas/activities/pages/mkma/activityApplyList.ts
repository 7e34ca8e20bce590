/** The applications of one activity type. Opened without a type, or from the home page, the title chooses it. */
import { html, type TemplateResult } from "lit-html";
import { FROM_HOME, hasStatus, isFactoryVisit, type TypeQuery } from "#areas/activities/activity";
import { activityCommonFilter } from "#areas/activities/activityCommonFilter";
import {
  type Application,
  listActivityTypes,
  listApplications,
} from "#areas/activities/application/application";
import { listConditions } from "#areas/activities/application/listConditions";
import { rememberCommitmentRule } from "#areas/activities/application/listReturn";
import { statusTag } from "#areas/activities/hub/views";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { loadedRecord } from "#blocks/loadedRecord";
import { listSearch } from "#blocks/search/listSearch";
import { constant } from "#core/constant";
import { isOn } from "#core/nullable";
import { period } from "#screen/helpers/dates";
import { titleMenu } from "#screen/menus";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import {
  content,
  emptytip,
  listRow,
  navbar,
  type Part,
  type RowOptions,
  rows,
  section,
  tag,
} from "#screen/views";

export default class ActivityApplyListPage extends Page<
  TypeQuery & {
    /** "1": a new application starts with the commitment. */
    isShow?: string | number;
    junpPath?: string;
  }
> {
  static override pageName = "ActivityApplyList";

  private readonly isFromHome = this.query.junpPath === FROM_HOME;
  private readonly choosesType = this.isFromHome || !this.query.activityTypeId;
  private type: TypeQuery | undefined = this.choosesType ? undefined : this.query;

  private readonly types = loadedRecord(this, {
    load: listActivityTypes,
    onLoad: (types) => {
      const usual = types.find(
        (type) => String(type.activityTypeCode) === constant.ACTIVITYTYPE.SECOND_CONFERENCE,
      );
      if (this.isFromHome && usual) this.choose(usual);
    },
  });

  private readonly reload = () => this.list.reloadFromTop();
  private readonly search = listSearch(this, { placeholder: "搜索活动主题" }, this.reload);
  private readonly meetingFilter = listFilter(this, activityCommonFilter.activityApplyType, this.reload);
  private readonly visitFilter = listFilter(this, activityCommonFilter.activitySumType, this.reload);

  private readonly list: PagedList<Application> = pagedList(this, {
    load: () =>
      listApplications({
        "search_EQ_applyType.id": this.type?.activityTypeId,
        ...listConditions(this.filter.values, this.search.keyword),
      }),
    row: (application) => this.row(application),
    end: "loaded",
  });

  override afterFromPageBack(): void {
    rememberCommitmentRule(this.query.isShow);
  }

  private get filter(): Filter {
    return isFactoryVisit(this.type?.activityTypeCode) ? this.visitFilter : this.meetingFilter;
  }

  view(): TemplateResult {
    const { type, list } = this;
    const add = { icon: "icon-newly", label: "新增", hidden: !type, onClick: () => this.add() };
    const count = list.total ? list.countText("场活动") : undefined;
    return html`
      ${navbar({ title: type?.activityTypeName ?? "活动申请", center: this.typeMenu(), right: [add] })}
      ${type && this.search.bar({ filter: this.filter, count })}
      ${content(type ? list.view() : this.types.view((types) => this.typeRows(types)))}`;
  }

  private typeMenu(): Part {
    const types = this.types.value;
    if (!types || !this.type) return undefined;
    return titleMenu({
      entries: types.map((type, index) => [String(index), type.activityTypeName] as const),
      chosen: String(types.indexOf(this.type)),
      choose: (index) => this.choose(types[Number(index)]!),
    });
  }

  private typeRows(types: TypeQuery[]): Part {
    const row = (type: TypeQuery) =>
      listRow({ title: type.activityTypeName, onClick: () => this.choose(type) });
    return types.length ? section("请选择活动类型", rows(types.map(row))) : emptytip();
  }

  private choose(type: TypeQuery): void {
    this.type = type;
    void this.list.restart();
  }

  private row(application: Application): RowOptions {
    const { id: applyId, applyBillStatusName: progress } = application;
    const query = { applyId, junpPath: this.query.junpPath, activityCode: this.type?.activityTypeCode };
    return {
      title: application.merTopic,
      after: statusTag(application),
      lines: [application.masterCustomerName, period(application.beginDate, application.endDate)],
      footer: progress && hasStatus(application, "PASS") ? tag(progress) : undefined,
      onClick: () => openPage("pages/mkma/activityApplyDetail", query),
    };
  }

  private add(): Promise<void> {
    const { isShow, junpPath } = this.query;
    const page = isOn(isShow) ? "agreementsInterface" : "activityApplyBasicInfoEdit";
    return openPage(`pages/mkma/${page}`, { ...this.type, junpPath });
  }

  override backRule(): BackRule {
    return this.isFromHome ? { button: { action: () => goBack({ url: "pages/home", force: true }) } } : {};
  }
}
