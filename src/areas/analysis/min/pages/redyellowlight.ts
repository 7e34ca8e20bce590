/** The compact board asks without a range, and names its indicators after their tasks. */
import RedyellowlightController from "#areas/analysis/pages/redyellowlight";
import type { WarningBoardRow, WarningIndicator } from "#areas/analysis/warnings";
import { getRows } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";

export default class CompactRedyellowlightController extends RedyellowlightController {
  protected override async load(): Promise<Maybe<WarningBoardRow[]>> {
    return getRows<WarningBoardRow>("HTTP_WORK_REDYELLOWLIGHT");
  }

  protected override labelOf({ moduleTaskName }: WarningIndicator): Maybe<string> {
    return moduleTaskName;
  }
}
