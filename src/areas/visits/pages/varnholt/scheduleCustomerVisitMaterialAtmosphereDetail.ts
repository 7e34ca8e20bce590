/** The materials and atmosphere of a visit to a dealer, to read. */
import { cardReader } from "#areas/visits/cardReader";

export default cardReader("dealer", "MATERIALS_CHECK", "scheduleCustomerVisitMaterialAtmosphereDetail");
