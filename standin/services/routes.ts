/** Visit routes. */
import { list } from "#standin/engine";

export default [list("HTTP_ROUTES_ROUTES", "routes")];
