/** Finds the stylesheets by folder, so that nobody has to list a new one, and keeps them fit for old phones. */
import { existsSync, readFileSync } from "node:fs";
import { resolve } from "node:path";
import type { Plugin } from "esbuild";
import { filesBelow, isStandalone } from "./pages";

export const stylesIn = (...folders: string[]): string[] =>
  folders
    .filter((folder) => existsSync(folder))
    .flatMap((folder) => filesBelow(folder, /\.css$/).map((file) => `${folder}/${file}`))
    .filter((file) => !isStandalone(file));

/** An entry point that joins the given stylesheets, in order. Needs the plugin `styles`. */
export const joined = (files: string[]): string => `styles:${files.join("|")}`;

/** What Chrome 87 or Safari 15 would drop and so break a layout, each with what to write instead. */
const TOO_NEW: [RegExp, string][] = [
  [/:has\(/g, "set a class in the view"],
  [/:(is|where)\(/g, "list the selectors"],
  [/:not\([^()]*,/g, "chain them: :not(a):not(b)"],
  [/(?<![\w-])(translate|scale|rotate)\s*:/g, "use transform"],
  [/\d[dsl]v[hw]\b/g, "use vh, vw or %"],
  [/\b(color-mix|light-dark)\(/g, "use a custom property or rgb()"],
  [/@(container|layer|scope)\b|\bsubgrid\b/g, "use plain rules"],
  [/overflow(-[xy])?:\s*clip/g, "use overflow: hidden"],
  [/aspect-ratio:/g, 'give the element the class "fixed-ratio"'],
];

export function tooNewStyles(css: string): { line: number; text: string }[] {
  const code = css.replace(/\/\*.*?\*\//gs, (comment) => comment.replace(/[^\n]/g, ""));
  return TOO_NEW.flatMap(([pattern, advice]) =>
    [...code.matchAll(pattern)].map((match) => ({
      line: code.slice(0, match.index).split("\n").length,
      text: `"${match[0]}" is too new for the phones we support: ${advice}`,
    })),
  );
}

export const styles: Plugin = {
  name: "styles",
  setup(esbuild) {
    esbuild.onResolve({ filter: /^styles:/ }, ({ path }) => ({ path, namespace: "styles" }));
    esbuild.onLoad({ filter: /./, namespace: "styles" }, ({ path }) => {
      const files = path.slice("styles:".length).split("|");
      const contents = files.map((file) => `@import ${JSON.stringify(resolve(file))};`).join("\n");
      return { contents, loader: "css", resolveDir: process.cwd() };
    });
    esbuild.onLoad({ filter: /\.css$/, namespace: "file" }, ({ path }) => {
      if (path.includes("node_modules")) return undefined;
      const contents = readFileSync(path, "utf8");
      const errors = tooNewStyles(contents).map(({ line, text }) => ({
        text,
        location: { file: path, line },
      }));
      return { contents, loader: "css", errors };
    });
  },
};
