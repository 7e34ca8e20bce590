/** The materials and atmosphere of a visit to an outlet, to fill in. */
import { cardEditor } from "#visits/cardEditor";

export default cardEditor("terminal", "MATERIALS_CHECK", "scheduleVisitAddMaterialAtmosphere");
