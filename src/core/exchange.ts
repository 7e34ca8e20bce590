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
  isStale: boolean;
  /** The request never left the phone. One without a body counts as sent, unless the phone was offline. */
  isUnsent: boolean;
}

export const FORM = "application/x-www-form-urlencoded; charset=utf-8";
const JSON_TYPE = "application/json; charset=UTF-8";

/** Sends the request. Network failures resolve too; they never reject. */
export function exchange(request: Request): Promise<Answer> {
  const { method, address, contentType = JSON_TYPE, headers = sessionHeaders() } = request;
  if (method === "POST") rest.TIMEOUT = request.timeout || DEFAULT_TIMEOUT;
  if (method === "GET") return transmit({ method, address, headers });
  const body = writeBody(request.params, contentType);
  return transmit({ method, address, headers: { ...headers, "Content-Type": contentType }, body });
}

interface Transmission {
  method: string;
  address: string;
  headers: Record<string, string>;
  body?: string | FormData;
  /** Milliseconds; the current timeout by default. */
  timeout?: number;
  /** Called with the share of the body that is out, from 0 to 1. */
  onProgress?: (share: number) => void;
}

/**
 * Whether this browser tells when a body is out. A shell that passes requests on may never do so, and then the missing
 * event means nothing.
 */
let tellsWhenSent = false;

/** Uses XMLHttpRequest because `fetch` tells neither the progress of an upload nor whether the body has left. */
export function transmit(transmission: Transmission): Promise<Answer> {
  const { method, address, headers, body, timeout = rest.TIMEOUT, onProgress } = transmission;
  const { token } = appContext;
  const request = new XMLHttpRequest();
  request.open(method, address);
  request.timeout = timeout;
  for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
  // The run's first save may be one without a connection, when this browser hasn't had to tell yet.
  const isOffline = !navigator.onLine;
  let isSent = !body && !isOffline;
  // Without a body a listener would only make a call to another origin ask for permission first.
  if (body) {
    request.upload.onload = () => {
      isSent = true;
      tellsWhenSent = true;
    };
    request.upload.onprogress = ({ loaded, total }) => onProgress?.(loaded / total);
  }
  return new Promise((resolve) => {
    const end = ({ type }: Event) => {
      const { status, responseText: text } = request;
      const hasSucceeded = status >= 200 && status < 300;
      const ending = type === "timeout" ? "timeout" : hasSucceeded ? "success" : "error";
      const isUnsent = status === 0 && !isSent && (tellsWhenSent || isOffline);
      resolve({ address, ending, status, text, isStale: token !== appContext.token, isUnsent });
    };
    Object.assign(request, { onload: end, onerror: end, ontimeout: end, onabort: end });
    request.send(body);
  });
}

/**
 * Parses JSON; undefined if the text is invalid. A whole number of more than 15 digits becomes a text: it is an id, and
 * as a number it would lose its last digits and name another record.
 */
export function readJSONText(text: string): unknown {
  try {
    return JSON.parse(/\d{16}/.test(text) ? text.replace(TEXT_OR_NUMBER, keepDigits) : text);
  } catch {
    return undefined;
  }
}

const TEXT_OR_NUMBER = /"[^"\\]*(?:\\.[^"\\]*)*"|-?\d[\d.eE+-]*/g;
const keepDigits = (token: string): string => (/^\d{16,}$/.test(token) ? `"${token}"` : token);

/** The headers of every request in a session, including uploads. */
export function sessionHeaders(): Record<string, string> {
  const { token, tenantid } = appContext;
  return token ? { token, tenantid: tenantid ?? "" } : {};
}

/** Some services end a value at a bare "&", so no body holds one. In JSON "\u0026" is the same sign to every parser. */
function writeBody(params: unknown, contentType: string): string | undefined {
  const isForm = contentType.includes("x-www-form-urlencoded");
  if (isForm && typeof params === "object") return formText(params ?? {});
  const text = isForm ? params : JSON.stringify(params);
  return text === undefined ? undefined : String(text).replaceAll("&", isForm ? "%26" : "\\u0026");
}

function formText(record: object): string {
  const fields = Object.entries(record).map(([name, value]) => [name, String(value ?? "")]);
  return new URLSearchParams(fields).toString();
}
