/**
 * Finds the class behind a page address. Pages are built apart from the start script and fetched when they
 * are first opened, from `js/` or, with the compact switch on, from `min/`.
 */
import { rest } from "#core/config";
import { parseAddress } from "#screen/address";
import { fetchFiles, filesOfPage } from "#screen/manifest";
import type { PageClass } from "#screen/page";

const found = new Map<string, PageClass>();
const failures = new Map<string, number>();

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
  await fetchFiles([file, ...filesOfPage(pathOf(url))!]);
  // A browser remembers a module whose import failed; another address makes it try again.
  const again = failures.has(file) ? `?again=${failures.get(file)}` : "";
  try {
    const module = (await import(new URL(file + again, document.baseURI).href)) as { default: PageClass };
    found.set(file, module.default);
    return module.default;
  } catch (failure) {
    failures.set(file, (failures.get(file) ?? 0) + 1);
    throw failure;
  }
}

const fileOf = (url: string): string => `${rest.isMin ? "min" : "js"}/${pathOf(url)}.js`;
