/** The compact POST picker loads a visit's subjects from another service. */

import NewAgentGoodOptionsPostController from "#areas/pickers/corpPages/newAgentGoodOptionsPost";
import { postedKinds } from "#areas/pickers/kinds/posted";
import type { OptionKindTable } from "#blocks/optionPicker/kind";

export default class CompactNewAgentGoodOptionsPostController extends NewAgentGoodOptionsPostController {
  protected override readonly kinds: OptionKindTable = {
    ...postedKinds,
    getSubject: { ...postedKinds.getSubject, endpoint: "HTTP_VISIT_GETSUBJECT" },
  };
}
