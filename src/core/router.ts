/**
 * The endpoint table: every REST operation by key. A path is relative to the service base URL; its first segment is the
 * service, the rest the operation. Operations that share a path differ in the HTTP method. Paths are sent exactly as
 * written, doubled slashes included. A path marked "ours" is our own choice, not yet confirmed by the service's owner.
 */
import { activities } from "#core/endpoints/activities";
import { analysis } from "#core/endpoints/analysis";
import { base } from "#core/endpoints/base";
import { customers } from "#core/endpoints/customers";
import { execution } from "#core/endpoints/execution";
import { information } from "#core/endpoints/information";
import { ordering } from "#core/endpoints/ordering";
import { session } from "#core/endpoints/session";
import { targets } from "#core/endpoints/targets";
import { terminals } from "#core/endpoints/terminals";
import { trade } from "#core/endpoints/trade";
import { visits } from "#core/endpoints/visits";

export const router = {
  ...session,
  ...base,
  ...customers,
  ...terminals,
  ...visits,
  ...activities,
  ...execution,
  ...trade,
  ...targets,
  ...analysis,
  ...information,
  ...ordering,
} as const satisfies Record<`HTTP_${string}`, string>;

export type EndpointKey = keyof typeof router;
