/** Agreements with terminals. */

import { list } from "#standin/engine";
import { provide } from "#standin/provide";

provide({
  services: [
    list("HTTP_POS_GET_TERMINALSCALEAPPLYSAPPFINDALL", "agreements"),
    list("HTTP_POS_STORE_AGREE", "displayAgreements"),
  ],
});
