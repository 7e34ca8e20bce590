/** Weighs what a phone has to fetch before anybody can log in. */
import { readFileSync } from "node:fs";
import { gzipSync } from "node:zlib";
import type { Metafile } from "esbuild";
import { startScripts } from "./build";

export const LIMIT = { plain: 500, zipped: 140 };

export interface Weight {
  files: number;
  /** Kilobytes as built, and as sent by a server that compresses. */
  plain: number;
  zipped: number;
}

export function weigh(metafile: Metafile): Weight {
  const files = startScripts(metafile).map((file) => readFileSync(file));
  const kilobytes = (sizes: number[]) => Math.round(sizes.reduce((sum, size) => sum + size, 0) / 100) / 10;
  return {
    files: files.length,
    plain: kilobytes(files.map((file) => file.length)),
    zipped: kilobytes(files.map((file) => gzipSync(file).length)),
  };
}

export const tooHeavy = ({ plain, zipped }: Weight): boolean => plain > LIMIT.plain || zipped > LIMIT.zipped;

export const inWords = ({ files, plain, zipped }: Weight): string =>
  `${plain} kB (limit ${LIMIT.plain}), ${zipped} kB zipped (limit ${LIMIT.zipped}) in ${files} files before login`;
