/**
 * How pages talk to the company's services:
 *
 *     const page = await get<Paged<Terminal>>("HTTP_POS_GETLIST", { page: 0, size: 10, search_LIKE_name: like(text) });
 *     await post("HTTP_POS_DELETE", { ids: terminal.id }, { form: true, showPreloader: true });
 *
 * A call resolves with the payload or rejects with a ServiceError; it never settles if its page is gone (see
 * `#core/owner`). An uncaught ServiceError is shown as a toast; `reportFailure` does the same for a caught one.
 */

import { getUrl } from "#core/address";
import { appContext, rest } from "#core/config";
import { asReply, checkSession, judge, type Reply, saysNo, showFailure, userText } from "#core/envelope";
import { type Answer, exchange, FORM, type Request, readJSONText } from "#core/exchange";
import { notices } from "#core/notices";
import type { Nullable, Received } from "#core/nullable";
import { currentOwner, currentWriter, type Owner, outlivePage, owned, untilGone } from "#core/owner";
import { type EndpointKey, router } from "#core/router";

/** A key of the endpoint table or, where a service has none, its path. */
export type Endpoint = EndpointKey | `${string}/${string}`;

export interface CallOptions {
  /** What follows the endpoint's path, one segment each: `["15", "rows"]` gives ".../15/rows". */
  path?: readonly (string | number)[];
  /** Blocks the screen with the waiting indicator until the call has settled. */
  showPreloader?: boolean;
}

export interface SendOptions extends CallOptions {
  /** Goes into the address, beside the body. */
  query?: object;
  /** Sends the record as form fields instead of JSON. */
  form?: boolean;
}

export interface PostOptions extends SendOptions {
  /** Milliseconds, 15000 by default. It also applies to later calls, until the next POST. */
  timeout?: number;
  /**
   * The call creates a record of which there may be several. If an earlier one of the same page got no answer, the user
   * is asked before it is sent again.
   */
  adds?: boolean;
  /** For services that refuse in a way of their own: throws if the reply is a refusal. */
  check?: (reply: unknown) => unknown;
}

/** One page of a list service's reply. */
export type Paged<T> = { content: T[]; totalElements: number; totalPages?: number };

export type FilterOperator = "EQ" | "NOTEQ" | "IN" | "NOTIN" | "LIKE" | "GTE" | "LT" | "LTE";

/** What every list service understands. The field path of a filter is dotted: `search_EQ_custDoc.id`. */
export type ListQuery = {
  /** 0 is the first page. */
  page?: number;
  size?: number;
  /** "<field>,asc" or "<field>,desc". */
  sort?: string;
  [filter: `search_${FilterOperator}_${string}`]: string | number | boolean | null | undefined;
};

/** For choices that have no next page: without a size, a service answers its first few records only. */
export const WHOLE_LIST = { page: 0, size: 999 } as const;

/**
 * Why a call failed. "network": no reply. "server": an error page, or another reply that isn't the service's own word.
 * "business": the service refused. "session": the session has ended, and the user is already being told. "declined":
 * the user has chosen not to send it; nobody reports that.
 */
export type FailureKind = "timeout" | "network" | "server" | "business" | "session" | "declined";

export class ServiceError extends Error {
  /** The service's message for the user, or "". */
  readonly text: string;

  constructor(
    readonly kind: FailureKind,
    /** The service's whole reply, an empty record when there was none. */
    readonly reply: Reply = {},
    /** The message for the user, where the reply has it in a place of its own. */
    text = userText(reply),
    /** The request never left the phone, or was turned down. */
    private readonly isUnstored = false,
  ) {
    super(text || kind);
    this.name = "ServiceError";
    this.text = kind === "session" ? "" : text;
  }

  /** See `mayHaveArrived` in `#core/saveReply`. */
  get mayHaveArrived(): boolean {
    const { kind, isUnstored, reply } = this;
    if (kind === "business" || kind === "declined" || isUnstored) return false;
    return kind !== "session" || !reply.code;
  }
}

/** The service has answered, and its answer is no. */
export const isRefusal = (failure: unknown): failure is ServiceError & { kind: "business" } =>
  failure instanceof ServiceError && failure.kind === "business";

/** The session has ended. The user may go on after logging in again, so a form in use has to stay. */
export const isSessionEnd = (failure: unknown): boolean =>
  failure instanceof ServiceError && failure.kind === "session";

export function get<T>(endpoint: Endpoint, params?: object, options: CallOptions = {}): Promise<Received<T>> {
  return call<Received<T>>("GET", endpoint, { ...options, query: params });
}

/** Gets one record that must exist: an empty reply is a failure, not a blank record. */
export async function getRecord<T>(
  endpoint: Endpoint,
  params?: object,
  options?: CallOptions,
): Promise<Nullable<T>> {
  const record = await get<T>(endpoint, params, options);
  if (!record) throw new ServiceError("server");
  return record;
}

export function post<T = unknown>(
  endpoint: Endpoint,
  params?: unknown,
  options: PostOptions = {},
): Promise<Received<T>> {
  return call<Received<T>>("POST", endpoint, options, params);
}

export function put<T = unknown>(
  endpoint: Endpoint,
  params?: unknown,
  options: SendOptions = {},
): Promise<Received<T>> {
  return call<Received<T>>("PUT", endpoint, options, params);
}

/** The value of a LIKE filter that finds `text` anywhere. */
export const like = (text: string): string => `%25${text}%25`;

/**
 * Shows why a call failed: the service's own message, or that the network or the server failed. `step` is put before
 * the reason, such as "审批失败:". Anything but a ServiceError is a bug and is reported as an uncaught error.
 */
export function reportFailure(failure: unknown, step = ""): void {
  if (!(failure instanceof ServiceError)) (globalThis.reportError ?? console.error)(failure);
  else if (failure.kind !== "declined" && (failure.kind !== "session" || isStillSignedIn(failure))) {
    const reason = failure.text || USUAL_TEXTS[failure.kind]?.();
    showFailure(reason ? step + reason : step.replace(/:$/, "") || rest.runtime.errorTips);
  }
}

/** A phone first has the takeover that a "902" reports confirmed. Until then the user knows nothing of it. */
const isStillSignedIn = ({ reply }: ServiceError): boolean =>
  String(reply.code) === "902" && Boolean(appContext.token);

const USUAL_TEXTS: Partial<Record<FailureKind, () => string>> = {
  timeout: () => rest.runtime.timeout,
  network: () => rest.runtime.netError,
  server: () => rest.runtime.noport,
};

/** Number of calls showing the waiting indicator; it stays until the last one ends. */
let blocking = 0;

/** Shows the waiting indicator until the returned function is called or the page is left. */
function blockScreen(): () => void {
  blocking++;
  notices.showPreloader();
  return untilGone(() => {
    if (--blocking === 0) notices.hidePreloader();
  });
}

/** The pages with a call that adds a record and got no answer: it may be stored. */
const unanswered = new WeakSet<Owner>();

/** For an answer that doesn't name the new record: the call counts as unanswered. */
export function doubtLastAnswer(): void {
  const owner = currentOwner();
  if (owner) unanswered.add(owner);
}

/**
 * Sends a call that adds a record. If the page may have added one before, the user is asked first, even if that was by
 * another call: an order that was submitted without an answer must not be saved as a second one.
 */
async function addOnce<T>(add: () => Promise<T>): Promise<T> {
  const owner = currentOwner();
  if (!owner) return add();
  if (unanswered.has(owner) && !(await askToRepeat())) throw new ServiceError("declined");
  try {
    const reply = await add();
    unanswered.delete(owner);
    return reply;
  } catch (failure) {
    if (failure instanceof ServiceError && failure.mayHaveArrived) unanswered.add(owner);
    throw failure;
  }
}

/** The waiting indicator would cover the question. */
async function askToRepeat(): Promise<boolean> {
  if (blocking) notices.hidePreloader();
  const isWanted = await notices.askCaution(
    "上次保存没有收到回复，可能已经保存成功。再次保存可能会重复。",
    "仍要保存",
  );
  if (blocking) notices.showPreloader();
  return isWanted;
}

/** Shows the waiting indicator while `action` runs. Unlike one shown by hand, it goes when the page is left. */
export const whileWaiting = <T>(action: () => Promise<T>): Promise<T> =>
  owned(() => {
    const unblock = blockScreen();
    return action().finally(unblock);
  });

function call<T>(
  method: Request["method"],
  endpoint: Endpoint,
  options: PostOptions,
  params?: unknown,
): Promise<T> {
  return owned(async () => {
    const owner = currentOwner();
    if (owner?.isHeld) throw new ServiceError("session", { code: "901" });
    const isInWrite = currentWriter() !== undefined;
    const start = () => {
      const unblock = options.showPreloader ? blockScreen() : undefined;
      // The request itself has no owner: a "901" starts a login that must not end with the page.
      return outlivePage(() =>
        send<T>(method, endpoint, options, params, owner !== undefined).catch((failure) => {
          if (isInWrite && failure instanceof ServiceError && failure.mayHaveArrived) owner?.answerLost?.();
          throw failure;
        }),
      ).finally(unblock);
    };
    return options.adds ? addOnce(start) : start();
  });
}

async function send<T>(
  method: Request["method"],
  endpoint: Endpoint,
  options: PostOptions,
  params: unknown,
  isOfPage: boolean,
): Promise<T> {
  const { query, timeout, form } = options;
  const path = servicePath(endpoint, options.path);
  if (!path) throw new ServiceError("server", {}, "", true);
  const address = getUrl(path, query);
  const { token } = appContext;
  try {
    const contentType = form ? FORM : undefined;
    const answer = await exchange({ method, address, params, contentType, timeout });
    // What one user asked for must not act, show or be stored under the next. A page that is still there when its
    // session has ended is held for its own user, and has to learn that its record is stored.
    if (token && token !== appContext.token && !isOfPage) throw new ServiceError("session");
    const reply = payload(answer, method === "GET" ? undefined : {});
    options.check?.(reply);
    return reply as T;
  } finally {
    // A reply also hides an indicator that a page showed manually, except for a PUT.
    if (!blocking && method !== "PUT") notices.hidePreloader();
  }
}

/** Empty for a service that the company does not offer. */
function servicePath(endpoint: Endpoint, segments: readonly (string | number)[] = []): string {
  const table: Partial<Record<string, string>> = router;
  const path = endpoint.includes("/") ? endpoint : table[endpoint];
  if (!path) return "";
  const [place = "", ...fixedQuery] = path.split("?");
  return [[place, ...segments.map(encodeURIComponent)].join("/"), ...fixedQuery].join("?");
}

function payload(answer: Answer, whenEmpty: unknown): unknown {
  // With a status from 400 to 499 the service has turned the request down, even if it gives the user no reason.
  const isUnstored = answer.isUnsent || (answer.status >= 400 && answer.status < 500);
  if (answer.ending === "timeout") throw new ServiceError("timeout", {}, "", isUnstored);
  if (answer.ending === "success" && !answer.text.trim()) return whenEmpty;
  const body = readJSONText(answer.text);
  if (body === undefined) {
    // Without its query, which may hold the session's token.
    console.warn(`${answer.address.split("?")[0]}发生http错误!`);
    throw new ServiceError(answer.status ? "server" : "network", {}, "", isUnstored);
  }
  if (answer.ending === "error") {
    const reply = asReply(body);
    if (checkSession(reply, answer.isStale)) throw new ServiceError("session", reply);
    // From 502 on it is a gateway that answers, and the service itself hasn't refused anything.
    const kind = userText(reply) && answer.status < 502 ? "business" : "server";
    throw new ServiceError(kind, reply, undefined, isUnstored);
  }

  const verdict = judge(body, answer.isStale);
  if (verdict.is === "sessionEnd") throw new ServiceError("session", verdict.reply);
  if (verdict.is === "refusal") {
    const { reply, text } = verdict;
    throw new ServiceError("business", reply, text || userText(reply));
  }
  const reply = asReply(verdict.data);
  if (saysNo(reply)) throw new ServiceError("business", reply);
  return verdict.data;
}
