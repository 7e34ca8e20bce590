/** The two ways to reset a password from the login: a popup and a page. */
import { openLayer } from "#screen/layer";
import { currentPage } from "#screen/stack";
import { closeLogin } from "#session/login/loginPopup";
import { PasswordReset } from "#session/password/reset";
import { steps } from "#session/steps";
import { openWithoutTab } from "#session/tabs";

/** Opens the reset by text message over the login. */
export function openPasswordReset(): void {
  let reset: PasswordReset | undefined;
  openLayer({
    outlivesPage: true,
    className: "password-reset",
    view: (layer) => {
      reset ??= new PasswordReset(layer, { leave: () => layer.close() });
      return reset.view();
    },
    onBackKey: () => reset?.back(),
  });
}

/** Opens the page for a forgotten password, which begins with the name typed so far. */
export async function forgetPwdFunc(username = ""): Promise<void> {
  await openWithoutTab("pages/forgetPwd", { username });
  if (currentPage()) closeLogin();
}

steps.openPasswordReset = openPasswordReset;
steps.forgetPwdFunc = forgetPwdFunc;
