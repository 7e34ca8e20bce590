/** Checks the layers: imports point downwards, and there are no cycles. */
import { readFileSync } from "node:fs";
import { filesBelow } from "./pages";

/** From the bottom up. */
const LAYERS = ["core", "screen", "phone", "blocks", "session", "areas"];

interface Import {
  /** "core/rest", "standin/server": as an alias names it, without its "#". */
  target: string;
  /** False for type imports and dynamic imports, which can't block the start. */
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
  return [...wrong, ...cycles(imports), ...cycles(betweenAreas(imports))];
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
  if (!LAYERS.includes(home)) return `${home} is not a layer; areas belong in src/areas`;
  if (LAYERS.indexOf(area) > LAYERS.indexOf(home)) return `${area} lies above ${home}`;
  const isForeignPage = /\/(pages|corpPages)\//.test(target) && folderOf(target) !== folderOf(from);
  return isForeignPage ? "a page belongs to its area; move what is shared out of it" : undefined;
}

/** The layer or area of a module: "core", "areas/customers". */
const folderOf = (name: string): string => /^(areas\/)?[^/]+/.exec(name)?.[0] ?? name;

/** The imports from one area to another, with each area as a single node. */
function betweenAreas(imports: Map<string, Import[]>): Map<string, Import[]> {
  const graph = new Map<string, Import[]>();
  for (const [from, list] of imports) {
    const area = folderOf(from);
    if (!area.startsWith("areas/")) continue;
    const edges = graph.get(area) ?? [];
    graph.set(area, edges);
    for (const { target, atStart } of list) {
      const other = folderOf(target);
      const isNew = other !== area && !edges.some((edge) => edge.target === other);
      if (atStart && isNew) edges.push({ target: other, atStart });
    }
  }
  return graph;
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
