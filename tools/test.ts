/**
 * `npm test` and its parts. The groups run in order and the first failure ends the run; the quick checks run in
 * parallel, so that one run reports all their faults.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build } from "./build";
import { ensureChromium } from "./chromium";
import { readSources, wrongImports } from "./imports";
import { filesBelow } from "./pages";
import { run } from "./run";
import { checkSizes } from "./sizes";

const SOURCES = ["src", "standin", "test", "tools", "playwright.config.ts"];

interface Result {
  ok: boolean;
  /** The faults found, or a figure worth knowing. */
  text?: string;
  passed?: number;
  failed?: number;
}

export async function main([only, ...args]: string[]): Promise<number> {
  const results: Result[] = [];
  const isNext = (group: string) => (!only || only === group) && results.every((result) => result.ok);
  if (isNext("check")) results.push(...(await check()));
  if (isNext("unit")) results.push(await report("unit tests", unit(args)));
  if (isNext("browser")) results.push(await report("browser tests", browser(args)));

  const sum = (key: "passed" | "failed") => results.reduce((total, result) => total + (result[key] ?? 0), 0);
  if (only !== "check") console.log(`${sum("passed")} passed, ${sum("failed")} failed`);
  return results.every((result) => result.ok) ? 0 : 1;
}

async function report(name: string, group: Promise<Result>): Promise<Result> {
  const started = Date.now();
  const result = await group.catch((failure: Error): Result => ({ ok: false, text: failure.message }));
  const seconds = Math.round((Date.now() - started) / 100) / 10;
  const detail = result.text ? `${result.ok ? " " : "\n"}${result.text.trim()}` : "";
  console.log(`${result.ok ? "ok " : "RED"} ${name} (${seconds} s)${detail}`);
  return result;
}

const check = (): Promise<Result[]> =>
  Promise.all([
    report("types", run(["node_modules/typescript/bin/tsc", "-p", "."])),
    report(
      "format and lint",
      run(["node_modules/@biomejs/biome/bin/biome", "ci", "--colors=off", "--reporter=concise", ...SOURCES]),
    ),
    report("imports", imports()),
    // Loading it finds services and tables that two areas declare.
    report(
      "stand-in",
      import("#standin/load").then(() => ({ ok: true })),
    ),
    report("build and sizes", sizes()),
  ]);

async function imports(): Promise<Result> {
  const wrong = wrongImports(readSources());
  return { ok: wrong.length === 0, text: wrong.join("\n") };
}

async function sizes(): Promise<Result> {
  const folder = mkdtempSync(join(tmpdir(), "app-"));
  try {
    await build(folder, { devTools: false, sourceMaps: false });
    return checkSizes(folder);
  } finally {
    rmSync(folder, { recursive: true });
  }
}

async function unit(files: string[]): Promise<Result> {
  const all = ["src", "standin", "tools"].flatMap((folder) =>
    filesBelow(folder, /\.test\.ts$/).map((file) => `${folder}/${file}`),
  );
  const args = [
    "--import",
    "tsx",
    "--test",
    "--test-reporter=spec",
    "--test-timeout=120000",
    ...(files.length ? files : all),
  ];
  const { ok, text } = await run(args, { live: files.length > 0 });
  // The summary with, below it, each failure in full.
  const summary = text.slice(text.lastIndexOf("\nℹ tests "));
  return { ...count(ok, summary, /^ℹ (?<kind>pass|fail|cancelled) (?<n>\d+)$/gm), text: ok ? "" : summary };
}

async function browser(args: string[]): Promise<Result> {
  const env = { CHROMIUM: ensureChromium() };
  const { ok, text } = await run(["node_modules/@playwright/test/cli.js", "test", ...args], {
    live: true,
    env,
  });
  const counts = count(ok, text, /^ +(?<n>\d+) (?<kind>passed|flaky|failed|interrupted)\b/gm);
  // Repeated in the last lines, because a green run's output is rarely read further up.
  const flaky = /^ +\d+ flaky\n((?: {4}.*\n)+)/m.exec(text)?.[1]?.replace(/ ─+/g, "");
  return { ...counts, text: flaky && `Flaky, passed only on a retry:\n${flaky}` };
}

function count(ok: boolean, summary: string, lines: RegExp): Result {
  const result = { ok, passed: 0, failed: 0 };
  for (const { groups } of summary.matchAll(lines))
    result[/^(pass|flaky)/.test(groups!["kind"]!) ? "passed" : "failed"] += Number(groups!["n"]);
  return result;
}
