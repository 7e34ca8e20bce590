/** One list of a policy in full. The policy's page hands the rows over, so nothing is requested. */
import { html, nothing, type TemplateResult } from "lit-html";
import { byPlace, type PolicyGroup, type PolicyRow } from "#areas/activities/policy/policy";
import { fileRows, policyGroups, policyList } from "#areas/activities/policy/policyViews";
import { Downloads } from "#phone/download";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { content, emptytip, navbar, type Part, rows, section } from "#screen/views";

/**
 * The details type tells TypeScript which shape the parameters have: plain rows, several groups or
 * one single group. It is optional in the first shape, so a query without a type is allowed and
 * ends in the default case.
 */
type Details =
  | {
      detailsType?: "promotionTeam" | "policyPromItems" | "policyInvestProducts" | "policyInvestments";
      detailsParams?: PolicyRow[];
    }
  | { detailsType: "policyProductRanges"; detailsParams?: PolicyGroup[] }
  | { detailsType: "allDocuments"; detailsParams?: PolicyGroup };

export default class ActivityPolicyChildDetailsPage extends Page<Details & { detailstitls?: string }> {
  static override pageName = "ActivityPolicyChildDetails";

  private readonly downloads = new Downloads(this, { onDone: () => toast("下载成功") });

  view(): TemplateResult {
    // Parts that are nothing are removed before counting. An array holding only nothing has length
    // 1, and the page would stay blank without its empty tip.
    const sections: Part[] = this.sections().filter((one) => one !== nothing);
    return html`${navbar({ title: this.query.detailstitls })}${content(sections.length ? sections : emptytip())}`;
  }

  /**
   * Missing parameters are treated as empty in each case, so a page opened without rows reaches
   * the empty tip and doesn't fail.
   */
  private sections(): Part[] {
    const { query } = this;
    switch (query.detailsType) {
      case "promotionTeam":
      case "policyPromItems":
        return [policyList("", query.detailsParams ?? [])];
      case "policyInvestProducts":
      case "policyInvestments": {
        // Investments are split by place into a local and a scenic spot list, in that order.
        const { local, scenicSpot } = byPlace(query.detailsParams ?? []);
        return [policyList("本地", local), policyList("景区", scenicSpot)];
      }
      case "policyProductRanges":
        return policyGroups(query.detailsParams ?? []);
      case "allDocuments": {
        // Here the parameters are one group, not an array. A missing group or an empty list gives
        // no section at all, so no heading appears without files under it.
        const { name, list = [] } = query.detailsParams ?? {};
        return list.length ? [section(name, rows(fileRows(list, this.downloads)))] : [];
      }
      // An unknown or missing type shows the empty tip under the given title.
      default:
        return [];
    }
  }
}
