/** Page addresses such as "pages/clientele?id=7", with or without ".html", and their comparison. */
import type { PageUrl } from "#screen/links";

export interface Address {
  /** "pages/clientele": the page's file, without extension and query. */
  path: string;
  query: Record<string, string>;
}

export function parseAddress(url: string): Address {
  const [path = "", search = ""] = url.split(/\?(.*)/s);
  return {
    path: path.replace(/^(\.?\/)+/, "").replace(/\.html$/, ""),
    query: Object.fromEntries(new URLSearchParams(search)),
  };
}

/** True when `url` leads to `page`, whatever their queries are. */
export const samePage = (url: string | null | undefined, page: PageUrl): boolean =>
  parseAddress(url ?? "").path === parseAddress(page).path;
