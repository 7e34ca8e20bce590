/*
 * Gives the shared perspective page its subject, visit behaviour; everything else is inherited.
 */
import { AnalysisPerspectiveCommon } from "#areas/analysis/perspectivePage";
import { visitBehavior } from "#areas/analysis/subjects";

export default class VisitBehaviorPerspective extends AnalysisPerspectiveCommon {
  protected readonly subject = visitBehavior;
}
