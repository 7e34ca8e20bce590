/** What both registrations share: the way back to the login. */

import { type Device, type RegistrationRecord, register } from "#areas/registration/registration";
import { appContext } from "#core/config";
import { sayIfUnsure } from "#core/saveReply";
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
  // After a lost answer a second try would only hear that the code has been used, so the text names the login.
  await sayIfUnsure(register(record, device), UNKNOWN);
  Object.assign(loginForm, { username: record.accountInfo.cUserName, password: "" });
}
