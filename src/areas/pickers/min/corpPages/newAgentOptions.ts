/** The compact reference picker has no kinds for terminals or template forms. */

import NewAgentOptionsController from "#areas/pickers/corpPages/newAgentOptions";
import type { ReferenceTable } from "#areas/pickers/kinds/reference";
import { referenceBills } from "#areas/pickers/kinds/referenceBills";
import { referenceCustomers } from "#areas/pickers/kinds/referenceCustomers";
import { BRIEF, type Extent, type ReferPickerResult } from "#blocks/optionPicker/answer";
import type { OptionEntry } from "#blocks/optionPicker/kind";

export default class CompactNewAgentOptionsController extends NewAgentOptionsController {
  protected override readonly kinds: ReferenceTable = { ...referenceCustomers, ...referenceBills };

  protected override get extent(): Extent {
    return BRIEF;
  }
  protected override single(option: OptionEntry): Partial<ReferPickerResult> {
    const { name, ...answer } = super.single(option);
    return answer;
  }
}
