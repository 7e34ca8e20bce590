/**
 * An area adds lines to `npm run bench` with a file `test/<area>/bench.ts`:
 *
 *     export default (async ({ server, signIn, rounds }) => {
 *       const page = await signIn("sales");
 *       return [{ text: "dashboard rendered, ms", value: await timeDashboard(page, rounds), limit: 300 }];
 *     }) satisfies Bench;
 */
import { resolve } from "node:path";
import { pathToFileURL } from "node:url";
import type { Page } from "@playwright/test";
import type { StandIn } from "#standin/server";
import { filesBelow } from "./pages";

export interface BenchLine {
  text: string;
  value: number;
  /** The same figure for the bare page. */
  bare?: number;
  limit?: number;
}

export type Bench = (tools: {
  /** With fresh data. It serves a build that has the test pages and `window.__app`. */
  server: StandIn;
  /** Opens the home of this account on a new phone, with the processor slowed to a quarter. */
  signIn(account: string): Promise<Page>;
  /** How often to repeat a measurement. Report the best. */
  rounds: number;
}) => Promise<BenchLine[]>;

export const findBenches = (): Promise<Bench[]> =>
  Promise.all(
    filesBelow("test", /^[^/]+\/bench\.ts$/).map(
      async (file) => (await import(pathToFileURL(resolve("test", file)).href)).default,
    ),
  );
