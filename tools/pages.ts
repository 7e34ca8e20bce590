/** Finds the pages among the sources and the addresses they are opened by. */
import { readdirSync } from "node:fs";

export interface PageFile {
  /** "pages/clientele", "corpPages/tree": the path below the area. */
  address: string;
  file: string;
}

export interface Pages {
  live: PageFile[];
  compact: PageFile[];
}

const PAGE = /^(?:areas\/)?[^/]+\/(min\/)?((?:pages|corpPages)\/.+)\.ts$/;

/** The files below a folder, with "/" between the parts, in a steady order. */
export function filesBelow(folder: string, wanted: RegExp): string[] {
  return readdirSync(folder, { recursive: true, encoding: "utf8" })
    .map((file) => file.replaceAll("\\", "/"))
    .filter((file) => wanted.test(file))
    .sort();
}

export function findPages(source: string): Pages {
  const pages: Pages = { live: [], compact: [] };
  for (const file of filesBelow(source, PAGE)) {
    if (/\/_|\.test\.ts$|\.d\.ts$/.test(file)) continue;
    const [, compact, address = ""] = PAGE.exec(file) ?? [];
    pages[compact ? "compact" : "live"].push({ address, file: `${source}/${file}` });
  }
  refuseDoubles(pages.live);
  refuseDoubles(pages.compact);
  return pages;
}

function refuseDoubles(pages: PageFile[]): void {
  const known = new Map<string, string>();
  for (const { address, file } of pages) {
    const other = known.get(address);
    if (other) throw new Error(`Two pages with the address ${address}: ${other} and ${file}`);
    known.set(address, file);
  }
}
