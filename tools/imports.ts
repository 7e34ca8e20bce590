/** Holds the sources to their layers: an import points downwards, and no module leads back to itself. */
import { readFileSync } from "node:fs";
import { filesBelow } from "./pages";

/** From the bottom up; every other folder of `src` is an area of pages and stands on top. */
const LAYERS = ["core", "screen", "phone", "blocks", "session"];

interface Import {
  /** "core/rest", "standin/server": as an alias names it, without its "#". */
  target: string;
  /** False for types and for modules fetched later: these can't hang a start. */
  atStart: boolean;
}

/** Module name to source text. */
export type Sources = Map<string, string>;

export function readSources(): Sources {
  const read = (folder: string, prefix: string) =>
    filesBelow(folder, /\.ts$/)
      .filter((file) => !file.endsWith(".test.ts"))
      .map((file): [string, string] => [
        prefix + file.replace(/\.ts$/, ""),
        readFileSync(`${folder}/${file}`, "utf8"),
      ]);
  return new Map([...read("src", ""), ...read("standin", "standin/")]);
}

/** One line for each import that breaks a rule. */
export function wrongImports(sources: Sources): string[] {
  const imports = new Map([...sources].map(([name, text]) => [name, importsOf(text)]));
  const wrong = [...imports].flatMap(([from, list]) =>
    list.flatMap(({ target }) => {
      const reason = refusal(from, target);
      return reason ? [`${from} imports ${target}: ${reason}`] : [];
    }),
  );
  return [...wrong, ...cycles(imports)];
}

function importsOf(text: string): Import[] {
  const statements = text.matchAll(
    /^\s*(?:import|export)\s+(type\s)?(?:[^"';()]*?\sfrom\s+)?["'](#|\.)([^"']+)["']|\bimport\(\s*["'](#|\.)([^"']+)["']\s*\)/gm,
  );
  return [...statements].map(([, type, mark, name, laterMark, later]) => {
    const relative = (mark ?? laterMark) === ".";
    return { target: (relative ? "." : "") + (name ?? later), atStart: !type && later === undefined };
  });
}

function refusal(from: string, target: string): string | undefined {
  if (/^\..*\.json$/.test(target)) return undefined;
  if (target.startsWith(".")) return "sources name each other by alias";
  const [home = "", area = ""] = [from, target].map((name) => name.split("/")[0]);
  if (home === "standin")
    return area === "standin" || area === "core" ? undefined : "the stand-in knows the core only";
  if (area === "standin") return "the app doesn't know its stand-in";
  if (height(area) > height(home)) return `${area} lies above ${home}`;
  const isPage = /^[^/]+\/(min\/)?(pages|corpPages)\//.test(target);
  return isPage && area !== home ? "a page belongs to its area; move what is shared out of it" : undefined;
}

function height(folder: string): number {
  const layer = LAYERS.indexOf(folder);
  return layer < 0 ? LAYERS.length : layer;
}

function cycles(imports: Map<string, Import[]>): string[] {
  const found: string[] = [];
  const done = new Set<string>();
  const visit = (name: string, path: string[]): void => {
    const start = path.indexOf(name);
    if (start >= 0) found.push(`cycle: ${[...path.slice(start), name].join(" → ")}`);
    if (start >= 0 || done.has(name)) return;
    for (const { target, atStart } of imports.get(name) ?? []) if (atStart) visit(target, [...path, name]);
    done.add(name);
  };
  for (const name of imports.keys()) visit(name, []);
  return found;
}
