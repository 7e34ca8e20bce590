/** Builds the app into a folder that any web server can hand out, or the phone's shell can pack. */
import { cpSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { readFile } from "node:fs/promises";
import { dirname, relative, resolve } from "node:path";
import { build as bundle, type Metafile, type Plugin } from "esbuild";
import { settings } from "#core/config";
import { usedKitStyles } from "./kitStyles";
import { findPages, type PageFile } from "./pages";
import { joined, joinedStyles, stylesIn } from "./styles";

const START = "src/session/start.ts";

/** With `testPages` it holds the pages below `test` too, on which blocks are tried out by themselves. */
export async function build(outDir: string, { testPages = false } = {}): Promise<Metafile> {
  const pages = findPages("src");
  if (testPages) pages.live.push(...findPages("test").live);
  const addresses = pages.live.map((page) => page.address);
  const { metafile } = await bundle({
    entryPoints: {
      "js/app": START,
      "js/darkroomWorker": "src/phone/photos/darkroomWorker.ts",
      "css/app": joined([
        "src/styles/app.css",
        ...stylesIn("src/session", "src/screen", "src/phone", "src/blocks", "src/areas"),
      ]),
      ...entries("js", pages.live),
      ...entries("min", pages.compact),
    },
    outdir: outDir,
    chunkNames: "js/parts/[hash]",
    assetNames: "css/files/[name]-[hash]",
    bundle: true,
    splitting: true,
    format: "esm",
    target: ["chrome87", "safari15"],
    // `await` becomes `then`, through which src/core/owner.ts follows a page's code.
    supported: { "async-await": false },
    minify: true,
    charset: "utf8",
    sourcemap: "linked",
    metafile: true,
    logLevel: "warning",
    logLimit: 10,
    loader: {
      ".woff": "file",
      ".woff2": "file",
      ".ttf": "file",
      ".png": "file",
      ".gif": "file",
      ".svg": "file",
    },
    external: ["../img/*"],
    plugins: [
      iosColorsOnly,
      usedKitStyles,
      joinedStyles,
      constants({ APP_SETTINGS: chosenSettings(), APP_PAGES: addresses }),
      startFirst([...pages.live, ...pages.compact]),
    ],
  }).catch(() => {
    throw new Error("The app was not built, for the reasons above.");
  });

  const compact = new Set(pages.compact.map((page) => page.address));
  for (const address of addresses) if (!compact.has(address)) handOutLive(outDir, address);
  write(`${outDir}/pages.json`, JSON.stringify(addresses));
  const html = readFileSync("src/index.html", "utf8");
  write(`${outDir}/index.html`, html.replace("</head>", `${preloads(metafile, outDir)}</head>`));
  if (existsSync("img")) cpSync("img", `${outDir}/img`, { recursive: true });
  return metafile;
}

/** The files the browser has to fetch before the start script runs, itself first. */
export function startScripts({ outputs }: Metafile): string[] {
  const files = new Set(Object.keys(outputs).filter((file) => file.endsWith("js/app.js")));
  for (const file of files)
    for (const { path, kind } of outputs[file]?.imports ?? [])
      if (kind === "import-statement") files.add(path);
  return [...files];
}

/** The app's own settings, each open to the environment: `serviceUrl` as APP_SERVICE_URL, `isMin` as APP_IS_MIN=true. */
function chosenSettings(): Record<string, string | boolean> {
  const chosen = Object.entries(settings).map(([name, usual]) => {
    const value = process.env[`APP_${name.replace(/[A-Z]/g, "_$&").toUpperCase()}`];
    return [name, value === undefined ? usual : typeof usual === "boolean" ? value === "true" : value];
  });
  return Object.fromEntries(chosen);
}

const entries = (folder: string, pages: PageFile[]) =>
  Object.fromEntries(pages.map(({ address, file }) => [`${folder}/${address}`, file]));

/**
 * The widget kit works out palettes for a look that this app never has: a fifth of the start script and most of
 * its running time. The colours of the look we do have are computed apart from them.
 */
export const iosColorsOnly: Plugin = {
  name: "ios-colors-only",
  setup(esbuild) {
    esbuild.onLoad({ filter: /framework7[\\/]shared[\\/]material-colors\.js$/ }, () => ({
      contents: `const palette = () => ({ "--f7-md-primary": "#000000" });
        export const materialColors = () => ({ light: palette(), dark: palette() });`,
    }));
  },
};

/**
 * Puts the build's constants where a module declares them. The bundler's own `define` would hand them to every
 * module, the worker's and the libraries' too.
 */
const constants = (values: Record<string, unknown>): Plugin => ({
  name: "constants",
  setup(esbuild) {
    esbuild.onLoad({ filter: /[\\/]src[\\/].*\.ts$/ }, async ({ path }) => {
      const text = await readFile(path, "utf8");
      const contents = text.replace(/^declare const (APP_\w+):.*;$/gm, (declaration, name) =>
        name in values ? `const ${name} = ${JSON.stringify(values[name])};` : declaration,
      );
      return contents === text ? undefined : { contents, loader: "ts" };
    });
  },
});

/**
 * Lets whatever is fetched later, pages and dynamic imports, import the start script first: it has long run by
 * then. So all that the start script holds is one file; else the bundler would cut it into a small file for each
 * set of later scripts that shares a module.
 */
function startFirst(pages: PageFile[]): Plugin {
  const files = new Set(pages.map((page) => resolve(page.file)));
  return {
    name: "start-first",
    setup(esbuild) {
      esbuild.onResolve({ filter: /./ }, async ({ path, kind, resolveDir, importer }) => {
        const isLater = kind === "dynamic-import" || (kind === "entry-point" && files.has(resolve(path)));
        if (!isLater) return undefined;
        const found = await esbuild.resolve(path, { kind: "import-statement", resolveDir, importer });
        if (found.errors.length) return found;
        const text = await readFile(found.path, "utf8");
        // An old-style module has no names that could be passed on.
        if (!/\bexport\b/.test(text)) return undefined;
        const hasDefault = /\bexport default\b|\bas default\b/.test(text);
        return { path: found.path, namespace: "later", pluginData: { hasDefault } };
      });
      esbuild.onLoad({ filter: /./, namespace: "later" }, ({ path, pluginData: { hasDefault } }) => {
        const [start, later] = [resolve(START), path].map((file) => JSON.stringify(file));
        const names = `export * from ${later}; ${hasDefault ? `export { default } from ${later};` : ""}`;
        return { contents: `import ${start}; ${names}`, resolveDir: process.cwd() };
      });
    },
  };
}

/** A page without a compact variant is handed out as it is where the compact one would lie. */
function handOutLive(outDir: string, address: string): void {
  const file = `${outDir}/min/${address}.js`;
  const live = relative(dirname(file), `${outDir}/js/${address}.js`);
  write(file, `export * from "${live}";\nexport { default } from "${live}";\n`);
}

/** Has the browser fetch the start script's parts at once, not when it has read the script that names them. */
function preloads(metafile: Metafile, outDir: string): string {
  const parts = startScripts(metafile).slice(1);
  return parts.map((file) => `<link rel="modulepreload" href="${relative(outDir, file)}">`).join("");
}

function write(file: string, text: string): void {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, text);
}

export async function main([outDir = "dist"]: string[]): Promise<void> {
  rmSync(outDir, { recursive: true, force: true });
  await build(outDir);
  console.log(`Built into ${outDir}/`);
}
