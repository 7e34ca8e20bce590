/** Weighs what a phone has to fetch: before the login, for a page of the app, and for a standalone page. */
import { readFileSync } from "node:fs";
import { gzipSync } from "node:zlib";
import type { Manifest } from "#screen/manifest";
import { filesBelow } from "./pages";

export const LIMIT = { plain: 400, zipped: 100, filesPerPage: 4 };

export interface Weight {
  /** Kilobytes as built, and as sent by a server that compresses. */
  plain: number;
  zipped: number;
}

const read = (folder: string, file: string): string => readFileSync(`${folder}/${file}`, "utf8");

function weigh(folder: string, files: string[]): Weight {
  const contents = files.map((file) => readFileSync(`${folder}/${file}`));
  const kilobytes = (parts: Buffer[]) => Math.round(Buffer.concat(parts).length / 100) / 10;
  return { plain: kilobytes(contents), zipped: kilobytes(contents.map((content) => gzipSync(content))) };
}

/** An HTML page with the scripts and stylesheets that it links. */
export function weighHtml(folder: string, page = "index.html"): Weight {
  const linked = [...read(folder, page).matchAll(/(?:src|href)="([^":]+\.(?:js|css))"/g)];
  return weigh(folder, [page, ...linked.map(([, file]) => file!)]);
}

/** Holds a built app against its limits. The text names what is over, or else the figures worth knowing. */
export function checkSizes(folder: string): { ok: boolean; text: string } {
  const faults: string[] = [];
  const { plain, zipped } = weighHtml(folder);
  const start = `${plain} kB (limit ${LIMIT.plain}), ${zipped} kB zipped (limit ${LIMIT.zipped}) before login`;
  if (plain > LIMIT.plain || zipped > LIMIT.zipped) faults.push(start);

  const manifest: Manifest = JSON.parse(
    /id="manifest">(.*?)<\/script>/.exec(read(folder, "index.html"))![1]!,
  );
  let heaviest = { address: "", zipped: 0 };
  for (const { files, pages } of manifest.groups) {
    if (files.length + 1 > LIMIT.filesPerPage)
      faults.push(`${pages[0]} fetches ${files.length + 1} files (limit ${LIMIT.filesPerPage})`);
    const shared = weigh(folder, files).zipped;
    for (const address of pages) {
      const zipped = Math.round(shared + weigh(folder, [`js/${address}.js`]).zipped);
      if (zipped > heaviest.zipped) heaviest = { address, zipped };
    }
  }

  for (const page of filesBelow(folder, /\/.*\.html$/)) {
    const limit = Number(/<meta name="size-limit" content="(\d+)"/.exec(read(folder, page))?.[1]);
    const { zipped } = weighHtml(folder, page);
    if (!limit) faults.push(`${page} needs <meta name="size-limit" content="…" />, in kB zipped`);
    else if (zipped > limit) faults.push(`${page} weighs ${zipped} kB zipped (limit ${limit})`);
  }

  const later = `blocks ${weigh(folder, manifest.blocks).zipped} kB, ${heaviest.address} ${heaviest.zipped} kB`;
  return { ok: faults.length === 0, text: faults.join("\n") || `${start}; then, zipped: ${later}` };
}
