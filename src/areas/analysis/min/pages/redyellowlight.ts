/** The compact board asks without a range, and names its indicators after their tasks. */
import RedyellowlightController from "#areas/analysis/pages/redyellowlight";
import type { WarningBoardRow, WarningIndicator } from "#areas/analysis/warnings";
import type { Maybe } from "#core/nullable";
import { get } from "#core/service";

export default class CompactRedyellowlightController extends RedyellowlightController {
  protected override async load(): Promise<Maybe<WarningBoardRow[]>> {
    return (await get<{ content: WarningBoardRow[] }>("HTTP_WORK_REDYELLOWLIGHT"))?.content;
  }

  protected override labelOf({ moduleTaskName }: WarningIndicator): Maybe<string> {
    return moduleTaskName;
  }
}
