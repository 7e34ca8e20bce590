/** Reports login failures, so that a tap on the button never fails silently. */
import { asReply } from "#core/envelope";
import type { EndpointKey } from "#core/router";
import { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { LoginCancelled } from "#session/login/cancellation";

export const LOGIN_FAILED = "登录失败，请检查网络是否正常";

/**
 * Names the service whose answer lacks one of these fields, for the developer who connects the services. The user only
 * reads that the login has failed.
 */
export function warnWithout(fields: readonly string[], service: EndpointKey, reply: unknown): void {
  const given = Object.keys(asReply(reply));
  const missing = fields.filter((field) => !given.includes(field));
  if (missing.length) console.warn(`${service} answers without "${missing}", but with "${given}"`);
}

/** Shows the service's message, or else a network error. */
export function reportLoginFailure(failure: unknown): void {
  if (failure instanceof LoginCancelled) return;
  const { kind, text } = failure instanceof ServiceError ? failure : {};
  if (!kind) reportError(failure);
  if (kind === "timeout") toast("登录超时，请检查网络后重试");
  else if (text) toast(text);
  else toast(LOGIN_FAILED, "error");
}
