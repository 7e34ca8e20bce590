/** Payback against its targets by product line, from the user's scope down to the customers. */
import { html, nothing, type TemplateResult } from "lit-html";
import { DrillPath } from "#areas/analysis/drillPath";
import {
  getPaybackView,
  type PaybackAnalysisRow,
  type PaybackLine,
  type PaybackView,
  rowName,
  viewBelow,
} from "#areas/analysis/payback";
import { asSent, inPercent } from "#areas/analysis/replies";
import { card, cardLink, orEmpty, progress, TARGET_PERIODS } from "#areas/analysis/views";
import { periodTabs } from "#blocks/chart/periodTabs";
import { DatedPage } from "#blocks/datedPage";
import { rowsOf } from "#blocks/list/source";
import { currentRole } from "#core/user";
import { toast } from "#screen/dialogs";
import { barchartColClass } from "#screen/helpers";
import { navbar, type Part, tabStrip } from "#screen/views";

/**
 * These keys are the values kept in showTablinkFlag; level compares the flag with "personstat" to
 * pick its list.
 */
const DIMENSIONS = [
  { key: "marketstat", text: "市场" },
  { key: "personstat", text: "业务员" },
];

/**
 * The chosen dimension lives in the node, not in the page, so each level entered has its own
 * choice.
 */
interface Node {
  row: PaybackAnalysisRow;
  /** The dimension on screen, where the level has two. */
  showTablinkFlag: string;
}

export default class AnalysisPayback extends DatedPage {
  /**
   * The period only selects fields of rows already loaded, so changing it needs a render and no
   * request.
   */
  private period: keyof typeof TARGET_PERIODS = "month";
  private readonly roleCode = currentRole().roleCode;

  private readonly drill = new DrillPath<Node, PaybackView>(this, {
    // The top has no node, so no row is passed and the user's own payback is fetched.
    load: (node) => getPaybackView(node?.row, this.roleCode),
    nameOf: ({ row }) => rowName(row),
  });

  private enter(row: PaybackAnalysisRow): void {
    // A row with no view below it raises a toast instead of a request. Otherwise the new level
    // starts on the markets, even if salesmen were shown on the level above.
    if (viewBelow(row)) this.drill.enter({ row, showTablinkFlag: "marketstat" });
    else void toast("当前已经是末级视图", "tips");
  }

  private line(line: PaybackLine): Part {
    // The period becomes the prefix of the field names: "month" reads monthCompletion,
    // monthPayback and monthRangeValue, while "current" has no fields of its own name and reads
    // the "day" ones.
    const period = this.period === "current" ? "day" : this.period;
    const percent = inPercent(line[`${period}Completion`]);
    return html`<div class="analysis-target">
      <div class="analysis-line"><span>${line.prodLineName}</span><b class=${barchartColClass(0)}>${asSent(percent, "%")}</b></div>
      ${progress(percent)}
      <small>
        回款 <span class=${barchartColClass(1)}>${asSent(line[`${period}Payback`], " 万元")}</span> · 目标
        <span class=${barchartColClass(2)}>${asSent(line[`${period}RangeValue`], " 万元")}</span>
      </small>
    </div>`;
  }

  private level({ rows, staff, canToChild }: PaybackView): Part {
    // Where a level has a single dimension, staff is undefined and rows are shown whatever the
    // flag says.
    const list = staff && this.drill.node?.showTablinkFlag === "personstat" ? staff : rows;
    return orEmpty(list, (row) =>
      card(
        rowName(row),
        orEmpty(rowsOf(row.listGroup), (line) => this.line(line)),
        canToChild ? cardLink("下级", () => this.enter(row)) : undefined,
      ),
    );
  }

  private dimensionTabs(): Part {
    const { node } = this.drill;
    // The condition matches the one by which getPaybackView fetches two lists, so the tabs appear
    // just where there is a second list to switch to.
    if (!node || viewBelow(node.row) !== "marketAndStaff") return nothing;
    return tabStrip(DIMENSIONS, node.showTablinkFlag, (stat) => {
      // The node is changed in place. Both lists came in one reply, so a render is enough.
      node.showTablinkFlag = stat;
      this.render();
    });
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "回款分析" })}
      ${periodTabs(TARGET_PERIODS, this.period, (period) => {
        this.period = period;
        this.render();
      })}
      ${this.dimensionTabs()}
      ${this.drill.view((level) => this.level(level))}`;
  }
}
