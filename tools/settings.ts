/** The settings of a build, and the content security policy that follows from them. */
import { settings as defaults } from "#core/config";

export type Settings = typeof defaults;

/** Each setting can come from the environment: `serviceUrl` as APP_SERVICE_URL, `isMin` as APP_IS_MIN=true. */
export function chosenSettings(): Settings {
  const chosen = Object.entries(defaults).map(([name, usual]) => {
    const value = process.env[`APP_${name.replace(/[A-Z]/g, "_$&").toUpperCase()}`];
    return [name, value === undefined ? usual : typeof usual === "boolean" ? value === "true" : value];
  });
  return Object.fromEntries(chosen);
}

export function contentPolicy(settings: Settings): string {
  const services = [settings.serviceUrl, settings.fileServiceUrl, settings.httpsServiceUrl];
  const sources = {
    "default-src": ["'self'"],
    "script-src": ["'self'", ...origins(settings.chatScriptUrl)],
    "style-src": ["'self'", "'unsafe-inline'"],
    "font-src": ["'self'", "data:"],
    "img-src": ["'self'", "data:", "blob:", ...origins(...services, settings.mapTileUrl)],
    "media-src": ["'self'", "blob:", ...origins(...services)],
    "connect-src": ["'self'", ...origins(...services, settings.mapServiceUrl)],
    // Pages outside the app are shown in a frame.
    "frame-src": ["https:", "http:"],
    "object-src": ["'none'"],
    "base-uri": ["'self'"],
  };
  return Object.entries(sources)
    .map(([directive, allowed]) => `${directive} ${allowed.join(" ")}`)
    .join("; ");
}

/** A relative address is covered by 'self'. A tile address may have a placeholder in its host: "{s}.tiles.cn". */
function origins(...addresses: string[]): string[] {
  const found = addresses.flatMap((address) => {
    const [, scheme = "", host] = /^(https?:)?\/\/([^/?#]+)/.exec(address) ?? [];
    return host ? `${scheme && `${scheme}//`}${host.replace(/^.*\}[^.]*/, "*")}` : [];
  });
  return [...new Set(found)];
}
