/** The terminal activities, for a tile of the server's menu. */
import { type ActivityClass, TERMINAL } from "#areas/execution/activity";
import { ActivityListPage, classOf } from "#areas/execution/activityListPage";
import type { BackRule } from "#screen/page";

export default class TerminalActivityListPage extends ActivityListPage {
  static override pageName = "VHActivityListController";

  protected readonly title = "终端活动";
  protected readonly isHomeMode = false;
  protected override chosen?: ActivityClass = { ...classOf(this.query), code: TERMINAL };

  protected override get junpPath(): string | undefined {
    return this.page.fromPage?.name;
  }

  override backRule(): BackRule {
    return { ...super.backRule(), button: { action: () => this.goHome() } };
  }
}
