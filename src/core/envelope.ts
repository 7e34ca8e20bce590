/**
 * Interprets service replies. Some are wrapped ({status, data, msg}); others are the payload itself. Either way, 500 or
 * 501 in `status` or `code` is a refusal, although the reply itself arrived as a success.
 */
import { readJSONText } from "#core/exchange";
import { notices } from "#core/notices";
import { isOff, isPresent } from "#core/nullable";
import { outlivePage } from "#core/owner";
import { asText } from "#core/texts";

/** The status fields of a reply; all other fields are payload. */
export interface Reply {
  status?: number | string;
  data?: unknown;
  code?: number | string;
  success?: number | string | boolean;
  msg?: string;
  message?: string;
  businessExceptionMsg?: string;
  [field: string]: unknown;
}

/** Callbacks for replies that end the session; the session layer sets them when it loads. */
export const sessionHooks = {
  /** The session has expired: one silent login. */
  reloginFunction() {},
  /** The account has logged in elsewhere: checks that, and logs out. */
  getQuitAction() {},
};

export type Verdict =
  | { is: "data"; data: unknown }
  | { is: "refusal"; reply: Reply; text: string }
  | { is: "sessionEnd"; reply: Reply };

/** Decides what a reply means. If it ends the current session, this also starts the re-login or the logout. */
export function judge(received: unknown, isStale = false): Verdict {
  const reply = typeof received === "string" ? readText(received) : received;
  const fields = asReply(reply);
  if (isBareRecord(fields)) return { is: "data", data: reply };
  const status = Number.parseInt(String(fields.status), 10);
  if (status === 1) return { is: "data", data: fields.data };
  if (status === 0) return { is: "refusal", reply: fields, text: asText(fields.msg) };
  if (isFailureCode(fields.code)) {
    return { is: "refusal", reply: fields, text: asText(fields.businessExceptionMsg) };
  }
  if (isFailureCode(fields.status)) return { is: "refusal", reply: fields, text: userText(fields) };
  if (checkSession(fields, isStale)) return { is: "sessionEnd", reply: fields };
  return { is: "data", data: reply };
}

/** An envelope has no id, so this is a record, and its `status` and `code` are its own. */
const isBareRecord = (fields: Reply): boolean =>
  isPresent(fields["id"]) && !("data" in fields) && !userText(fields);

/** The workflow refuses with `success` 0 or false, as text or not, in a reply that is otherwise a success. */
export const saysNo = ({ success }: Reply): boolean => isOff(success);

const isFailureCode = (code: unknown): boolean => ["500", "501"].includes(String(code));

/** Plain text stays a string, and so does a numeric id, which could lose its last digits as a number. */
function readText(text: string): unknown {
  const value = readJSONText(text);
  return value === undefined || typeof value === "number" ? text : value;
}

/**
 * Reacts to the codes that end a session. A stale reply is about an earlier session and triggers nothing. The reaction
 * goes on when the page whose request it was is left.
 */
export function checkSession(reply: Reply, isStale = false): "expired" | "takenOver" | undefined {
  const code = String(reply.code);
  if (code === "901") {
    if (!isStale) outlivePage(() => sessionHooks.reloginFunction());
    return "expired";
  }
  if (code === "902") {
    if (!isStale) outlivePage(() => sessionHooks.getQuitAction());
    return "takenOver";
  }
  return undefined;
}

export function showFailure(text: string): void {
  if (text) notices.toast(text, "error");
}

/** The reply as an object; `{}` for a primitive. */
export function asReply(reply: unknown): Reply {
  return typeof reply === "object" && reply !== null ? (reply as Reply) : {};
}

/** The user-facing message of a failed reply, or "". Beside a `businessExceptionMsg`, `message` is a technical one. */
export function userText(reply: Reply): string {
  return asText(reply.businessExceptionMsg) || asText(reply.message) || asText(reply.msg);
}
