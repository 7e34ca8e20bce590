/** The materials and atmosphere of a visit to a dealer, to fill in. */
import { cardEditor } from "#areas/visits/cardEditor";

export default cardEditor("dealer", "MATERIALS_CHECK", "scheduleCustomerVisitAddMaterialAtmosphere");
