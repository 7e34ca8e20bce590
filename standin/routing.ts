/** Matches a request to its service. */
import { type EndpointKey, router } from "#core/router";

type Method = "GET" | "POST" | "PUT";
type Endpoint = EndpointKey | `${string}/${string}`;

/** An endpoint key or a literal path, with the method before it where it isn't the usual one. */
export type Where = Endpoint | `${Method} ${Endpoint}`;

export interface Address {
  method: string;
  path: string;
}

const paths: Record<string, string> = router;
const keys = new Map(Object.entries(paths).flatMap(([key, path]) => (path ? [[plainPath(path), key]] : [])));

export const keyAt = (path: string): string | undefined => keys.get(path);

export function addressOf(where: Where, usualMethod: string): Address {
  const [, method = usualMethod, endpoint = ""] = /^(?:([A-Z]+) )?(.*)$/.exec(where) ?? [];
  return { method, path: plainPath(paths[endpoint] ?? endpoint) };
}

/** Without its fixed query and with single slashes, as paths are compared. */
export function plainPath(path: string): string {
  return path.replace(/\?.*/, "").replace(/\/+/g, "/").replace(/^\//, "");
}

/** Without a method of its own, `where` means a call by any method. */
export function isMeant(where: Where, call: Address): boolean {
  const { method, path } = addressOf(where, call.method);
  return method === call.method && partsOf(path, call.path) !== undefined;
}

/** The values of the ":part" parameters, or undefined if the path doesn't match. */
export function partsOf(pattern: string, path: string): Record<string, string> | undefined {
  const wanted = pattern.split("/");
  const given = path.split("/");
  if (wanted.length !== given.length) return undefined;
  const parts: Record<string, string> = {};
  for (const [index, segment] of wanted.entries()) {
    if (segment.startsWith(":")) parts[segment.slice(1)] = decodeURIComponent(given[index]!);
    else if (segment !== given[index]) return undefined;
  }
  return parts;
}
