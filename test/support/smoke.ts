/**
 * How the smoke test opens an area's pages. A page that needs no query and suits `sales` needs no entry; the
 * others have one in `test/<area>/smoke.ts`:
 *
 *     export default {
 *       "pages/posterminal": { query: { selfPid: "201" } },
 *       "pages/posterminaldetail": { query: (db) => ({ posId: db.outlets[0]!["id"] }), shows: "基本信息" },
 *       "pages/examineSubmit?from=home": { account: "branch" },
 *     } satisfies SmokeEntries;
 *
 * A key may carry an address query, so a page can have several entries.
 *
 *     npm run browser -- test/smoke.spec.ts -g "terminals:"       one area; a page's name works too
 *     SHOTS=shots npm run browser -- test/smoke.spec.ts            also writes shots/<area>/<page>.png
 */
import type { Tables } from "#standin/engine";
import type { App } from "./app";

export interface SmokeEntry {
  /** "sales" by default. */
  account?: string;
  query?: Record<string, unknown> | ((db: Tables) => object);
  /** Prepares what the page expects from the one before it, such as a stored value. */
  before?: (app: App) => unknown;
  /** A text that the loaded page must contain. */
  shows?: string;
  /** For a page that only forwards: the address that must be shown in the end. */
  forwardsTo?: string;
}

export type SmokeEntries = Record<string, SmokeEntry>;
