/** What the app, its worker and the standalone pages have in common in how they are built. */
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { readFile } from "node:fs/promises";
import { dirname } from "node:path";
import type { BuildOptions, Plugin } from "esbuild";
import { contentPolicy, type Settings } from "./settings";
import { styles } from "./styles";

export interface Target {
  outDir: string;
  settings: Settings;
  sourceMaps: boolean;
  /** Whether `?test` and the simulated phone are built in. */
  devTools: boolean;
}

export const bundlerOptions = (target: Target, plugins: Plugin[] = []) =>
  ({
    outdir: target.outDir,
    assetNames: "css/files/[name]-[hash]",
    bundle: true,
    target: ["chrome87", "safari15"],
    // `await` becomes `then`, through which src/core/owner.ts follows a page's code.
    supported: { "async-await": false },
    minify: true,
    charset: "utf8",
    sourcemap: target.sourceMaps && "linked",
    metafile: true,
    logLevel: "warning",
    logLimit: 10,
    // A group imports its modules only to place them, whether or not they have side effects.
    logOverride: { "ignored-bare-import": "silent" },
    loader: {
      ".woff": "file",
      ".woff2": "file",
      ".ttf": "file",
      ".png": "file",
      ".gif": "file",
      ".svg": "file",
    },
    external: ["../img/*"],
    define: { APP_HAS_DEV_TOOLS: String(target.devTools) },
    plugins: [styles, withSettings(target.settings), ...plugins],
  }) satisfies BuildOptions;

/** For a script that is one file without modules, and so runs wherever the app does. */
export const SINGLE_FILE = { format: "iife", inject: ["src/core/polyfills.ts"] } satisfies BuildOptions;

/** Puts the settings where the configuration declares them. With `define`, every module would import them. */
const withSettings = (settings: Settings): Plugin => ({
  name: "settings",
  setup(esbuild) {
    esbuild.onLoad({ filter: /src[\\/]core[\\/]config\.ts$/ }, async ({ path }) => {
      const text = await readFile(path, "utf8");
      const declaration = () => `const APP_SETTINGS = ${JSON.stringify(settings)};`;
      return { contents: text.replace(/^declare const APP_SETTINGS:.*;$/m, declaration), loader: "ts" };
    });
  },
});

/** Copies an HTML page into the build, with the content policy before anything loads and these tags added. */
export function writeHtml(target: Target, source: string, name: string, tags: string[], base = ""): void {
  const html = readFileSync(source, "utf8");
  const charset = /<meta charset=[^>]*>/;
  if (!charset.test(html) || !html.includes("</head>"))
    throw new Error(`${source} needs a <head> that starts with <meta charset="utf-8" />`);
  const policy = `<meta http-equiv="Content-Security-Policy" content="${contentPolicy(target.settings)}">`;
  const built = html
    .replace(charset, (tag) => `${tag}${policy}${base && `<base href="${base}">`}`)
    .replace("</head>", (end) => tags.join("") + end);
  write(`${target.outDir}/${name}`, built);
}

export function write(file: string, text: string): void {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, text);
}
