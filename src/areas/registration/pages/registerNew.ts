/** Registration in two steps, followed by the login or, for users who came by a link without the app, its download. */

import { html, type TemplateResult } from "lit-html";
import { AccountForm } from "#areas/registration/accountForm";
import { checkCode, isCode, isEmail, isMobile, sendCode } from "#areas/registration/registration";
import { createAccount, RegistrationPage } from "#areas/registration/registrationPage";
import { type NextStep, showSuccess } from "#areas/registration/success";
import { appContext, settings } from "#core/config";
import { isIOS } from "#core/platform";
import { reportFailure } from "#core/service";
import { toast } from "#screen/dialogs";
import type { BackRule } from "#screen/page";
import { openPage } from "#screen/stack";
import { button, content, formRow, loader, navbar, type Part, section } from "#screen/views";
import { pressToLeave } from "#session/leaveApp";
import { openLogin } from "#session/login";
import { logInWith } from "#session/login/loginPopup";
import { Countdown } from "#session/password/countdown";
import { input } from "#session/password/input";

/** The countdown's value one second after the tap. */
const MOST = 120;

export default class RegisterNewPage extends RegistrationPage<{ noback?: unknown }> {
  static override pageName = "RegisterNew";

  private readonly typed = { registernew_account: "", registernew_verification: "" };
  private mayGoOn = false;
  private readonly wait = new Countdown(this, MOST + 1);
  /** The verified contact; set when the first step is done. */
  private contact = "";
  private readonly account = new AccountForm("cPasswordConfirm");

  override backRule(): BackRule {
    return this.query.noback ? { action: pressToLeave } : super.backRule();
  }

  /* ---------- The contact and its code ---------- */

  private get mayGetCode(): boolean {
    const { registernew_account: contact } = this.typed;
    return isMobile(contact) || isEmail(contact);
  }

  private get isComplete(): boolean {
    return this.mayGetCode && isCode(this.typed.registernew_verification);
  }

  private readonly typedContact = (): void => {
    // A code typed before belongs to another contact, so a new contact never enables the next step.
    this.mayGoOn &&= this.isComplete;
    this.render();
  };
  private readonly typedCode = (): void => {
    this.mayGoOn = this.isComplete;
    this.render();
  };

  private async requestCode(): Promise<void> {
    this.wait.start();
    this.render();
    try {
      await sendCode(this.typed.registernew_account);
    } catch (failure) {
      reportFailure(failure);
      this.wait.stop();
    }
  }

  private async proveContact(): Promise<void> {
    const { registernew_account: contact, registernew_verification: code } = this.typed;
    await this.write(async () => {
      await checkCode(contact, code);
      this.contact = contact;
      this.account.typed[provenField(contact)] = contact;
    });
  }

  /* ---------- The account ---------- */

  private async register(): Promise<void> {
    if (!this.account.isRepeated) return void toast("两次密码输入不同", "error");
    await this.write(async () => {
      await createAccount(this.account.record(this.contact));
      showSuccess(this, this.query.noback ? download : this.login);
    });
  }

  private readonly login: NextStep = {
    text: "秒后自动登录",
    started: loader("正在登录"),
    start: async () => {
      const { cUserName, cPassword } = this.account.typed;
      await logInWith(cUserName, cPassword);
      if (!appContext.token) openLogin();
    },
  };

  view(): TemplateResult {
    const title = this.contact ? "设置账户信息" : "注册账号";
    return html`
      ${navbar({ title, back: !this.query.noback })}
      ${content(this.contact ? this.accountStep() : this.contactStep(), "password-form")}`;
  }

  private contactStep(): Part[] {
    const { typed, wait, mayGoOn, isWriting: busy } = this;
    const contact = input({
      id: "registernew_account",
      name: "registernew_account",
      into: typed,
      placeholder: "请输入手机号或邮箱",
      keyboard: "email",
      autocomplete: "tel",
      typed: this.typedContact,
    });
    const code = input({
      id: "registernew_verification",
      name: "registernew_verification",
      into: typed,
      placeholder: "请输入验证码",
      keyboard: "numeric",
      autocomplete: "one-time-code",
      typed: this.typedCode,
    });
    const getCode = wait.left
      ? html`<span class="get-code num">${Math.min(wait.left, MOST)}秒后重试</span>`
      : html`<button type="button" class="get-code" ?disabled=${!this.mayGetCode}
          @click=${() => this.requestCode()}>获取验证码</button>`;
    return [
      section("", [
        formRow({ label: "账号", field: contact }),
        formRow({ label: "验证码", field: [code, getCode] }),
      ]),
      button({ text: "下一步", disabled: !mayGoOn, busy, onClick: () => this.proveContact() }),
      html`<p class="register-terms">注册即表示同意<button type="button"
        @click=${() => openPage("pages/serviceTerms")}>《服务条款》</button></p>`,
    ];
  }

  private accountStep(): Part[] {
    const { account, isWriting: busy, contact } = this;
    return [
      ...account.view(provenField(contact), busy, () => this.render()),
      button({ text: "注册", disabled: !account.isFilled, busy, onClick: () => this.register() }),
    ];
  }
}

const provenField = (contact: string) => (isMobile(contact) ? "cMobile" : "cEmail");

/** The page may stay open when the app store opens. */
const openStore = (): void => location.assign(isIOS ? settings.iosAppUrl : settings.androidAppUrl);
const download: NextStep = {
  text: "后自动跳转到App下载中心",
  start: openStore,
  started: button({ text: "前往下载", onClick: openStore }),
};
