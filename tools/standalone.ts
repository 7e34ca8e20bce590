/**
 * Builds the pages that open by themselves in any browser, without the app and its session, such as a shared link.
 * Such a page is an HTML file among an area's pages, with a script and optional styles of the same name:
 *
 *     src/areas/news/pages/external/story.html   →  pages/external/story.html
 *     src/areas/news/pages/external/story.ts
 *     src/areas/news/pages/external/story.css    may `@import "../../../../styles/base.css"`
 *
 * The build links both and adds the content policy. Relative addresses start at the app's root, as in the app.
 * The HTML states its limit in kB zipped, which the check enforces: `<meta name="size-limit" content="30" />`.
 * For an example see `test/build/pages/external/sample.html`.
 */
import { existsSync } from "node:fs";
import { build as bundle } from "esbuild";
import { bundlerOptions, SINGLE_FILE, type Target, writeHtml } from "./bundler";
import type { PageFile } from "./pages";

/** The REST client counts too: it would send the token of a session that this browser happens to hold. */
const SESSION = /^src\/(session\/|core\/spare\/rest\.ts)/;

export async function buildStandalone(target: Target, { address, file }: PageFile): Promise<void> {
  const [script, styles] = [file.replace(/html$/, "ts"), file.replace(/html$/, "css")];
  const hasStyles = existsSync(styles);
  const { metafile } = await bundle({
    ...bundlerOptions(target),
    ...SINGLE_FILE,
    entryPoints: (hasStyles ? [script, styles] : [script]).map((source) => ({ in: source, out: address })),
  });
  const bundled = Object.values(metafile.outputs).flatMap(({ inputs }) => Object.keys(inputs));
  const ofSession = bundled.find((input) => SESSION.test(input));
  if (ofSession)
    throw new Error(
      `${script} runs without a session but imports ${ofSession}; send requests with #core/exchange`,
    );

  const tags = [`<script defer src="${address}.js"></script>`];
  if (hasStyles) tags.unshift(`<link rel="stylesheet" href="${address}.css">`);
  writeHtml(target, file, `${address}.html`, tags, "../".repeat(address.split("/").length - 1));
}
