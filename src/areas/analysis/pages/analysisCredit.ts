/** Credit by limit type, market area by market area. */
import { html, type TemplateResult } from "lit-html";
import {
  type CreditAnalysisItem,
  type LimitType,
  limitOf,
  listCreditBelow,
  listOwnCredit,
} from "#areas/analysis/credit";
import { DrillPath, isEmptyList } from "#areas/analysis/drillPath";
import { card, cardLink, figures, orEmpty, subheading } from "#areas/analysis/views";
import { rowsOf } from "#blocks/list/source";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { navbar, type Part, titleOf } from "#screen/views";

export default class AnalysisCredit extends Page {
  /** The lists whose market areas are known to be of the last level. */
  private readonly lastLevels = new WeakSet<CreditAnalysisItem[]>();

  /**
   * One path serves every level: the same item type is both the node entered and the row listed,
   * so a tapped row can be passed to load unchanged.
   */
  private readonly drill = new DrillPath<CreditAnalysisItem, CreditAnalysisItem[]>(this, {
    // At the top there is no item yet, so the user's own credit is loaded.
    load: (item) => (item ? listCreditBelow(item) : listOwnCredit()),
    nameOf: ({ marketName }) => marketName,
    isDeadEnd: isEmptyList,
    // Not awaited, so the level does not depend on this second request.
    onShow: (items) => void this.checkLowerLevel(items),
  });

  /** The first market area answers for all. If the check fails, the marks simply stay. */
  private async checkLowerLevel(items: CreditAnalysisItem[]): Promise<void> {
    // An empty list sends no request, and a failed one becomes undefined, so no rejection escapes
    // the unawaited call.
    const below = items[0] && (await listCreditBelow(items[0]).catch(() => undefined));
    if (!isEmptyList(below)) return;
    // The key is the array object itself: a list loaded afresh starts unmarked and is checked
    // again.
    this.lastLevels.add(items);
    this.render();
  }

  private limitType({ market }: CreditAnalysisItem, limit: LimitType): Part {
    // The debt page compares this type with "1" to choose between debtors and credit holders.
    const open = (type: string) => () =>
      void openPage("pages/analysisCreditDebt", { marketId: market, limittype: limit.limittypeid, type });
    return [
      subheading(limit.limitTypeName, [cardLink("欠款客户", open("1")), cardLink("授信客户", open("0"))]),
      figures([
        { name: "已用", value: limit.num1 },
        { name: "可用", value: limit.num2 },
        { name: "总额度", value: limitOf(limit) },
      ]),
    ];
  }

  private level(items: CreditAnalysisItem[]): Part {
    // The name stays a button even when the link below is dropped; an empty list that it loads is
    // then judged by isDeadEnd.
    return orEmpty(items, (item) => {
      const enter = () => this.drill.enter(item);
      return card(
        html`<button type="button" class="analysis-toggle" @click=${enter}>${titleOf(item.marketName)}</button>`,
        orEmpty(rowsOf(item.limitTypes), (limit) => this.limitType(item, limit)),
        this.lastLevels.has(items) ? undefined : cardLink("下级", enter),
      );
    });
  }

  view(): TemplateResult {
    return html`${navbar({ title: "信用分析" })}${this.drill.view((items) => this.level(items))}`;
  }
}
