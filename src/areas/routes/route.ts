/** Routes: the terminals that a salesperson visits one after the other. */
import { listService } from "#blocks/list/source";

export interface Route {
  id: string;
  code?: string | null;
  name?: string;
  description?: string | null;
}

export const listRoutes = listService<Route>("HTTP_ROUTES_ROUTES");
