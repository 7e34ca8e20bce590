/**
 * Decides which modules are bundled together, so that a page opens in one round trip:
 *
 * - the start: all that the start script imports;
 * - the blocks: the layers, and whatever two areas use. Fetched while the user logs in;
 * - one file an area: what two of its pages use;
 * - one file for rich text: its sanitizer is large, and few pages need it;
 * - one file a page: the rest.
 *
 * The bundler makes a chunk for each set of entry points that shares a module, which would be hundreds of tiny
 * files. So every entry point is made to import its groups whole: then a group's modules have the same set.
 */
import { readFile } from "node:fs/promises";
import { resolve } from "node:path";
import { build as bundle, type Plugin } from "esbuild";

/** For each module what it imports. Our modules go by their path, libraries by the name they are imported by. */
export type Graph = Map<string, { now: string[]; later: string[] }>;

export interface Groups {
  blocks: string[];
  /** By the folder of an area. */
  areas: Map<string, string[]>;
}

const LAYER = /^(src\/(core|screen|phone|blocks)\/|lit-html)/;
/** In no group. As the same pages use all of these, the bundler puts them into one chunk by itself. */
const RICH_TEXT = ["dompurify", "src/screen/sanitize.ts", "src/blocks/article.ts"];

/** "src/areas/visits" for any file in that folder. The session and each folder of tests count as an area. */
export const areaOf = (file: string): string => /^(src\/areas|src|test)\/[^/]+/.exec(file)?.[0] ?? "";

export async function readGraph(entryPoints: string[]): Promise<Graph> {
  const { metafile } = await bundle({
    entryPoints,
    outdir: "unused",
    write: false,
    bundle: true,
    splitting: true,
    format: "esm",
    packages: "external",
    metafile: true,
    logLevel: "error",
  });
  const graph: Graph = new Map();
  for (const [file, { imports }] of Object.entries(metafile.inputs)) {
    const of = (kind: string) => imports.filter((one) => one.kind === kind).map((one) => one.path);
    graph.set(file, { now: of("import-statement"), later: of("dynamic-import") });
  }
  return graph;
}

/** These modules and all that they import, directly or not. */
export function reachedFrom(graph: Graph, files: string[], { later = false } = {}): Set<string> {
  const reached = new Set(files);
  for (const file of reached) {
    const imports = graph.get(file);
    for (const next of [...(imports?.now ?? []), ...((later && imports?.later) || [])]) reached.add(next);
  }
  return reached;
}

export function findGroups(graph: Graph, start: string, pages: string[]): Groups {
  const atStart = reachedFrom(graph, [start]);
  const onDemand = [...graph.values()].flatMap(({ later }) => later).filter(isInArea);
  const users = new Map<string, string[]>();
  for (const entry of new Set([...pages, ...onDemand]))
    for (const file of reachedFrom(graph, [entry]))
      if (!atStart.has(file) && !RICH_TEXT.includes(file))
        users.set(file, [...(users.get(file) ?? []), areaOf(entry)]);

  const groups: Groups = { blocks: [], areas: new Map() };
  for (const [file, [area = "", ...others]] of users) {
    if (LAYER.test(file) || others.some((other) => other !== area)) groups.blocks.push(file);
    else if (others.length) groups.areas.set(area, [...(groups.areas.get(area) ?? []), file]);
  }
  return groups;
}

const isInArea = (file: string): boolean => file.startsWith("src/areas/");

/** The entry point that holds the blocks. Needs the plugin `grouped`. */
export const BLOCKS = "group:blocks";

/** Wraps each page and each dynamic import in a module that first imports its groups. */
export function grouped(graph: Graph, start: string, pages: string[]): Plugin {
  const { blocks, areas } = findGroups(graph, start, pages);
  const ours = new Map([...graph.keys()].map((file) => [resolve(file), file]));
  const importAll = (files: string[]) =>
    files.map((file) => `import ${JSON.stringify(graph.has(file) ? resolve(file) : file)};`).join("\n");
  const resolveDir = process.cwd();

  return {
    name: "grouped",
    setup(esbuild) {
      esbuild.onResolve({ filter: /^group:/ }, ({ path }) => ({ path, namespace: "group" }));
      esbuild.onLoad({ filter: /./, namespace: "group" }, ({ path }) => ({
        contents: importAll(path === BLOCKS ? [start, ...blocks] : (areas.get(path.slice(6)) ?? [])),
        resolveDir,
      }));

      esbuild.onResolve({ filter: /./ }, async ({ path, kind, resolveDir, importer }) => {
        if (kind !== "dynamic-import" && !(kind === "entry-point" && pages.includes(path.replace("./", ""))))
          return undefined;
        const found = await esbuild.resolve(path, { kind: "import-statement", resolveDir, importer });
        if (found.errors.length) return found;
        const text = await readFile(found.path, "utf8");
        // A CommonJS module has no names that could be re-exported.
        if (!/\bexport\b/.test(text)) return undefined;
        const hasDefault = /\bexport default\b|\bas default\b/.test(text);
        return { path: found.path, namespace: "later", pluginData: { hasDefault } };
      });
      esbuild.onLoad({ filter: /./, namespace: "later" }, ({ path, pluginData: { hasDefault } }) => {
        const file = ours.get(path) ?? path;
        // What the start imports on demand, such as the welcome, must not wait for the blocks.
        const first = pages.includes(file) || isInArea(file) ? [BLOCKS, `group:${areaOf(file)}`] : [start];
        const from = JSON.stringify(path);
        const names = `export * from ${from}; ${hasDefault ? `export { default } from ${from};` : ""}`;
        return { contents: importAll(first) + names, resolveDir };
      });
    },
  };
}
