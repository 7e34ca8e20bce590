/**
 * Customer counts and types, market area by market area. Two of the lists behind the counts return by loading this
 * page anew, so it remembers its period and its level until logout.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { customerTypePie } from "#areas/analysis/charts";
import {
  blockTitle,
  COUNT_NAMES,
  type CustomerAnalysisBlock,
  listCustomerStatsBelow,
  listOwnCustomerStats,
} from "#areas/analysis/customerStat";
import { DrillPath, isEmptyList } from "#areas/analysis/drillPath";
import { asSent, type Indicator } from "#areas/analysis/replies";
import { card, cardLink, figures, orEmpty, subheading } from "#areas/analysis/views";
import { chart } from "#blocks/chart/chart";
import { periodTabs } from "#blocks/chart/periodTabs";
import { sliceColours, swatch } from "#blocks/chart/slices";
import { DatedPage } from "#blocks/datedPage";
import { rowsOf } from "#blocks/list/source";
import { cache } from "#core/cache";
import { constant } from "#core/constant";
import { isNumeric, sum, toFixed } from "#core/numbers";
import type { PageUrl } from "#screen/links";
import type { BackRule } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { navbar, type Part } from "#screen/views";

/**
 * The keys are sent to the service as the date type and stored in the cache, so renaming one
 * affects both.
 */
const PERIODS = { currMonth: "本月", lastMonth: "上月", year: "本年" };
type DateType = keyof typeof PERIODS;
const { KEY_CACHE_ANALYSIS_DATETYPE_CUSTOMER: PERIOD_KEY, KEY_CACHE_ANALYSIS_MARKETID_CUSTOMER: PATH_KEY } =
  constant;

type Count = keyof typeof COUNT_NAMES;
type List = [page: PageUrl, query?: object];
const CUSTOMERS: List = ["pages/clientele", { type: "11" }];
const PROSPECTS: List = ["pages/clienteleProspective", { protype: "33", type: "11" }];
/** The list behind each count, which gets the count's name as `numType`. */
const LISTS: Partial<Record<Count, List>> = {
  totalNum: CUSTOMERS,
  addNum: CUSTOMERS,
  potentialNum: PROSPECTS,
  addPotentialNum: PROSPECTS,
  saleNum: ["pages/clienteleDelivery"],
  returnNum: ["pages/clienteleReimbursement"],
  lostNum: ["pages/clienteleLoss"],
};

/**
 * Nodes are written to the cache as JSON and read back, so they hold plain strings only: the id
 * for loading and the name for display.
 */
interface Node {
  id: string;
  name: string;
}

/** The service may send shares or numbers of customers. */
function typeShares(types: Indicator[]): Part {
  // Colours are matched to the types by position, so the list must keep its order between here and
  // the swatches.
  const colours = sliceColours(types);
  const total = sum(types.map(({ value }) => value));
  // Each value is divided by the total: 30 of 120 becomes 25, and 1 of 3 becomes 33.33. Shares
  // that already add up to 100 come out unchanged, which is why both kinds of reply can take this
  // path. With a total of zero, or a value that is not numeric, the value is passed on as it came.
  const share = (value: Indicator["value"]) =>
    total && isNumeric(value) ? Number(toFixed((Number(value) / total) * 100, 2)) : value;
  return html`<ul class="analysis-breakdown analysis-shares">${types.map(
    ({ name, value }, index) =>
      html`<li class="analysis-line"><span>${swatch(colours[index])}${name}</span><b>${asSent(share(value), "%")}</b></li>`,
  )}</ul>`;
}

export default class AnalysisCustomer extends DatedPage {
  /**
   * A period left in the cache wins over the current month, so the page reopens as it was.
   */
  private dateType = cache.get<DateType>(PERIOD_KEY) ?? "currMonth";
  private showsHint = true;

  /**
   * The type is written out because the initialiser refers to this.drill itself. The stored path
   * is read once, here, and a missing entry means starting at the top.
   */
  private readonly drill: DrillPath<Node, CustomerAnalysisBlock[]> = new DrillPath(this, {
    load: (node) =>
      node ? listCustomerStatsBelow(this.dateType, node.id) : listOwnCustomerStats(this.dateType),
    nameOf: ({ name }) => name,
    start: JSON.parse(cache.get<string>(PATH_KEY) ?? "[]") as Node[],
    isDeadEnd: isEmptyList,
    // Reaching a dead end turns the hint off for as long as this page object lives.
    onDeadEnd: () => {
      this.showsHint = false;
    },
    // Each level shown overwrites the stored path, so a page loaded anew starts from the level
    // last seen.
    onShow: () => cache.set(PATH_KEY, JSON.stringify(this.drill.viewPath)),
  });

  /**
   * At the top, the back button forgets the period before leaving, so the next visit starts with
   * the current month. Below the top no button action is set and the period is kept.
   */
  override backRule(): BackRule {
    const leave = () => {
      cache.del(PERIOD_KEY);
      return goBack();
    };
    return this.drill.node ? {} : { button: { action: leave } };
  }

  /**
   * The period must be set before the reload, because load reads it from the field. It is cached
   * as well, for when the page is loaded anew.
   */
  private choose(dateType: DateType): void {
    this.dateType = dateType;
    cache.set(PERIOD_KEY, dateType);
    this.drill.reload();
  }

  /**
   * The list's own query is spread last, so its keys would win over the common ones of the same
   * name.
   */
  private openList([url, query]: List, currentMarketAreaId: string, numType: Count): void {
    void openPage(url, {
      fromPage: "analysis",
      currentMarketAreaId,
      dateType: this.dateType,
      numType,
      ...query,
    });
  }

  private block(block: CustomerAnalysisBlock): Part {
    // A block without a market area id stands for an organisation: its id becomes an empty string
    // and its name is the organisation's. The same id is later sent to the list pages and used as
    // the node's id.
    const id = String(block.marketAreaId ?? "");
    const name = (id ? block.marketAreaName : block.organizationName) ?? "";
    // Both maps are merged so that one cell function can look up any count; on a shared key the
    // second map wins. A missing map adds nothing.
    const values = { ...block.baseMap, ...block.addCustMap };
    const cell = (count: Count) => {
      // A count without an entry in LISTS, such as addRate, gets no click handler.
      const list = LISTS[count];
      return {
        name: COUNT_NAMES[count],
        value: values[count],
        onClick: list && (() => this.openList(list, id, count)),
      };
    };
    const typeList = block.custTypeMap?.typeList;
    // Without a type list this stays undefined: the pie is still called, but the shares beneath it
    // are left out.
    const types = typeList && rowsOf(typeList).map(({ name, num }) => ({ name, value: num }));
    return card(
      blockTitle(block),
      [
        figures((["totalNum", "potentialNum", "saleNum", "returnNum", "lostNum"] as const).map(cell)),
        subheading("新增客户分析"),
        figures((["addNum", "addPotentialNum", "addRate"] as const).map(cell)),
        subheading("客户类型占比"),
        chart(customerTypePie(types), { height: 300, className: "analysis-type-pie" }),
        types && typeShares(types),
      ],
      cardLink("下级", () => this.drill.enter({ id, name })),
    );
  }

  view(): TemplateResult {
    // The hint speaks of tapping links and numbers, so it is withheld when there are no blocks to
    // tap.
    const hint = (blocks: unknown[]) =>
      this.showsHint && blocks.length > 0
        ? html`<p class="analysis-hint" id="uiLocal">点击“下级”逐级查看，点击数字查看客户名单</p>`
        : nothing;
    return html`
      ${navbar({ title: "客户分析" })}
      ${periodTabs(PERIODS, this.dateType, (dateType) => this.choose(dateType))}
      ${this.drill.view((blocks) => [hint(blocks), orEmpty(blocks, (block) => this.block(block))])}`;
  }
}
