/** What both registrations share: the way back to the login. */

import { type Device, type RegistrationRecord, register } from "#areas/registration/registration";
import { appContext } from "#core/config";
import { type BackRule, Page } from "#screen/page";
import { goBack, mainView } from "#screen/stack";
import { openLogin } from "#session/login";
import { form as loginForm } from "#session/login/form";

export abstract class RegistrationPage<Q extends object = object> extends Page<Q> {
  override backRule(): BackRule {
    return { action: () => this.leave() };
  }

  protected leave(): void {
    if (appContext.token) void goBack();
    else backToLogin();
  }
}

/** The page is closed behind the login, which drops its input and timers. */
export function backToLogin(): void {
  openLogin();
  mainView()?.clear();
}

/** Creates the account and prefills the login with its name. */
export async function createAccount(record: RegistrationRecord, device?: Device): Promise<void> {
  await register(record, device);
  Object.assign(loginForm, { username: record.accountInfo.cUserName, password: "" });
}
