/** Routes: the terminals that a salesperson visits one after the other. */

import { listService } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";

export type Route = Nullable<{
  id: string;
  code: string;
  name: string;
  description: string;
}>;

export const listRoutes = listService<Route>("HTTP_ROUTES_ROUTES");
