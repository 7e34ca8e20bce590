/** The footer of the login screen: entry points that need no password, and rarely used links. */
import { html, nothing } from "lit-html";
import { appContext } from "#core/config";
import { CookieParser } from "#core/storage";
import { shell } from "#phone/shell";
import { captions, toast } from "#screen/dialogs";
import { currentPage } from "#screen/stack";
import { localText } from "#session/localText";
import { form } from "#session/login/form";
import { steps } from "#session/steps";
import { openWithoutTab, renderTabBar } from "#session/tabs";

const LANGUAGES = { "zh-cn": "简体中文", "zh-tw": "繁体中文", "en-us": "English" };

async function chooseLanguage(event: Event): Promise<void> {
  appContext.lang = (event.target as HTMLSelectElement).value;
  CookieParser.setCookie("langCode", appContext.lang);
  document.title = "Brisca";
  await applyLanguage();
}

/** Shows the login screen, the tab bar and the dialogs' buttons in the chosen language. */
export async function applyLanguage(): Promise<void> {
  const { runMessage, startMultilingual } = await import("#session/texts");
  await startMultilingual(captions);
  await runMessage();
  form.render();
  renderTabBar();
}

export function loginFoot(isHidden: boolean, closeLogin: () => void) {
  /** Opens a page instead of the login; the login stays if the page fails to load. */
  const leaveFor = (page: string) => async () => {
    await openWithoutTab(page);
    if (currentPage()) closeLogin();
  };
  const version = shell()?.runtime.version;
  return html`<footer class="login-foot ${isHidden ? "hide" : ""}" ?inert=${form.working > 0}>
    <nav class="clearfix bottom-btn">
      <button type="button" class="login-link login-register-btn" @click=${leaveFor("pages/registerNew")}>${localText("Login_login_000080", "注册账号")}</button>
      <button type="button" class="login-link J-forgetpwd" @click=${() => steps.openPasswordReset()}>${localText("Login_login_000090", "短信找回密码")}</button>
      <button type="button" class="login-link visitor-btn" @click=${() => toast("功能稍后开放！")}>${localText("Login_login_000100", "游客登录")}</button>
    </nav>
    <div class="login-small">
      <select id="picker-lang" aria-label="语言" @change=${chooseLanguage}>
        ${Object.entries(LANGUAGES).map(
          ([code, name]) =>
            html`<option value=${code} ?selected=${code === appContext.lang}>${name}</option>`,
        )}
      </select>
      <button type="button" class="border-lightestgray-u color-lightergray-u" @click=${leaveFor("pages/register")}>${localText("Login_login_000110", "旧版注册")}</button>
      ${version ? html`<span id="LoginVersion">v${version}</span>` : nothing}
    </div>
  </footer>`;
}
