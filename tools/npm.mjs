/**
 * Starts every npm script: installs the packages of the lock file when they are not all there, then hands over
 * to the TypeScript tool named first. The only tool that has to run without any package.
 */
import { spawnSync } from "node:child_process";
import { readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";

process.chdir(fileURLToPath(new URL("..", import.meta.url)));
const [tool, ...args] = process.argv.slice(2);

if (!installed()) {
  console.log("Installing packages …");
  const { status } = spawnSync("npm ci --include=dev --no-audit --no-fund --loglevel=error", {
    stdio: ["ignore", "inherit", "inherit"],
    // On Windows npm is a batch file, which only a shell can start.
    shell: true,
  });
  if (status !== 0) process.exit(status ?? 1);
}
const { register } = await import("tsx/esm/api");
register();
(await import("./pageTypes.ts")).writePageTypes();
const { main } = await import(`./${tool}.ts`);
try {
  process.exitCode = (await main(args)) ?? 0;
} catch (failure) {
  console.error(failure.message);
  process.exit(1);
}

/** Compares versions, not dates: a checkout touches the lock file without changing it. */
function installed() {
  try {
    const wanted = packages("package-lock.json");
    const present = packages("node_modules/.package-lock.json");
    return Object.entries(wanted).every(
      ([path, { version, optional }]) => path === "" || optional || present[path]?.version === version,
    );
  } catch {
    return false;
  }
}

function packages(file) {
  return JSON.parse(readFileSync(file, "utf8")).packages;
}
