/**
 * A session may end while its user fills in a form. The form waits below the login, and the same user goes on with it
 * after logging in again.
 */
import { appContext } from "#core/config";
import { decodeBase64, getValueFromLocalStorage } from "#core/storage";
import { choiceKey } from "#session/chooser";
import { holdPages, resumePages } from "#session/tabs";

/** The user's role and area before he logged out in another tab, which removes them from the storage. */
let removedChoice: string | null = null;

export function keepRemovedChoice({ key, oldValue, newValue }: StorageEvent): void {
  if (key === ownChoiceKey() && oldValue && !newValue) removedChoice = decodeBase64(oldValue);
}

const ownChoiceKey = (): string => choiceKey(appContext.cUserName ?? undefined);

/**
 * The user with the current role, business unit and market area: in others the form could mean another record. Another
 * tab may have cleared or replaced what is stored about him.
 */
const user = (): string =>
  `${appContext.userId},${getValueFromLocalStorage(ownChoiceKey()) ?? removedChoice}`;

/** To be called before the session is cleared. */
export const holdForm = (): void => holdPages(user());

export const resumeForm = (): boolean => resumePages(user());
