/** What one line of a branch's or a region's plan is made of: the lines of the level below. */
import { html, type TemplateResult } from "lit-html";
import { BRANCH, LEVELS } from "#areas/plans/level";
import { type DemandPlanLine, type DrilledLine, drillLine } from "#areas/plans/plan";
import { quantities } from "#areas/plans/planViews";
import { loadedRecord } from "#blocks/loadedRecord";
import { currentOrganization } from "#core/user";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { content, emptytip, fact, listRow, navbar, type Part, rows, section, tag } from "#screen/views";

/** This organisation's regions know a branch's plan by the person who made it. */
const BY_CREATOR = "1201";

export default class DeliveryPlanMessDetailPage extends Page<{ url?: string; chlid?: DemandPlanLine }> {
  /** The request carries the session, so it only goes to a known service. */
  private readonly level = LEVELS.find(({ drill }) => drill && drill === this.query.url);

  private readonly lines = loadedRecord(this, {
    load: async () => this.level && this.query.chlid && drillLine(this.level, this.query.chlid),
    onFailure: () => toast("数据穿透失败", "tips"),
  });

  view(): TemplateResult {
    return html`${navbar({ title: "计划明细" })}${content(this.lines.view((lines) => this.linesView(lines)))}`;
  }

  private linesView(lines: DrilledLine[]): Part {
    const [first] = lines;
    if (!first) return emptytip();
    return [
      section(
        first.cmaterialFullName,
        [fact("规格", first.cmaterialSpecification), fact("型号", first.cmaterialModel)],
        // Only 1 is marked here, while the plan itself marks every number but 0.
        Number(first.isOEM) === 1 ? tag("委外") : "",
      ),
      section(
        "",
        rows(lines.map((line) => listRow({ title: this.ownerOf(line), footer: quantities(line) }))),
      ),
    ];
  }

  private ownerOf({ submanName, creator, bedeptName }: DrilledLine): Part {
    if (this.level === BRANCH) return submanName;
    return currentOrganization().organizationCode === BY_CREATOR ? creator : bedeptName;
  }
}
