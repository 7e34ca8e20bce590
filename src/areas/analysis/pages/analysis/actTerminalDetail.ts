import { ActivityDetailPage } from "#areas/analysis/activityDetailPage";

export default class ActTerminalDetail extends ActivityDetailPage {}
