/** Ships only the icons that the app names: the whole icon font is a third of what the first start downloads. */
import { readdirSync, readFileSync } from "node:fs";
import { readFile } from "node:fs/promises";
import { createRequire } from "node:module";
import type { Plugin } from "esbuild";
import { Face, Font, Blob as FontBlob, Buffer as FontBuffer, shape } from "harfbuzzjs";

const require = createRequire(import.meta.url);
const toWoff2: (font: Uint8Array) => Promise<Uint8Array> = require("wawoff2/compress");

const SVGS = "node_modules/framework7-icons/svg";

export const usedIcons: Plugin = {
  name: "used-icons",
  setup(esbuild) {
    esbuild.onLoad({ filter: /Framework7Icons-Regular\.woff2$/ }, async ({ path }) => {
      const font = await readFile(path.replace(/woff2$/, "ttf"));
      return { contents: await toWoff2(await withGlyphs(font, namedIcons())), loader: "file" };
    });
  },
};

/** Any text in our sources that is also an icon's name counts, so an icon may be named in any way. */
export function namedIcons(): string[] {
  const known = new Set(readdirSync(SVGS).map((file) => file.replace(".svg", "")));
  const sources = readdirSync("src", { recursive: true, encoding: "utf8" }).filter((f) => f.endsWith(".ts"));
  const texts = sources.flatMap((file) => readFileSync(`src/${file}`, "utf8").match(/(?<=")\w+(?=")/g) ?? []);
  return [...new Set(texts)].filter((text) => known.has(text)).sort();
}

/** What we use of the library's module for subsets, which has no JavaScript interface of its own. */
interface Subsetter {
  memory: WebAssembly.Memory;
  _initialize(): void;
  malloc(size: number): number;
  hb_blob_create(data: number, length: number, mode: number, userData: number, destroy: number): number;
  hb_blob_get_data(blob: number, length: number): number;
  hb_blob_get_length(blob: number): number;
  hb_face_create(blob: number, index: number): number;
  hb_face_reference_blob(face: number): number;
  hb_set_add(set: number, value: number): void;
  hb_subset_input_create_or_fail(): number;
  hb_subset_input_unicode_set(input: number): number;
  hb_subset_input_glyph_set(input: number): number;
  hb_subset_input_set_flags(input: number, flags: number): void;
  hb_subset_or_fail(face: number, input: number): number;
}

const WRITABLE = 2;
/** Without it, the letters of the names would keep every icon whose name they can spell. */
const NO_LAYOUT_CLOSURE = 0x200;

/** An icon is a ligature of the letters of its name, so the letters stay, too. */
async function withGlyphs(font: Uint8Array<ArrayBuffer>, names: string[]): Promise<Uint8Array> {
  const wasm = await readFile(require.resolve("harfbuzzjs/dist/harfbuzz-subset.wasm"));
  const { instance } = await WebAssembly.instantiate(wasm);
  const hb = instance.exports as unknown as Subsetter;
  hb._initialize();
  const data = hb.malloc(font.byteLength);
  new Uint8Array(hb.memory.buffer).set(font, data);
  const face = hb.hb_face_create(hb.hb_blob_create(data, font.byteLength, WRITABLE, 0, 0), 0);

  const input = hb.hb_subset_input_create_or_fail();
  hb.hb_subset_input_set_flags(input, NO_LAYOUT_CLOSURE);
  for (const letter of new Set(names.join(""))) {
    hb.hb_set_add(hb.hb_subset_input_unicode_set(input), letter.codePointAt(0)!);
  }
  for (const glyph of glyphsOf(font, names)) hb.hb_set_add(hb.hb_subset_input_glyph_set(input), glyph);

  const subset = hb.hb_subset_or_fail(face, input);
  if (!subset) throw new Error("The icon font could not be reduced to the icons that the app uses.");
  const blob = hb.hb_face_reference_blob(subset);
  const start = hb.hb_blob_get_data(blob, 0);
  return new Uint8Array(hb.memory.buffer).slice(start, start + hb.hb_blob_get_length(blob));
}

function glyphsOf(data: Uint8Array<ArrayBuffer>, names: string[]): number[] {
  const font = new Font(new Face(new FontBlob(data.slice().buffer)));
  return names.map((name) => {
    const text = new FontBuffer();
    text.addText(name);
    text.guessSegmentProperties();
    shape(font, text);
    const glyphs = text.getGlyphInfos();
    if (glyphs.length !== 1) throw new Error(`The icon font has no icon "${name}".`);
    return glyphs[0]!.codepoint;
  });
}
