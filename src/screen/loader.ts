/**
 * Finds the class behind a page address. Pages are built apart from the start script and fetched when they
 * are first opened, from `js/` or, with the compact switch on, from `min/`.
 */
import { rest } from "#core/config";
import { parseAddress } from "#screen/address";
import type { PageClass } from "#screen/page";
import { UNAVAILABLE_PAGES } from "#screen/unavailablePages";

/** Every address the build made a page for. Only these are ever imported, whatever an address says. */
declare const APP_PAGES: string[];

const CONSTRUCTION_SITE = "pages/underConstruction";
const found = new Map<string, PageClass>();
let attempts = 0;

export const hasPage = (url: string): boolean => APP_PAGES.includes(parseAddress(url).path);

export const isUnavailable = (url: string): boolean =>
  !hasPage(url) && UNAVAILABLE_PAGES.some((path) => path === parseAddress(url).path);

/** The class if it has been fetched before: such a page opens without waiting. */
export const knownPage = (url: string): PageClass | undefined => found.get(fileOf(url));

export async function loadPage(url: string): Promise<PageClass> {
  const file = fileOf(url);
  const known = found.get(file);
  if (known) return known;
  // A browser remembers a module whose fetch failed; another address makes it try again.
  const again = attempts ? `?again=${attempts}` : "";
  try {
    const module = (await import(new URL(file + again, document.baseURI).href)) as { default: PageClass };
    found.set(file, module.default);
    return module.default;
  } catch (failure) {
    attempts += 1;
    throw failure;
  }
}

function fileOf(url: string): string {
  const { path } = parseAddress(url);
  return `${rest.isMin ? "min" : "js"}/${hasPage(url) ? path : CONSTRUCTION_SITE}.js`;
}
