/** A list of the activities of one class, with topic search, filter and the way to a new application. */
import { html, type TemplateResult } from "lit-html";
import { type ActivityClass, listEnabledClasses, listTypes } from "#areas/execution/activity";
import { ACTIVITY_TYPE, activityFilter } from "#areas/execution/filters";
import { statusTag } from "#areas/execution/views";
import { type Activity, listActivities } from "#areas/patrols/activity";
import { formatChecklist } from "#blocks/filter/chips";
import { type FilterDefinition, listFilter } from "#blocks/filter/filter";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import { listSearch } from "#blocks/search/listSearch";
import type { Maybe, Nullable } from "#core/nullable";
import { dotted } from "#core/texts";
import { toast } from "#screen/dialogs";
import { period } from "#screen/helpers/dates";
import { askMenu, titleMenu } from "#screen/menus";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content, emptytip, navbar, type Part, type RowOptions } from "#screen/views";

export type ListQuery = Partial<
  Nullable<
    Record<`${"activityType" | "policyType" | "sumType"}${"Id" | "Code" | "Name"}` | "junpPath", string>
  >
> & {
  /** "1": a new application starts with the commitment text. */
  isShow?: unknown;
};

/** The `junpPath` of a list that was opened from the home page, where the user chooses the class. */
export const FROM_HOME = "homes";
const CHOOSE = "请选择活动类型";

export abstract class ActivityListPage extends Page<ListQuery> {
  protected abstract readonly title: string;
  protected abstract readonly isHomeMode: boolean;

  /** In home mode, what the title menu offers. */
  private classes?: ActivityClass[];
  protected chosen?: ActivityClass = classOf(this.query);

  protected readonly filter = listFilter(this, this.filterDefinition(), () => this.list.reloadFromTop());
  private readonly search = listSearch(this, { placeholder: "请输入活动主题", cancelClears: true }, () =>
    this.list.reloadFromTop(),
  );
  private readonly list: PagedList<Activity> = pagedList(this, {
    load: async () => {
      // Part of the load, so that the retry button repeats it.
      if (this.isHomeMode && !this.classes) await this.loadClasses();
      const search_LIKE_merTopic = this.search.keyword ? this.search.pattern : undefined;
      return (
        this.chosen && this.listing(this.chosen, { search_LIKE_merTopic, ...this.filter.getFilterData() })
      );
    },
    row: (activity) => this.row(activity),
  });

  override pageInit(): void {
    if (!this.isHomeMode) void this.loadTypes();
  }

  override backRule(): BackRule {
    return this.isHomeMode ? { action: () => this.goHome() } : {};
  }

  protected goHome(): Promise<boolean> {
    return goBack({ url: "pages/home", force: true });
  }

  /* ---------- What the lists differ in ---------- */

  /** Where the user came from; passed on to the pages that this one opens. */
  protected get junpPath(): Maybe<string> {
    return this.query.junpPath;
  }

  protected filterDefinition(): FilterDefinition {
    return activityFilter;
  }

  protected listing({ code }: ActivityClass, conditions: object): Listing<Activity> {
    return listActivities({ search_EQ_applySeniorType: code, ...conditions });
  }

  /** The classes of the title menu, and the code of the one to start with. */
  protected offeredClasses?(): Promise<[classes: ActivityClass[], code: string]>;

  /** Fills the filter with the types of the chosen class. Without them the rest of the filter still works. */
  protected async loadTypes(): Promise<void> {
    const { chosen } = this;
    const types = chosen && (await listTypes(chosen.code).catch(() => undefined));
    if (types && chosen === this.chosen) this.filter.setDataSource(ACTIVITY_TYPE, formatChecklist(types));
  }

  /* ---------- The class ---------- */

  private async loadClasses(): Promise<void> {
    const [classes, code] = await this.offeredClasses!();
    this.classes = classes;
    this.chosen = classes.findLast((one) => one.code === code);
    void this.loadTypes();
    this.render();
  }

  private choose(index: string | undefined): void {
    if (!index) return;
    this.chosen = this.classes?.[Number(index)];
    // The types of the former class would match nothing in this one.
    const { [ACTIVITY_TYPE]: _, ...others } = this.filter.values;
    this.filter.setDataSource(ACTIVITY_TYPE, []);
    this.filter.set(others);
    void this.loadTypes();
    void this.list.restart();
  }

  /* ---------- The view ---------- */

  view(): TemplateResult {
    const { classes, chosen, list } = this;
    const entries = (classes ?? []).map(({ name }, index) => [String(index), name] as const);
    const menu =
      classes &&
      titleMenu({
        entries,
        chosen: String(classes.indexOf(chosen!)),
        title: chosen?.name ?? "活动类型",
        choose: (index) => this.choose(index),
      });
    const add = { icon: "icon-newly", label: "新增活动申请" };
    const choose = async () => this.choose(await askMenu(entries, CHOOSE));
    const body: Part =
      classes && !chosen
        ? emptytip({ text: CHOOSE, action: { text: "选择", hidden: entries.length === 0, onClick: choose } })
        : list.view();
    return html`
      ${navbar({
        title: this.title,
        center: menu,
        right: [{ ...add, onClick: () => this.write(() => this.openActivityApplyForm()) }],
      })}
      ${this.search.bar({ filter: this.filter, count: list.total ? list.countText("个活动") : "" })}
      ${content(body)}`;
  }

  private row(activity: Activity): RowOptions {
    const { id, merTopic, billCode, applyTypeName, saleMarketName, masterCustomerName } = activity;
    return {
      title: merTopic,
      after: statusTag(activity),
      lines: [
        dotted(billCode, applyTypeName),
        period(activity.beginDate, activity.endDate),
        dotted(saleMarketName, masterCustomerName),
      ],
      onClick: () =>
        openPage("pages/vhactivityDetail", {
          applyId: id,
          junpPath: this.junpPath,
          activityCode: this.chosen?.code,
        }),
    };
  }

  private async openActivityApplyForm(): Promise<void> {
    if (!this.chosen || (this.isHomeMode && !this.classes)) return void toast(CHOOSE);
    const kind = await withPolicyType(this.chosen);
    if (!kind.id) return void toast("该活动类型暂不可申请");
    const { id, code, name, policyTypeId, policyTypeCode, policyTypeName } = kind;
    const query = {
      ...{ activityTypeId: id, activityTypeCode: code, activityTypeName: name },
      ...{ policyTypeId, policyTypeCode, policyTypeName, junpPath: this.junpPath },
    };
    if (this.query.isShow === "1") await openPage("pages/mkma/agreementsInterface", query);
    else await openPage("pages/mkma/activityApplyBasicInfoEdit", query);
  }
}

export function classOf(query: ListQuery): ActivityClass {
  const { activityTypeId: id, activityTypeCode: code, activityTypeName: name } = query;
  const { policyTypeId, policyTypeCode, policyTypeName } = query;
  return { id, code, name, policyTypeId, policyTypeCode, policyTypeName };
}

/** Most tiles pass only the code, but the application form needs the class's id and policy type. */
async function withPolicyType(kind: ActivityClass): Promise<ActivityClass> {
  if (kind.id && kind.policyTypeId) return kind;
  return (
    (await listEnabledClasses()).findLast(({ id, code }) =>
      kind.id ? id === kind.id : code === kind.code,
    ) ?? kind
  );
}
