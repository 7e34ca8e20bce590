/**
 * Callback-style requests. Pages use `#core/service`, whose promises settle once; here the error callback may run twice
 * for one failure (status, then reply body), and not at all for an ended session.
 */
import { getUrl } from "#core/address";
import { cache } from "#core/cache";
import { rest } from "#core/config";
import { asReply, checkSession, judge, type Reply, showFailure } from "#core/envelope";
import { type Answer, exchange, readJSONText } from "#core/exchange";
import { notices } from "#core/notices";
import { messageOf } from "#core/texts";

export { type Reply, sessionHooks } from "#core/envelope";

/** "timeout", "parseerror" for a body that cannot be read, or "error". */
export type FailureStatus = "timeout" | "parseerror" | "error";

export interface GetOptions<T = unknown> {
  /** A service path or full URL. If missing, nothing is sent and no callback runs. */
  url: string | undefined;
  params?: object;
  success?: (data: T) => void;
  error?: (failure: FailureStatus | Reply) => void;
  /** Called for every failed request. */
  netError?: (transport: Answer, status: FailureStatus) => void;
  complete?: (ended: [transport: Answer, status: FailureStatus | "success"]) => void;
  /** A GET shows no preloader; with this flag `error` is also called for a lost connection. */
  showPreloader?: boolean;
}

export interface SendOptions<T = unknown> {
  url: string | undefined;
  params?: unknown;
  success?: (data: T) => void;
  error?: (failure: FailureStatus | Reply) => void;
  netError?: (address: string) => void;
  showPreloader?: boolean;
  contentType?: string;
}

export interface PostOptions<T = unknown> extends SendOptions<T> {
  /** Stays in force for later requests until the next post. */
  timeout?: number;
}

export function getJSON<T = unknown>(options: GetOptions<T>): void {
  const { url, params } = options;
  if (!url) return;
  const useCache = Boolean((params as { useCache?: unknown } | undefined)?.useCache);
  const cached = useCache ? freshEntry(url) : undefined;
  if (cached) guard(() => resultFactory(cached.data, options.success, options.error));
  else void read(url, useCache, options);
}

export function postData<T = unknown>(options: PostOptions<T>): void {
  if (options.url) void write("POST", options.url, options);
}

export function putData<T = unknown>(options: SendOptions<T>): void {
  if (options.url) void write("PUT", options.url, options);
}

/* ---------- Request methods ---------- */

async function read<T>(url: string, useCache: boolean, options: GetOptions<T>): Promise<void> {
  const answer = await exchange({ method: "GET", address: getUrl(url, options.params) });
  const reply = readJSONText(answer.text);
  const isUnreadable = answer.ending === "success" && reply === undefined;
  const status = isUnreadable ? "parseerror" : answer.ending;
  if (status === "success") {
    notices.hidePreloader();
    if (useCache) refreshEntry(url, reply);
    guard(() => resultFactory(reply, options.success, options.error, answer.isStale));
  } else {
    guard(() => {
      const hears = options.showPreloader || status === "timeout";
      notices.hidePreloader();
      if (hears) options.error?.(status);
      options.netError?.(answer, status);
      reportBody(url, answer, options.error);
      if (isUnreadable && !answer.text.trim()) options.success?.(undefined as T);
    });
  }
  guard(() => options.complete?.([answer, status]));
}

async function write<T>(method: "POST" | "PUT", url: string, options: PostOptions<T>): Promise<void> {
  const { params, contentType, timeout, showPreloader } = options;
  const address = getUrl(url);
  if (showPreloader) notices.showPreloader();
  const answer = await exchange({ method, address, params, contentType, timeout });
  const { ending, text } = answer;
  const isTimeout = ending === "timeout";
  if (method === "POST" || showPreloader || isTimeout) notices.hidePreloader();

  if (ending === "success") {
    try {
      resultFactory(JSON.parse(text.trim() || "{}"), options.success, options.error, answer.isStale);
    } catch (failure) {
      console.error(failure);
      showFailure(`${messageOf(failure)}url:${address}`);
    }
    return;
  }
  guard(() => {
    if (showPreloader || isTimeout) options.error?.(ending);
    options.netError?.(address);
    reportBody(url, answer, options.error, showFailure);
  });
}

/** The body of a failed request may say more than its status. */
function reportBody(
  url: string,
  answer: Answer,
  error?: (reply: Reply) => void,
  showMessage?: (text: string) => void,
): void {
  const body = readJSONText(answer.text);
  const reply = asReply(body);
  if (checkSession(reply, answer.isStale) === "expired") return;
  if (body !== undefined && error) error(body as Reply);
  else if (body !== undefined && showMessage) showMessage(String(reply.message ?? ""));
  else console.warn(`${url}发生http错误!`);
}

/** An exception in a caller's callback must not break the client. */
function guard(handle: () => void): void {
  try {
    handle();
  } catch (failure) {
    console.error(failure);
    if (rest.runtime.isDev) showFailure(messageOf(failure));
  }
}

/** Passes the reply to the success or error callback. Without an error callback, the service's message is shown. */
export function resultFactory<T>(
  data: unknown,
  success?: (data: T) => void,
  error?: (reply: Reply) => void,
  isStale = false,
): void {
  const verdict = judge(data, isStale);
  if (verdict.is === "data") success?.(verdict.data as T);
  if (verdict.is !== "refusal") return;
  if (error) error(verdict.reply);
  else showFailure(verdict.text);
}

/* ---------- Answers that stay fresh for a while ---------- */

interface CacheEntry {
  url: string;
  /** Seconds for which a cached reply stays fresh. */
  timeLength: number;
}

interface CachedReply {
  data: unknown;
  /** When it arrived, in milliseconds. */
  time: number;
}

/** Services whose plain replies may be cached; used only by a GET with `useCache`. */
export const urlCache: CacheEntry[] = [];

/** Replies are kept where the logout clears them. */
const nameOf = ({ url }: CacheEntry): string => `reply of ${url}`;

function freshEntry(url: string): CachedReply | undefined {
  const path = url.split("?")[0];
  const entry = urlCache.find((entry) => entry.url === path);
  const reply = entry && cache.get<CachedReply>(nameOf(entry));
  return reply && Date.now() - reply.time <= entry.timeLength * 1000 ? reply : undefined;
}

function refreshEntry(url: string, reply: unknown): void {
  const entry = urlCache.find((entry) => url.endsWith(entry.url));
  if (entry && asReply(reply).status === undefined)
    cache.set(nameOf(entry), { data: reply, time: Date.now() });
}
