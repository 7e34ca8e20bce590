/** Visit routes. */

import { list } from "#standin/engine";
import { provide } from "#standin/provide";

provide({
  services: [list("HTTP_ROUTES_ROUTES", "routes")],
});
