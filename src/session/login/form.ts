/**
 * The login screen's state, which outlives the screen, and the list of previous accounts. Local storage holds only
 * their names. A remembered password is kept in the phone's secure store; a browser has none and remembers no password.
 */
import { getValueFromLocalStorage, parseJSON, setValueToLocalStorage, writeJSON } from "#core/storage";
import { shell, withTimeout } from "#phone/shell";

export const form = {
  username: "",
  password: "",
  /** The box 记住密码. */
  remember: false,
  /** The account name typed at the last successful login. */
  account: "",
  /** Number of logins in progress; the button is busy meanwhile. */
  working: 0,
  /** Re-renders the login screen if it is open. */
  render(): void {},
};

/** Keeps the login button busy until the step has settled. */
export async function whileWorking(step: () => Promise<void>): Promise<void> {
  form.working++;
  form.render();
  try {
    await step();
  } finally {
    form.working--;
    form.render();
  }
}

/* ---------- The remembered account ---------- */

export interface Credentials {
  account: string;
  password: string;
}

/** Fills the form at the start of the app. */
export async function renderAccount(): Promise<void> {
  form.remember = getValueFromLocalStorage("finalRembAccount") === "true";
  if (form.remember) {
    const known = parseJSON<{ account?: string }>(getValueFromLocalStorage("preAccounts"));
    form.username = known?.account ?? "";
  } else clearAccount();
  form.username = accountNames().at(-1) ?? form.username;
  form.render();

  const remembered = form.remember ? await rememberedLogin() : undefined;
  // Don't overwrite what the user has typed meanwhile.
  if (remembered?.account !== form.username || form.password) return;
  form.password = remembered.password;
  form.render();
}

/** Forgets the remembered account. With `isClearValue`, also resets the password field and the checkbox. */
export function clearAccount(isClearValue = false): void {
  localStorage.removeItem("finalRembAccount");
  localStorage.removeItem("preAccount");
  void keep(undefined);
  if (!isClearValue) return;
  form.password = "";
  form.remember = false;
  form.render();
}

/** Called when the login button is pressed: stores the account, and the password only if the user opted in. */
export function preStoreAccount(account: string, password: string): void {
  writeJSON("preAccount", { account });
  writeJSON("preAccounts", { account });
  void keep(form.remember ? { account, password } : undefined);
}

/** Clears the old password from the form and the secure store after a password change. */
export function forgetPassword(): void {
  form.password = "";
  void keep(undefined);
  form.render();
}

/** The credentials for a silent re-login; undefined in a browser or if the store doesn't respond. */
export async function rememberedLogin(): Promise<Credentials | undefined> {
  try {
    const text = await withTimeout(
      shell()?.secureStore.read("rememberedLogin") ?? Promise.resolve(undefined),
    );
    return parseJSON<Credentials>(text ?? null);
  } catch (failure) {
    console.error("remembered login not read", failure);
    return undefined;
  }
}

/** A failure is only logged: at worst the user types the password again. */
async function keep(credentials: Credentials | undefined): Promise<void> {
  const store = shell()?.secureStore;
  try {
    if (credentials) await store?.put("rememberedLogin", JSON.stringify(credentials));
    else await store?.remove("rememberedLogin");
  } catch (failure) {
    console.error("remembered login not kept", failure);
  }
}

/* ---------- The names to choose from ---------- */

/** The latest one last. */
export const accountNames = (): string[] =>
  (getValueFromLocalStorage("accountList") ?? "").split("|").filter(Boolean);

const storeNames = (names: string[]): void => setValueToLocalStorage("accountList", names.join("|"));

export const dropName = (name: string): void => storeNames(accountNames().filter((one) => one !== name));

/** After a login whose user wants to be remembered. */
export function addName(name: string): void {
  if (name && !name.includes("|")) storeNames([...accountNames().filter((one) => one !== name), name]);
}
