/**
 * A session may end while its user fills in a form. The form waits below the login, and the same user goes on with it
 * after logging in again.
 */
import { appContext } from "#core/config";
import { getValueFromLocalStorage } from "#core/storage";
import { choiceKey } from "#session/chooser";
import { holdPages, resumePages } from "#session/tabs";

/**
 * The user with the current role, business unit and market area: in others the form could mean another record. Another
 * tab may have cleared or replaced what is stored about him.
 */
const user = (): string =>
  `${appContext.userId},${getValueFromLocalStorage(choiceKey(appContext.cUserName ?? undefined))}`;

/** To be called before the session is cleared. */
export const holdForm = (): void => holdPages(user());

export const resumeForm = (): boolean => resumePages(user());
