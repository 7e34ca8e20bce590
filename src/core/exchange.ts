/** Sends one HTTP request with the session headers, body and timeout, and reports its outcome. */
import { appContext, DEFAULT_TIMEOUT, rest } from "#core/config";

export interface Request {
  method: "GET" | "POST" | "PUT";
  address: string;
  /** The request body; a GET has none. */
  params?: unknown;
  contentType?: string;
  /** Replaces the session headers. */
  headers?: Record<string, string>;
  /** POST only. The timeout also applies to later requests. */
  timeout?: number;
}

export interface Answer {
  address: string;
  /** "success": a reply with a success status. "error": a failure status, or no reply at all. */
  ending: "success" | "error" | "timeout";
  /** The HTTP status, 0 without a reply. */
  status: number;
  text: string;
  /** The request was sent under an earlier session, so its reply says nothing about the current one. */
  isStale?: boolean;
}

export const FORM = "application/x-www-form-urlencoded; charset=utf-8";
const JSON_TYPE = "application/json; charset=UTF-8";

/** Sends the request. Network failures resolve too; they never reject. */
export async function exchange(request: Request): Promise<Answer> {
  const { method, address, contentType = JSON_TYPE } = request;
  if (method === "POST") rest.TIMEOUT = request.timeout || DEFAULT_TIMEOUT;
  const headers = new Headers(request.headers ?? sessionHeaders());
  const init: RequestInit = { method, headers };
  if (method !== "GET") {
    headers.set("Content-Type", contentType);
    init.body = writeBody(request.params, contentType);
  }

  const { token } = appContext;
  const watch = new AbortController();
  const timer = setTimeout(() => watch.abort(), rest.TIMEOUT);
  try {
    const response = await fetch(address, { ...init, signal: watch.signal });
    const text = await response.text();
    const ending = response.ok ? "success" : "error";
    return { address, ending, status: response.status, text, isStale: token !== appContext.token };
  } catch {
    return { address, ending: watch.signal.aborted ? "timeout" : "error", status: 0, text: "" };
  } finally {
    clearTimeout(timer);
  }
}

/** Parses JSON; undefined if the text is invalid. */
export function readJSONText(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** The headers of every request in a session, including uploads. */
export function sessionHeaders(): Record<string, string> {
  const { token, tenantid } = appContext;
  return token ? { token, tenantid: tenantid ?? "" } : {};
}

/** The services decode "%26" in a body, and end a value at a bare "&". */
function writeBody(params: unknown, contentType: string): string | undefined {
  const isForm = contentType.includes("x-www-form-urlencoded");
  if (isForm && typeof params === "object") return formText(params ?? {});
  const text = isForm ? params : JSON.stringify(params);
  return text === undefined ? undefined : String(text).replaceAll("&", "%26");
}

function formText(record: object): string {
  const fields = Object.entries(record).map(([name, value]) => [name, String(value ?? "")]);
  return new URLSearchParams(fields).toString();
}
