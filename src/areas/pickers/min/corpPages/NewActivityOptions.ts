/** The compact picker of the activities knows no dealers of an outlet. */

import NewActivityOptionsController from "#areas/pickers/corpPages/NewActivityOptions";
import { type ActivityKind, activityKinds } from "#areas/pickers/kinds/activity";
import type { OptionKindTable, OptionQuery } from "#blocks/optionPicker/kind";

const { posAdjustCustomers, ...known } = activityKinds;

export default class CompactNewActivityOptionsController extends NewActivityOptionsController {
  protected override readonly kinds: OptionKindTable<OptionQuery, ActivityKind> = known;
}
