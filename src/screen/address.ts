/** Page addresses such as "pages/clientele?id=7", with or without ".html", and their comparison. */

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

/** True when both addresses name the same page; their queries do not count. */
export const samePage = (a: string, b: string): boolean => parseAddress(a).path === parseAddress(b).path;
