/** Builds the addresses of service requests. */
import { appContext, settings } from "#core/config";
import { notices } from "#core/notices";
import { isApp, isWeiXin } from "#core/platform";

/**
 * The full address of a service path, with `params` as its query. Some paths begin with a slash; many servers refuse an
 * address with two.
 */
export function getUrl(url: string, params?: object): string {
  if (!url) return url;
  deviceCode();
  const address = /^https?:\/\//i.test(url) ? url : `${serviceBase()}/${url.replace(/^\/+/, "")}`;
  const query = toQuery(params);
  if (!query) return address;
  return address + (address.includes("?") ? "&" : "?") + query;
}

/** A query fragment that repeats the key for every element. */
export function getArrParam(key: string, arr: readonly unknown[]): string {
  return arr.length ? arr.map((element) => pair(key, element)).join("&") : `${key}=`;
}

/** A persistent device id for browsers. Empty inside the app shell, where the phone has its own id. */
export function deviceCode(): string {
  if (!isApp() && !appContext.code) appContext.code = storedCode();
  return appContext.code ?? "";
}

function storedCode(): string {
  const fresh = `${Date.now()}|${Math.random()}`;
  const store = localStore();
  if (!store) notices.alert("手机系统版本太低了,无法使用本软件!");
  const known = store?.getItem("zkudid");
  if (known) return known;
  try {
    store?.setItem("zkudid", fresh);
  } catch {
    // Local storage is full: the id lasts for this run.
  }
  return fresh;
}

function localStore(): Storage | undefined {
  try {
    return globalThis.localStorage ?? undefined;
  } catch {
    return undefined;
  }
}

/**
 * The configured service URL. A plain browser on another host uses the page's own folder instead, where the web server
 * proxies the requests, unless the build allows it to cross origins.
 */
function serviceBase(): string {
  const { serviceUrl } = appContext;
  if (typeof location === "undefined") return serviceUrl;
  if (!serviceUrl) return location.origin;
  const isOwnHost = new URL(serviceUrl).host === location.host;
  if (settings.isCrossOrigin || isApp() || isWeiXin() || isOwnHost) return serviceUrl;
  return location.origin + location.pathname.replace(/\/[^/]*$/, "");
}

/** A field that is undefined is left out, as it is from a JSON body. */
function toQuery(params: object = {}): string {
  return Object.entries(params)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => pair(name, value))
    .join("&");
}

const pair = (name: string, value: unknown) => `${encode(name)}=${encode(value)}`;

/**
 * Percent-encodes everything but letters, digits and "-_.~", so what was typed arrives as it is. Only the wildcards
 * around a LIKE pattern come encoded already.
 */
function encode(value: unknown): string {
  // A lone surrogate, left when a text is cut at its maximum length, cannot be encoded.
  const text = String(value).replace(/\p{Surrogate}/gu, "\uFFFD");
  const [, pattern] = /^%25(.*)%25$/s.exec(text) ?? [];
  const encoded = encodeURIComponent(pattern ?? text).replace(
    /[!*'()]/g,
    (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`,
  );
  return pattern === undefined ? encoded : `%25${encoded}%25`;
}
