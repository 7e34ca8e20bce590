/** What both registrations share: the way back to the login. */

import { type Device, type RegistrationRecord, register } from "#areas/registration/registration";
import { appContext } from "#core/config";
import { mayHaveArrived } from "#core/saveReply";
import { ServiceError } from "#core/service";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { openLogin } from "#session/login";
import { form as loginForm } from "#session/login/form";

const UNKNOWN = "未收到注册结果，账号可能已注册成功，请先尝试登录";

export abstract class RegistrationPage<Q extends object = object> extends Page<Q> {
  override backRule(): BackRule {
    return { action: () => this.leave() };
  }

  protected leave(): void {
    if (appContext.token) void goBack();
    // This also closes the page, with its input and timers.
    else openLogin();
  }
}

/** Creates the account and prefills the login with its name. */
export async function createAccount(record: RegistrationRecord, device?: Device): Promise<void> {
  const prefill = () => Object.assign(loginForm, { username: record.accountInfo.cUserName, password: "" });
  try {
    await register(record, device);
  } catch (failure) {
    if (!mayHaveArrived(failure)) throw failure;
    // A second try would only hear that the code has been used.
    prefill();
    throw new ServiceError("network", { message: UNKNOWN });
  }
  prefill();
}
