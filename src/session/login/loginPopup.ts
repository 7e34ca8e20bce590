/** The login screen: it covers the pages whenever nobody is signed in. */

import { html, nothing } from "lit-html";
import { appContext } from "#core/config";
import { disownTask } from "#core/owner";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { icon, picture } from "#screen/icons";
import { type Layer, openLayer, openLayers } from "#screen/layer";
import { closePageOverlays } from "#screen/overlays";
import { mainView } from "#screen/stack";
import { button } from "#screen/views";
import { pressToLeave } from "#session/leaveApp";
import { localText } from "#session/localText";
import { loginStep } from "#session/login/cancellation";
import { reportLoginFailure } from "#session/login/failure";
import { loginFoot } from "#session/login/foot";
import {
  accountNames,
  clearAccount,
  dropName,
  form,
  preStoreAccount,
  whileWorking,
} from "#session/login/form";
import { encrypt, fetchPublicKey, loadCipher } from "#session/login/publicKey";
import { uncover } from "#session/startCover";
import { steps } from "#session/steps";
import { hasHeldPages, initApp } from "#session/tabs";

let layer: Layer | undefined;
/** Previous accounts for the dropdown. Empty if there is only one, which is prefilled. */
let names: string[] = [];
let isListOpen = false;
let isPasswordShown = false;
/** The keyboard takes half of a phone's screen, so the footer is hidden while typing. */
let isTyping = false;
const isDesktop = (): boolean => matchMedia("(pointer: fine)").matches;

/** Ends the pages of the session before, unless they are held. However often it is called, there is one login screen. */
export function openLogin(): void {
  disownTask();
  uncover();
  if (layer) return;
  if (hasHeldPages()) mainView()?.clear();
  else initApp();
  closeLayers();
  // Closing the welcome slides calls `openLogin` itself.
  if (layer) return;
  // Preload only: a failure is retried and reported when the password is encrypted.
  loadCipher().catch(() => {});
  names = accountNames().length > 1 ? accountNames() : [];
  isListOpen = isPasswordShown = isTyping = false;
  layer = openLayer({
    outlivesPage: true,
    kind: "cover",
    className: "popup-login",
    view,
    onBackKey: pressToLeave,
    onClose: () => {
      layer = undefined;
    },
  });
  form.render = () => layer?.render();
  takeFocus();
}

/** Layers that outlive a session: the agreement and the update offer. */
const LASTING = "#peopleassis, .updataVersion";

/** Closes the overlays left by an ended session. */
function closeLayers(): void {
  closePageOverlays();
  for (const left of [...openLayers()].reverse()) if (!left.el.matches(LASTING)) left.close();
}

/** Autofocus only on desktops; on a phone the keyboard would cover half the screen. */
function takeFocus(): void {
  if (!layer || openLayers().at(-1) !== layer || !isDesktop()) return;
  const [name, password] = layer.el.querySelectorAll("input");
  (name?.value ? password : name)?.focus();
}

export const closeLogin = (): void => layer?.close();

/** The login button's handler. */
export async function commonLogin(): Promise<void> {
  const { username, password } = form;
  if (form.working) return;
  if (!username || !password) return void toast("请输入用户名和密码！");
  preStoreAccount(username, password);
  await logInWith(username, password);
}

/** Settles when the login flow has ended, successfully or not. */
export async function logInWith(username: string, password: string): Promise<void> {
  disownTask();
  // An abandoned login leaves a token behind, which would make this one fail as an ended session.
  appContext.token = null;
  await whileWorking(async () => {
    const key = await loginStep(fetchPublicKey());
    await steps.execLogin({ username, password: encrypt(password, key), key: JSON.stringify(key) });
  }).catch(reportLoginFailure);
  takeFocus();
}

/* ---------- What the controls do ---------- */

/** Wraps a state change so that it re-renders the screen. */
const change = (step: () => void) => () => {
  step();
  form.render();
};

const typed = (field: "username" | "password") => (event: Event) => {
  form[field] = (event.target as HTMLInputElement).value;
  form.render();
};

const chooseAccount = (name: string) =>
  change(() => {
    isListOpen = false;
    Object.assign(form, { username: name, password: "" });
  });

const dropAccount = (name: string) =>
  change(() => {
    dropName(name);
    names = names.filter((one) => one !== name);
    isListOpen = names.length > 0;
  });

/** Enter in an input logs in; on a button it activates that button. */
function onKey(event: KeyboardEvent): void {
  if (event.key !== "Enter" || event.isComposing || !(event.target instanceof HTMLInputElement)) return;
  event.preventDefault();
  void commonLogin();
}

function onFocus({ type, target }: FocusEvent): void {
  const isInField = type === "focusin" && target instanceof HTMLInputElement;
  isTyping = isInField && shell() !== undefined && !isDesktop();
  // The list would hide the field below it.
  if (isInField) isListOpen = false;
  form.render();
}

function switchRemember(event: Event): void {
  form.remember = (event.target as HTMLInputElement).checked;
  if (!form.remember) clearAccount();
}

/* ---------- The screen ---------- */

const view = () => html`
  <div class="login-screen-content">
    <header class="login-brand"><img src=${picture("logo")} alt="" /><h1>${localText("Login_login_000010", "营销助手")}</h1></header>
    <form id="mylogin" @submit=${(event: Event) => event.preventDefault()} @keydown=${onKey}
      @focusin=${onFocus} @focusout=${onFocus}>
      <div class="login-fields" ?inert=${form.working > 0}>
        ${userName()}
        ${password()}
        <div class="login-options">
          <label id="remember-passWord" class="login-remember">
            <input type="checkbox" id="remember-checkbox" .checked=${form.remember} @change=${switchRemember} />${localText("Login_login_000040", "记住密码")}
          </label>
          <button type="button" class="login-link forget-password"
            @click=${() => steps.forgetPwdFunc(form.username)}>${localText("Login_login_000050", "忘记密码")}</button>
        </div>
      </div>
      ${button({
        text: form.working
          ? localText("Login_login_000070", "正在登录")
          : localText("Login_login_000060", "登录"),
        busy: form.working > 0,
        className: "submit",
        onClick: () => void commonLogin(),
      })}
    </form>
    ${loginFoot(isTyping, closeLogin)}
  </div>`;

const userName = () => html`
  <div class="login-field">
    <input type="email" name="username" placeholder=${localText("Login_login_000020", "请输入用户名")} aria-label="用户名" autocomplete="username"
      autocapitalize="none" spellcheck="false" enterkeyhint="go" .value=${form.username} @input=${typed("username")} />
    ${
      names.length
        ? fieldButton(isListOpen ? "icon-dropup" : "icon-dropdown", "用过的账号", () => {
            isListOpen = !isListOpen;
          })
        : form.username
          ? fieldButton("icon-loginclear", "清空", () => Object.assign(form, { username: "", password: "" }))
          : nothing
    }
    ${isListOpen ? accountList() : nothing}
  </div>`;

const accountList = () => html`
  <ul class="list-login">
    ${names.map(
      (name) => html`<li>
        <button type="button" class="accountItem" @click=${chooseAccount(name)}>${name}</button>
        <button type="button" class="value-clear" aria-label="删除${name}" @click=${dropAccount(name)}>${icon("icon-loginclear")}</button>
      </li>`,
    )}
  </ul>`;

const password = () => html`
  <div class="login-field">
    <input type=${isPasswordShown ? "text" : "password"} name="password" id="login-password" placeholder=${localText("Login_login_000030", "请输入密码")}
      aria-label="密码" autocomplete="current-password" autocapitalize="none" spellcheck="false" enterkeyhint="go"
      .value=${form.password} @input=${typed("password")} />
    ${
      form.password
        ? fieldButton(
            isPasswordShown ? "icon-show-password" : "eye_slash",
            isPasswordShown ? "隐藏密码" : "显示密码",
            () => {
              isPasswordShown = !isPasswordShown;
            },
          )
        : nothing
    }
  </div>`;

/** Not in the tab order, so that Tab goes from the name to the password. */
const fieldButton = (glyph: string, label: string, step: () => void) =>
  html`<button type="button" class="list-onOff" tabindex="-1" aria-label=${label} @click=${change(step)}>${icon(glyph)}</button>`;
