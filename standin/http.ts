/** Reading requests as the company's services do. */
import type { IncomingMessage } from "node:http";
import type { Row } from "#standin/query";

/** Splits a request address by hand: some paths begin with "//", which an URL takes for a host. */
export function splitAddress(address: string): { path: string; query: Row } {
  const [path = "", ...query] = address.split("?");
  return { path, query: fields(new URLSearchParams(query.join("?"))) };
}

/** The body as a record, whichever way it was written. */
export async function readBody(request: IncomingMessage): Promise<Row> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk);
  const body = Buffer.concat(chunks);
  const type = request.headers["content-type"] ?? "";
  if (body.length === 0) return {};
  if (type.startsWith("multipart/")) {
    return fields(await new Response(body, { headers: { "content-type": type } }).formData());
  }
  if (type.includes("x-www-form-urlencoded")) return fields(new URLSearchParams(body.toString()));
  return JSON.parse(body.toString());
}

/** A name that comes several times becomes a list. */
function fields(entries: URLSearchParams | FormData): Row {
  const record: Row = {};
  for (const [name, value] of entries.entries()) {
    record[name] = name in record ? [record[name], value].flat() : value;
  }
  return record;
}
