/** What both registrations share: the way back to the login. */

import { type Device, type RegistrationRecord, register } from "#areas/registration/registration";
import { appContext } from "#core/config";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { openLogin } from "#session/login";
import { form as loginForm } from "#session/login/form";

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
  await register(record, device);
  Object.assign(loginForm, { username: record.accountInfo.cUserName, password: "" });
}
