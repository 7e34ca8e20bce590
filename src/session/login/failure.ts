/** Why a login gets no further. Whoever has tapped the button is never left without a word. */
import { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { LoginCancelled } from "#session/login/cancellation";

export const LOGIN_FAILED = "登录失败，请检查网络是否正常";

/** In the service's own words, else that the network is to blame. */
export function reportLoginFailure(failure: unknown): void {
  if (failure instanceof LoginCancelled) return;
  const { kind, text } = failure instanceof ServiceError ? failure : {};
  if (!kind) reportError(failure);
  if (kind === "timeout") toast("登录超时，请检查网络后重试");
  else if (text) toast(text);
  else toast(LOGIN_FAILED, "error");
}
