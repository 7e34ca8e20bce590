/** The materials and atmosphere of a visit to an outlet, to fill in. */
import { cardEditor } from "#areas/visits/cardEditor";

export default cardEditor("terminal", "MATERIALS_CHECK", "scheduleVisitAddMaterialAtmosphere");
