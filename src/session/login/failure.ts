/** Reports login failures, so that a tap on the button never fails silently. */
import { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { LoginCancelled } from "#session/login/cancellation";

export const LOGIN_FAILED = "登录失败，请检查网络是否正常";

/** Shows the service's message, or else a network error. */
export function reportLoginFailure(failure: unknown): void {
  if (failure instanceof LoginCancelled) return;
  const { kind, text } = failure instanceof ServiceError ? failure : {};
  if (!kind) reportError(failure);
  if (kind === "timeout") toast("登录超时，请检查网络后重试");
  else if (text) toast(text);
  else toast(LOGIN_FAILED, "error");
}
