/** Finds the stylesheets by folder, so that nobody has to list a new one. */
import { resolve } from "node:path";
import type { Plugin } from "esbuild";
import { filesBelow } from "./pages";

export const stylesIn = (...folders: string[]): string[] =>
  folders.flatMap((folder) => filesBelow(folder, /\.css$/).map((file) => `${folder}/${file}`));

/** An entry point that joins the given stylesheets, in order. Needs the plugin `joinedStyles`. */
export const joined = (files: string[]): string => `styles:${files.join("|")}`;

export const joinedStyles: Plugin = {
  name: "joined-styles",
  setup(esbuild) {
    esbuild.onResolve({ filter: /^styles:/ }, ({ path }) => ({ path, namespace: "styles" }));
    esbuild.onLoad({ filter: /./, namespace: "styles" }, ({ path }) => {
      const files = path.slice("styles:".length).split("|");
      const contents = files.map((file) => `@import ${JSON.stringify(resolve(file))};`).join("\n");
      return { contents, loader: "css", resolveDir: process.cwd() };
    });
  },
};
