/** Plan accuracy by goods for one week, of the goods in the plan or of those outside it. */

import { html, type TemplateResult } from "lit-html";
import { AccuracyQuery, type AccuracyRow, getAccuracy, type Side } from "#areas/plans/accuracy";
import { accuracyFilter } from "#areas/plans/filters";
import { baseName, REGION, SALESMAN, userLevel } from "#areas/plans/level";
import { accuracyFigures, narrowedNote, specOf } from "#areas/plans/planViews";
import { type FilterValues, joined } from "#blocks/filter/field";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { unpaged } from "#blocks/list/source";
import { pick } from "#blocks/optionPicker/pick";
import { format } from "#core/dates";
import type { Maybe } from "#core/nullable";
import { dotted } from "#core/texts";
import { department } from "#core/user";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar, type TabOption, tabStrip } from "#screen/views";

/** What a reply's first row changes: "full" pins week and base and sets the header, "header" only sets that. */
const REACHES = ["rows", "header", "full"] as const;
type Reach = (typeof REACHES)[number];

const SIDES: TabOption<Side>[] = [
  { key: "in", text: "计划内", reloads: true },
  { key: "out", text: "计划外", reloads: true },
];

const slashed = (date: Maybe<string>): string => (date ? format(date, "yyyy/MM/dd") : "");

export default class DeliveryPlanTrackPage extends Page {
  static override pageName = "DeliveryPlanTrak";

  private readonly level = userLevel();
  private readonly accuracy = new AccuracyQuery(this.level);
  /** For the next reply. A query that overtakes another one also does what that reply was to change. */
  private reach: Reach = "rows";
  private header?: AccuracyRow;
  /** Goods codes from the search page; they narrow one query only. */
  private searched: string[] = [];

  private readonly filter: Filter = listFilter(
    this,
    accuracyFilter(this.level === REGION, () => this.accuracy.params),
    () => this.search("full"),
  );

  private readonly list: PagedList<AccuracyRow> = pagedList(this, {
    load: () => {
      const { level, params } = this.accuracy;
      return unpaged(async () => (level ? getAccuracy(level.accuracy, params) : []));
    },
    start: "asked",
    key: (row) => row,
    row: (row) => ({
      title: row.cmaterialFullName ?? row.cmaterialCode,
      lines: [dotted(baseName(row.baseCode), specOf(row))],
      footer: accuracyFigures(row),
      arrow: Boolean(this.accuracy.level?.accuracyDrill),
      onClick: () => this.drill(row),
    }),
    onLoad: ([first]) => this.take(first),
    pull: () => this.prepare("header"),
  });

  override pageInit(): void {
    this.search("full");
  }

  /** `planFilter` hands over its choices. */
  override refresh(values?: FilterValues): void {
    if (values) this.filter.set(values);
    this.search("header");
  }

  private prepare(reach: Reach, searched: string[] = []): void {
    const { values } = this.filter;
    if (REACHES.indexOf(reach) > REACHES.indexOf(this.reach)) this.reach = reach;
    this.searched = joined(values["cmaterialCode"]) ? [] : searched;
    this.accuracy.read(values, this.searched.join());
  }

  private search(reach: Reach, searched?: string[]): void {
    this.prepare(reach, searched);
    void this.list.restart();
  }

  private take(first?: AccuracyRow): void {
    const { reach } = this;
    this.reach = "rows";
    if (!first) return;
    if (reach !== "rows") this.header = first;
    if (reach === "full") this.accuracy.pin(first, department().id);
  }

  /** Nothing while the rows of another week are on their way, or if there are none. */
  private get shownHeader(): AccuracyRow | undefined {
    const { planPeriodId, planWeekCode } = this.accuracy.params;
    const isOf = (asked: unknown, shown: unknown) => !asked || !shown || String(asked) === String(shown);
    const { header } = this;
    return header && isOf(planPeriodId, header.planPeriodId) && isOf(planWeekCode, header.planWeekCode)
      ? header
      : undefined;
  }

  view(): TemplateResult {
    const { shownHeader: header, searched } = this;
    const side = this.accuracy.params.inOrOut === "out" ? "out" : "in";
    return html`
      ${navbar({ title: "计划准确率" })}
      ${listBar({ search: { text: "搜索商品", onClick: () => this.searchGoods() }, filter: this.filter })}
      ${
        header &&
        html`<div class="plan-week">
          <b>${dotted(header.planPeriodName, header.planWeekName || "第几周")}</b>
          <span class="num">${[header.weekBeginDate, header.weekEndDate].map(slashed).filter(Boolean).join("-")}</span>
        </div>`
      }
      ${tabStrip(SIDES, side, (chosen) => this.showSide(chosen))}
      ${searched.length > 0 ? narrowedNote(`只显示所选的 ${searched.length} 个商品`, () => this.search("rows")) : ""}
      ${content(this.list.view())}`;
  }

  private showSide(side: Side): void {
    this.accuracy.params = { ...this.accuracy.params, inOrOut: side };
    this.search(side === "in" ? "header" : "rows");
  }

  private async searchGoods(): Promise<void> {
    const answer = await pick("pages/deliveryPlanSearch", { listType: "DeliveryPlanTrak" });
    this.search("rows", answer?.goodsCodes);
  }

  private drill({ cmaterialCode, baseCode }: AccuracyRow): unknown {
    const { level, params } = this.accuracy;
    const url = level?.accuracyDrill;
    if (url)
      return openPage("pages/deliveryplanbranch", {
        url,
        paramsData: { ...params, cmaterialCode, baseCode },
      });
    return toast(this.level === SALESMAN ? "业务员无法进行穿透" : "业务员数据无法进行穿透!", "tips");
  }
}
