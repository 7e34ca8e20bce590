/** The compact picker of the activities knows no dealers of an outlet. */
import type { OptionKindTable, OptionQuery } from "#blocks/optionPicker/kind";
import NewActivityOptionsController from "#pickers/corpPages/NewActivityOptions";
import { type ActivityKind, activityKinds } from "#pickers/kinds/activity";

const { posAdjustCustomers, ...known } = activityKinds;

export default class CompactNewActivityOptionsController extends NewActivityOptionsController {
  protected override readonly kinds: OptionKindTable<OptionQuery, ActivityKind> = known;
}
