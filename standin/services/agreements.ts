/** Agreements with terminals. */
import { list } from "#standin/engine";

export default [
  list("HTTP_POS_GET_TERMINALSCALEAPPLYSAPPFINDALL", "agreements"),
  list("HTTP_POS_STORE_AGREE", "displayAgreements"),
];
