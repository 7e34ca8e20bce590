/** Builds the app into a folder that any web server can serve, or the phone's shell can pack. */
import { cpSync, existsSync, readFileSync, rmSync } from "node:fs";
import { posix, relative } from "node:path";
import { build as bundle, type Metafile } from "esbuild";
import type { Manifest } from "#screen/manifest";
import { bundlerOptions, SINGLE_FILE, type Target, write, writeHtml } from "./bundler";
import { areaOf, BLOCKS, type Graph, grouped, reachedFrom, readGraph } from "./groups";
import { usedIcons } from "./iconFont";
import { iosColorsOnly, usedKitStyles, withoutKitRouter } from "./kit";
import { findPages, findStandalonePages, type PageFile, type Pages } from "./pages";
import { chosenSettings } from "./settings";
import { buildStandalone } from "./standalone";
import { joined, stylesIn } from "./styles";

const START = "src/session/start.ts";

interface Options extends Partial<Omit<Target, "outDir">> {
  /** Adds the pages below `test`, on which blocks are tried out by themselves. */
  testPages?: boolean;
}

/** Unless told otherwise it builds for development: with `?test`, the simulated phone and source maps. */
export async function build(outDir: string, { testPages = false, ...options }: Options = {}): Promise<void> {
  const target = { outDir, settings: chosenSettings(), sourceMaps: true, devTools: true, ...options };
  const pages = findPages("src");
  if (testPages) pages.live.push(...findPages("test").live);
  const standalone = (testPages ? ["src", "test"] : ["src"]).flatMap(findStandalonePages);
  await Promise.all([
    buildApp(target, pages),
    bundle({
      ...bundlerOptions(target),
      ...SINGLE_FILE,
      entryPoints: { "js/jpegWorker": "src/phone/photos/jpegWorker.ts" },
    }),
    ...standalone.map((page) => buildStandalone(target, page)),
  ]).catch((failure: Error) => {
    // The bundler has printed its own errors.
    throw "errors" in failure ? new Error("The app was not built, for the reasons above.") : failure;
  });
  if (existsSync("img")) cpSync("img", `${outDir}/img`, { recursive: true });
}

async function buildApp(target: Target, { live, compact }: Pages): Promise<void> {
  const { outDir } = target;
  const files = [...live, ...compact].map((page) => page.file);
  const graph = await readGraph([START, ...files]);
  const areaStyles = stylesByArea(graph, files);
  const { metafile } = await bundle({
    ...bundlerOptions(target, [
      iosColorsOnly,
      withoutKitRouter,
      usedKitStyles,
      usedIcons,
      grouped(graph, START, files),
    ]),
    entryPoints: {
      "js/app": START,
      "js/blocks": BLOCKS,
      ...entries("js", live),
      ...entries("min", compact),
      "css/app": joined(["src/styles/app.css", ...stylesIn("src/session")]),
      "css/blocks": joined(stylesIn("src/screen", "src/phone", "src/blocks")),
      ...Object.fromEntries([...areaStyles].map(([area, styles]) => [stylesheetOf(area), joined(styles)])),
    },
    chunkNames: "js/parts/[hash]",
    splitting: true,
    format: "esm",
  });

  const hasCompact = (address: string) => compact.some((page) => page.address === address);
  for (const { address } of live) if (!hasCompact(address)) reexportLive(outDir, address);
  write(`${outDir}/pages.json`, JSON.stringify(live.map((page) => page.address)));

  const chunks = chunkGraph(metafile, outDir);
  const chunksOf = (script: string) => [...reachedFrom(chunks, [script])].slice(1);
  const atStart = chunksOf("js/app.js");
  const blocks = chunksOf("js/blocks.js").filter((file) => !atStart.includes(file));
  const groups = groupPages(live, ({ address, file }) => [
    ...chunksOf(`js/${address}.js`).filter((chunk) => !atStart.includes(chunk) && !blocks.includes(chunk)),
    ...(areaStyles.has(areaOf(file)) ? [`${stylesheetOf(areaOf(file))}.css`] : []),
  ]);
  const later: Manifest["later"] = {};
  for (const [file, { later: parts }] of chunks) {
    if (!parts.length) continue;
    for (const part of parts) later[part] = chunksOf(part).filter((chunk) => !atStart.includes(chunk));
    // The app's own function tries again after a failure. Its name is as long, which keeps the source maps right.
    const script = readFileSync(`${outDir}/${file}`, "utf8");
    write(`${outDir}/${file}`, script.replace(/\bimport\("(?=\.)/g, 'demand("'));
  }
  const manifest: Manifest = { blocks: ["css/blocks.css", ...blocks], groups, later };
  writeHtml(target, "src/index.html", "index.html", [
    // Fetched at once, not only when the script that names them has been read.
    ...atStart.map((file) => `<link rel="modulepreload" href="${file}">`),
    `<script type="application/json" id="manifest">${JSON.stringify(manifest)}</script>`,
  ]);
}

const entries = (folder: string, pages: PageFile[]) =>
  Object.fromEntries(pages.map(({ address, file }) => [`${folder}/${address}`, file]));

const stylesheetOf = (area: string): string => `css/${area.replace("src/", "")}`;

/** An area's stylesheet starts with the styles of the areas that it imports from, so a page needs only one. */
function stylesByArea(graph: Graph, pages: string[]): Map<string, string[]> {
  const byArea = new Map<string, string[]>();
  for (const area of new Set(pages.map(areaOf))) {
    const ownPages = pages.filter((page) => areaOf(page) === area);
    const used = new Set([...reachedFrom(graph, ownPages, { later: true })].map(areaOf));
    const others = [...used].filter((other) => other !== area).sort();
    const styles = stylesIn(...[...others, area].filter((folder) => /^(src\/areas|test)\//.test(folder)));
    if (styles.length) byArea.set(area, styles);
  }
  return byArea;
}

/** For each built script what it imports. */
function chunkGraph({ outputs }: Metafile, outDir: string): Graph {
  const inBuild = (file: string) => relative(outDir, file).replaceAll("\\", "/");
  const graph: Graph = new Map();
  for (const [file, { imports }] of Object.entries(outputs)) {
    const of = (kind: string) => imports.filter((one) => one.kind === kind).map(({ path }) => inBuild(path));
    graph.set(inBuild(file), { now: of("import-statement"), later: of("dynamic-import") });
  }
  return graph;
}

function groupPages(pages: PageFile[], filesOf: (page: PageFile) => string[]): Manifest["groups"] {
  const groups = new Map<string, Manifest["groups"][number]>();
  for (const page of pages) {
    const files = filesOf(page);
    const group = groups.get(files.join()) ?? { files, pages: [] };
    group.pages.push(page.address);
    groups.set(files.join(), group);
  }
  return [...groups.values()];
}

/** A page without a compact variant is served as it is from where the compact one would lie. */
function reexportLive(outDir: string, address: string): void {
  const live = posix.relative(posix.dirname(`min/${address}`), `js/${address}.js`);
  write(`${outDir}/min/${address}.js`, `export * from "${live}";\nexport { default } from "${live}";\n`);
}

/** `npm run build [-- folder] [--source-maps]`: the build that is delivered. */
export async function main(args: string[]): Promise<void> {
  const outDir = args.find((arg) => !arg.startsWith("--")) ?? "dist";
  rmSync(outDir, { recursive: true, force: true });
  await build(outDir, { devTools: false, sourceMaps: args.includes("--source-maps") });
  console.log(`Built into ${outDir}/`);
}
