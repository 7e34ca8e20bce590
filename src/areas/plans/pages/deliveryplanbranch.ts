/** The accuracy of one article at the level below: by salesman for a branch, by department for a region. */
import { html, type TemplateResult } from "lit-html";
import { type AccuracyParams, getAccuracy } from "#areas/plans/accuracy";
import { BRANCH, LEVELS } from "#areas/plans/level";
import { accuracyFigures } from "#areas/plans/planViews";
import { pagedList } from "#blocks/list/pagedList";
import { unpaged } from "#blocks/list/source";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export default class DeliveryPlanBranchPage extends Page<{ url?: string; paramsData?: AccuracyParams }> {
  /** The request carries the session, so it only goes to a known service. */
  private readonly path = LEVELS.map(({ accuracyDrill }) => accuracyDrill).find(
    (path) => path === this.query.url,
  );

  private readonly list = pagedList(this, {
    load: () => unpaged(async () => (this.path ? getAccuracy(this.path, this.query.paramsData ?? {}) : [])),
    key: (row) => row,
    row: (row) => ({
      title: this.path === BRANCH.accuracyDrill ? row.personName : row.deptName,
      lines: [row.cmaterialFullName],
      footer: accuracyFigures(row),
    }),
    pull: false,
  });

  view(): TemplateResult {
    return html`${navbar({ title: "准确率明细" })}${content(this.list.view())}`;
  }
}
