/** The compact board asks without a range, and knows only the lower-case statuses. */
import RedyellowlightController from "#areas/analysis/pages/redyellowlight";
import type { Lamp, WarningBoardRow, WarningIndicator } from "#areas/analysis/warnings";
import type { Maybe } from "#core/nullable";
import { get } from "#core/service";

export default class CompactRedyellowlightController extends RedyellowlightController {
  protected override async load(): Promise<Maybe<WarningBoardRow[]>> {
    return (await get<{ content: WarningBoardRow[] }>("HTTP_WORK_REDYELLOWLIGHT"))?.content;
  }

  protected override read({ moduleTaskName, sethhdStatus }: WarningIndicator): {
    label: Maybe<string>;
    lamp: Lamp;
  } {
    return {
      label: moduleTaskName,
      lamp: sethhdStatus === "red" || sethhdStatus === "yellow" ? sethhdStatus : "green",
    };
  }
}
