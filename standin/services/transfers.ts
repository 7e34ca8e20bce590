/** Bills that hand customers over from one salesperson to another. */
import { detail, remove } from "#standin/engine";

export default [
  detail("HTTP_CUSTOMER_TRANSFER_DETAIL", "transfers"),
  remove("HTTP_CUSTOMER_TRANSFER_DELETE", "transfers"),
];
