/**
 * Password reset by text message: first the phone number and its code, then the new password. Used by both the login
 * popup and `pages/forgetPwd`.
 */
import { html, type TemplateResult } from "lit-html";
import { reportFailure } from "#core/service";
import { toast } from "#screen/dialogs";
import type { Host } from "#screen/page";
import { button, content, formRow, navbar, section } from "#screen/views";
import { forgetPassword } from "#session/login/form";
import { fetchPublicKey } from "#session/login/publicKey";
import { Countdown } from "#session/password/countdown";
import { input, newPasswordInput } from "#session/password/input";
import { checkCode, findUserId, resetPassword, sendCode } from "#session/password/services";

const PHONE_LENGTH = 11;
const CODE_LENGTH = 4;

export interface ResetOptions {
  /** The name typed at the login, which may be the phone number. */
  username?: string;
  /** Back to the login. */
  leave(): void;
}

export class PasswordReset {
  private typed = { username: "", code: "", newPassword: "", repeatedPassword: "" };
  /** Who received the last code, and at which number. */
  private receiver?: { phone: string; userId: string };
  /** The code that the service has accepted, which allows one new password. */
  private accepted?: { userId: string; code: string };
  private wait: Countdown;

  constructor(
    private host: Host,
    private options: ResetOptions,
  ) {
    this.typed.username = options.username ?? "";
    this.wait = new Countdown(host, 60);
  }

  view(): TemplateResult {
    return this.accepted ? this.setnewpwdFormTpl() : this.forgetpwdFormTpl();
  }

  /** Goes back one step: from the new password to the code, from the code to the login. */
  back(): void {
    if (!this.accepted) this.options.leave();
    this.accepted = undefined;
    this.host.render();
  }

  private async requestCode(): Promise<void> {
    const phone = this.typed.username;
    if (phone.length !== PHONE_LENGTH) {
      toast("请输入合法手机号");
      return;
    }
    // Start before the reply, whatever it is, so that repeated taps can't send many messages.
    this.wait.start();
    this.host.render();
    try {
      const userId = await findUserId(phone);
      if (!userId) return void toast("没有绑定该手机号的账号");
      this.receiver = { phone, userId };
      await sendCode(userId);
    } catch (failure) {
      reportFailure(failure);
    }
  }

  private confirmCode(): void {
    const { receiver } = this;
    const { username: phone, code } = this.typed;
    if (phone.length !== PHONE_LENGTH || code.length < CODE_LENGTH) {
      toast("请输入合法手机号和验证码");
      return;
    }
    if (receiver?.phone !== phone) {
      toast("输入的手机号已变更，请重新发送验证码");
      return;
    }
    void this.host.write(async () => {
      await checkCode(receiver.userId, code);
      this.accepted = { userId: receiver.userId, code };
      this.emptyPasswords();
    });
  }

  private setPassword(): void {
    const { accepted } = this;
    const { newPassword, repeatedPassword } = this.typed;
    if (!accepted || !newPassword || newPassword !== repeatedPassword) {
      toast("两次输入的密码不一致，请重新输入");
      return;
    }
    void this.host.write(async () => {
      await resetPassword(accepted.userId, accepted.code, newPassword, await fetchPublicKey());
      toast("密码重置成功", "success");
      await new Promise((seen) => setTimeout(seen, 300));
      this.emptyPasswords();
      forgetPassword();
      this.options.leave();
    });
  }

  private emptyPasswords(): void {
    Object.assign(this.typed, { newPassword: "", repeatedPassword: "" });
  }

  private forgetpwdFormTpl(): TemplateResult {
    const phone = input({
      name: "username",
      into: this.typed,
      placeholder: "请输入账号绑定的手机号",
      type: "tel",
      autocomplete: "tel",
      typed: () => this.host.render(),
    });
    const hint = /\D/.test(this.typed.username) ? "请填写账号绑定的手机号" : undefined;
    const code = input({
      name: "code",
      into: this.typed,
      placeholder: "短信验证码",
      autocomplete: "one-time-code",
      keyboard: "numeric",
    });
    const getCode = this.wait.left
      ? html`<span class="get-code num">${this.wait.left}s</span>`
      : html`<button type="button" class="get-code" @click=${() => void this.requestCode()}>获取验证码</button>`;
    return this.form("找回密码", "下一步", () => this.confirmCode(), [
      formRow({ label: "手机号", field: phone, hint }),
      formRow({ label: "验证码", field: [code, getCode] }),
    ]);
  }

  private setnewpwdFormTpl(): TemplateResult {
    const password = newPasswordInput("newPassword", this.typed, "请输入新密码");
    const repeated = newPasswordInput("repeatedPassword", this.typed, "请再次输入新密码");
    return this.form("设置新密码", "确定", () => this.setPassword(), [
      formRow({ label: "新密码", field: password }),
      formRow({ label: "确认密码", field: repeated }),
    ]);
  }

  private form(title: string, step: string, confirm: () => void, fields: TemplateResult[]): TemplateResult {
    return html`
      ${navbar({ title, onLayerBack: () => this.back() })}
      ${content([section("", fields), button({ text: step, busy: this.host.isWriting, onClick: confirm })], "password-form")}`;
  }
}
