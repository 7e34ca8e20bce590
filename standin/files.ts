/** Serves the built app. Its pages carry their content policy themselves. */
import { createReadStream, type Stats } from "node:fs";
import { stat } from "node:fs/promises";
import type { IncomingMessage, ServerResponse } from "node:http";
import { extname, resolve, sep } from "node:path";
import { pipeline } from "node:stream/promises";
import { createGzip } from "node:zlib";

const TEXT_TYPES: Record<string, string> = {
  ".html": "text/html",
  ".js": "text/javascript",
  ".css": "text/css",
  ".json": "application/json",
  ".map": "application/json",
  ".svg": "image/svg+xml",
  ".txt": "text/plain",
};

const BINARY_TYPES: Record<string, string> = {
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".jpeg": "image/jpeg",
  ".gif": "image/gif",
  ".webp": "image/webp",
  ".ico": "image/x-icon",
  ".woff": "font/woff",
  ".woff2": "font/woff2",
  ".ttf": "font/ttf",
};

/** The company's host also serves the app below this folder, which shared links name. */
const WEB_ROOT = /^\/reze-web\//;

/** Any other file name stays the same from build to build, so every copy is checked before it is used. */
const NAMED_BY_HASH = /\/(js\/parts|css\/files)\/[^/]+$/;

/** False when the app has no such file. */
export async function serveFile(
  appDir: string,
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
) {
  if (request.method !== "GET" && request.method !== "HEAD") return false;
  const file = resolve(
    appDir,
    `./${decoded(path).replace(WEB_ROOT, "/")}`,
    path.endsWith("/") ? "index.html" : "",
  );
  const details = file.startsWith(resolve(appDir) + sep)
    ? await stat(file).catch(() => undefined)
    : undefined;
  if (!details?.isFile()) return false;

  const extension = extname(file).toLowerCase();
  const textType = TEXT_TYPES[extension];
  const isZipped = textType !== undefined && /\bgzip\b/.test(String(request.headers["accept-encoding"]));
  const version = versionOf(details);
  response.setHeader(
    "Content-Type",
    textType ? `${textType}; charset=utf-8` : (BINARY_TYPES[extension] ?? "application/octet-stream"),
  );
  response.setHeader("Cache-Control", NAMED_BY_HASH.test(path) ? "max-age=31536000, immutable" : "no-cache");
  response.setHeader("ETag", version);
  response.setHeader("Vary", "Accept-Encoding");
  if (request.headers["if-none-match"] === version) {
    response.writeHead(304).end();
  } else if (request.method === "HEAD") {
    response.end();
  } else if (isZipped) {
    response.setHeader("Content-Encoding", "gzip");
    await pipeline(createReadStream(file), createGzip(), response).catch(unlessBrowserLeft);
  } else {
    await pipeline(createReadStream(file), response).catch(unlessBrowserLeft);
  }
  return true;
}

/** A page may be closed while it is still fetching files. */
function unlessBrowserLeft(failure: NodeJS.ErrnoException): void {
  if (failure.code !== "ERR_STREAM_PREMATURE_CLOSE") throw failure;
}

const versionOf = ({ mtimeMs, size }: Stats): string => `W/"${mtimeMs.toString(36)}-${size.toString(36)}"`;

function decoded(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return path;
  }
}
