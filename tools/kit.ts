/** Trims the widget kit to what this app uses: a phone reads all of it before the first paint. */
import { readdirSync, readFileSync } from "node:fs";
import { basename, join } from "node:path";
import type { Plugin } from "esbuild";

const WIDGETS = "node_modules/framework7/components";
/** The app uses the kit's light iOS theme. */
const OTHER_LOOKS = ["md", "dark"];

/** The kit computes palettes for a theme that this app never uses, which is most of its start-up time. */
export const iosColorsOnly: Plugin = {
  name: "ios-colors-only",
  setup(esbuild) {
    esbuild.onLoad({ filter: /framework7[\\/]shared[\\/]material-colors\.js$/ }, () => ({
      contents: `const palette = () => ({ "--f7-md-primary": "#000000" });
        export const materialColors = () => ({ light: palette(), dark: palette() });`,
    }));
  },
};

/** The app has its own page stack and bars, but the kit installs its router and bars whether used or not. */
export const withoutKitRouter: Plugin = {
  name: "without-kit-router",
  setup(esbuild) {
    const filter =
      /framework7[\\/].*[\\/](router|history|service-worker|view|view-class|navbar|subnavbar|toolbar)\.js$/;
    esbuild.onLoad({ filter }, ({ path }) => {
      const name = basename(path, ".js");
      if (name === "view-class") return { contents: "export default class {}" };
      // Links and pickers look for a view before they do without one.
      const create = name === "view" ? "create() { this.views = []; }" : "";
      return { contents: `export default { name: "${name}", ${create} };` };
    });
  },
};

/** Keeps the rules of the kit's stylesheet that something in this app can match. */
export const usedKitStyles: Plugin = {
  name: "used-kit-styles",
  setup(esbuild) {
    esbuild.onLoad({ filter: /framework7[\\/]framework7\.css$/ }, ({ path }) => {
      const known = knownWords();
      for (const look of OTHER_LOOKS) known.delete(look);
      const text = readFileSync(path, "utf8").replace(/\/\*.*?\*\//gs, "");
      return { contents: keepUsed(text, known), loader: "css" };
    });
  },
};

/** Classes come from our own sources, and from the widgets that these import. */
function knownWords(): Set<string> {
  const own = textOf("src");
  const imported = [...own.matchAll(/"framework7\/components\/([\w-]+)"/g)].map(([, name]) => name!);
  const widgets = ["app", "modal", ...imported].map((name) => textOf(join(WIDGETS, name)));
  return new Set([own, ...widgets].join("\n").match(/[\w-]+/g));
}

const textOf = (folder: string): string =>
  readdirSync(folder, { recursive: true, encoding: "utf8" })
    .filter((file) => /\.(ts|js|html)$/.test(file))
    .map((file) => readFileSync(join(folder, file), "utf8"))
    .join("\n");

/** Drops the rules of which every selector asks for a class that is not among the known words. */
export function keepUsed(styles: string, known: ReadonlySet<string>): string {
  const canMatch = (selector: string) =>
    (selector.match(/\.[a-z][\w-]*/gi) ?? []).every((name) => known.has(name.slice(1)));
  return rulesOf(styles)
    .map(({ head, body }) => {
      if (/^@(media|supports)/.test(head)) return `${head}{${keepUsed(body, known)}}`;
      if (head.startsWith("@")) return `${head}{${body}}`;
      // What a selector excludes, or offers as one choice of several, need not be there.
      const selectors = head.replace(/:(not|is)\(([^()]|\([^()]*\))*\)/g, "").split(",");
      return selectors.some(canMatch) ? `${head}{${body}}` : "";
    })
    .join("\n");
}

function rulesOf(styles: string): { head: string; body: string }[] {
  const rules = [];
  let [depth, start, open] = [0, 0, 0];
  for (let at = 0; at < styles.length; at++) {
    if (styles[at] === "{" && depth++ === 0) open = at;
    if (styles[at] !== "}" || --depth > 0) continue;
    rules.push({ head: styles.slice(start, open).trim(), body: styles.slice(open + 1, at) });
    start = at + 1;
  }
  return rules;
}
