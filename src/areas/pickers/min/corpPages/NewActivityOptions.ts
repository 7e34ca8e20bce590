/** The compact activity picker has no kind for a terminal's dealers. */

import NewActivityOptionsController from "#areas/pickers/corpPages/NewActivityOptions";
import { type ActivityKind, activityKinds } from "#areas/pickers/kinds/activity";
import type { OptionKindTable, OptionQuery } from "#blocks/optionPicker/kind";

const { posAdjustCustomers, ...known } = activityKinds;

export default class CompactNewActivityOptionsController extends NewActivityOptionsController {
  protected override readonly kinds: OptionKindTable<OptionQuery, ActivityKind> = known;
}
