/**
 * Finds the class behind a page address. Pages are built apart from the start script and fetched when they
 * are first opened, from `js/` or, with the compact switch on, from `min/`.
 */
import { rest } from "#core/config";
import { parseAddress } from "#screen/address";
import { filesOfPage, importScript } from "#screen/manifest";
import type { PageClass } from "#screen/page";

const found = new Map<string, PageClass>();

/** Other spellings of an address. Two files whose names differ only in case can't lie side by side everywhere. */
const ALIASES = new Map([["pages/salesReportList", "pages/SalesReportList"]]);

function pathOf(url: string): string {
  const { path } = parseAddress(url);
  return ALIASES.get(path) ?? path;
}

/** Only pages that the build made are ever imported, whatever an address says. */
export const hasPage = (url: string): boolean => filesOfPage(pathOf(url)) !== undefined;

/** The class if it has been fetched before: such a page opens without waiting. */
export const knownPage = (url: string): PageClass | undefined => found.get(fileOf(url));

export async function loadPage(url: string): Promise<PageClass> {
  const file = fileOf(url);
  const known = found.get(file);
  if (known) return known;
  // A page without a compact variant is handed out by a script that imports the live one.
  const files = [...filesOfPage(pathOf(url))!, ...(rest.isMin ? [`js/${pathOf(url)}.js`] : [])];
  const { default: page } = (await importScript(file, files)) as { default: PageClass };
  found.set(file, page);
  return page;
}

const fileOf = (url: string): string => `${rest.isMin ? "min" : "js"}/${pathOf(url)}.js`;
