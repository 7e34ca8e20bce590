/**
 * What the login screen holds. It lives as long as the app, while the screen itself comes and goes, and it knows
 * the accounts that were used before. Local storage keeps their names only: the one password that a user wants
 * remembered lies in the phone's secure store, and a browser, which has none, remembers none.
 */
import { getValueFromLocalStorage, parseJSON, setValueToLocalStorage, writeJSON } from "#core/storage";
import { shell, withTimeout } from "#phone/shell";

export const form = {
  username: "",
  password: "",
  /** The box 记住密码. */
  remember: false,
  /** Who was let in last, by the name he typed. */
  account: "",
  /** Logins under way, which the button shows; it takes no other tap meanwhile. */
  working: 0,
  /** Draws the login screen anew, where it is open. */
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
  // Whoever began to type meanwhile goes on undisturbed.
  if (remembered?.account !== form.username || form.password) return;
  form.password = remembered.password;
  form.render();
}

/** Forgets the remembered account; on demand also what the form shows of it, except the name. */
export function clearAccount(isClearValue = false): void {
  localStorage.removeItem("finalRembAccount");
  localStorage.removeItem("preAccount");
  void keep(undefined);
  if (!isClearValue) return;
  form.password = "";
  form.remember = false;
  form.render();
}

/** At the press of the login button: notes who logs in, and the password only if the user wants that. */
export function preStoreAccount(account: string, password: string): void {
  writeJSON("preAccount", { account });
  writeJSON("preAccounts", { account });
  void keep(form.remember ? { account, password } : undefined);
}

/** The password has been changed: the old one would only be refused, from the screen and from the store. */
export function forgetPassword(): void {
  form.password = "";
  void keep(undefined);
  form.render();
}

/** What a silent login can use; nothing in a browser, or when the store does not answer. */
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

/** A store that refuses costs the user nothing but typing the password the next time. */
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
