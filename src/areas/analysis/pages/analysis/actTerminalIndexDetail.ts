import { ActivityDetailPage } from "#areas/analysis/activityDetailPage";

export default class ActTerminalIndexDetail extends ActivityDetailPage {
  protected override readonly isEntry = true;
}
