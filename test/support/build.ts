/** Builds the app once for a run of browser tests, in a folder of its own, and cleans up afterwards. */
import { existsSync, mkdtempSync, readdirSync, rmSync, statSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build } from "../../tools/build";

const HOUR = 3_600_000;

export default async function buildForTests(): Promise<() => void> {
  if (existsSync("test-results")) dropOldResults("test-results");
  // As with `npm start`, the salesman's unit offers display agreements.
  process.env["APP_DISPLAY_AGREEMENT_ORG_ID"] ??= "org0212";
  const folder = mkdtempSync(join(tmpdir(), "app-"));
  await build(folder, { testPages: true });
  process.env["TEST_APP"] = folder;
  return () => rmSync(folder, { recursive: true });
}

/** Results of failed runs are kept for an hour. */
function dropOldResults(results: string): void {
  for (const name of readdirSync(results)) {
    const folder = join(results, name);
    if (name.startsWith("run-") && Date.now() - statSync(folder).mtimeMs > HOUR)
      rmSync(folder, { recursive: true });
  }
}
