/** The compact picker that posts its questions takes the subjects of a visit from another service. */
import type { OptionKindTable } from "#blocks/optionPicker/kind";
import NewAgentGoodOptionsPostController from "#pickers/corpPages/newAgentGoodOptionsPost";
import { postedKinds } from "#pickers/kinds/posted";

export default class CompactNewAgentGoodOptionsPostController extends NewAgentGoodOptionsPostController {
  protected override readonly kinds: OptionKindTable = {
    ...postedKinds,
    getSubject: { ...postedKinds.getSubject, endpoint: "HTTP_VISIT_GETSUBJECT" },
  };
}
