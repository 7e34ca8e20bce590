/** The customer map's card, by itself. */
import { ResultCardPage } from "#areas/maps/subViews";

export default class MapCardPage extends ResultCardPage {}
