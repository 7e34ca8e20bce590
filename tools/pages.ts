/** Finds the pages among the sources and the addresses they are opened by. */
import { existsSync, readdirSync } from "node:fs";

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
const STANDALONE = /^(?:areas\/)?[^/]+\/(pages\/.+)\.html$/;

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
    if (/\/_|\.test\.ts$|\.d\.ts$/.test(file) || isStandalone(`${source}/${file}`)) continue;
    const [, compact, address = ""] = PAGE.exec(file) ?? [];
    pages[compact ? "compact" : "live"].push({ address, file: `${source}/${file}` });
  }
  refuseDoubles(pages.live);
  refuseDoubles(pages.compact);
  return pages;
}

/** The HTML pages that open without the app; see `standalone.ts`. */
export function findStandalonePages(source: string): PageFile[] {
  const pages = filesBelow(source, STANDALONE).map((file) => ({
    address: STANDALONE.exec(file)![1]!,
    file: `${source}/${file}`,
  }));
  refuseDoubles(pages);
  return pages;
}

/** True for the script and the styles of such a page. */
export const isStandalone = (file: string): boolean => existsSync(file.replace(/\.\w+$/, ".html"));

function refuseDoubles(pages: PageFile[]): void {
  const known = new Map<string, string>();
  for (const { address, file } of pages) {
    const other = known.get(address);
    if (other) throw new Error(`Two pages with the address ${address}: ${other} and ${file}`);
    known.set(address, file);
  }
}
