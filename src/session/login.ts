/** The public interface of the login: its screen, logging in and logging out. */
import { appContext } from "#core/config";
import { sessionHooks } from "#core/envelope";
import { loginSuccAndGoHomePage } from "#session/login/authorization";
import { execLogin } from "#session/login/flow";
import { renderAccount } from "#session/login/form";
import { showhome } from "#session/login/home";
import { reloginFunction } from "#session/login/renewal";
import { clear, followOtherTabs, getQuitAction, outLogin } from "#session/login/sessionEnd";
import { steps } from "#session/steps";
import "#session/password/firstLogin";
import "#session/password/open";

export { showhome } from "#session/login/home";
export { openLogin } from "#session/login/loginPopup";
export { passiveLoginOut } from "#session/login/sessionEnd";

/** Once, at the start of the app. */
export function installLogin(): void {
  Object.assign(steps, { execLogin, loginSuccAndGoHomePage, outLogin });
  Object.assign(sessionHooks, { reloginFunction, getQuitAction });
  Object.assign(appContext, { showhome, clear });
  followOtherTabs();
  void renderAccount();
}
