/** URL parameters. Values are returned raw, not decoded. */

/** Name and value; a value may itself hold "=". */
function splitPair(pair: string): [name: string, value: string] {
  const at = pair.indexOf("=");
  return at < 0 ? [pair, ""] : [pair.slice(0, at), pair.slice(at + 1)];
}

/** A parameter of the page's own address, found without regard to letter case; "" when there is none. */
export function getUrlParam(name: string, address: string = globalThis.location?.href ?? ""): string {
  const query = address.slice(address.indexOf("?") + 1);
  const pair = query
    .split("&")
    .map(splitPair)
    .find(([key]) => key.toLowerCase() === name.toLowerCase());
  return pair?.[1] ?? "";
}

/** All parameters of an address. */
export function getUrlParamObj(url: string): Record<string, string> {
  const query = url.includes("?") ? url.slice(url.indexOf("?") + 1) : "";
  return Object.fromEntries(query ? query.split("&").map(splitPair) : []);
}
