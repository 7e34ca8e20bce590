/**
 * The form that a login must pass when the platform refuses the password itself: a default one, or one that has
 * expired. It changes the password and logs in again with the new one.
 */
import { html } from "lit-html";
import { reportFailure } from "#core/service";
import { toast } from "#screen/dialogs";
import type { Layer } from "#screen/layer";
import { button } from "#screen/views";
import { fillPopAlertInfo } from "#session/chooser/popAlertInfo";
import { fetchPublicKey } from "#session/login/publicKey";
import { newPasswordInput } from "#session/password/input";
import { passwordFault, SHORTEST } from "#session/password/rules";
import { changePassword, type PasswordChange, passwordChange } from "#session/password/services";
import { type PublicKey, steps } from "#session/steps";

/** `encryptedPassword` is the refused one, as the login sent it; `key` encrypts the new one. */
export function showFirstLoginPassword(username: string, encryptedPassword: string, key?: PublicKey): void {
  new FirstLoginPassword(username, encryptedPassword, key);
}

class FirstLoginPassword {
  private typed = { newPassword: "", repeatedPassword: "" };
  private busy = false;
  private closed = false;
  private layer: Layer;

  constructor(
    private username: string,
    private oldPassword: string,
    private key?: PublicKey,
  ) {
    this.layer = fillPopAlertInfo({
      className: "first-password",
      view: () => this.view(),
      onBackKey: () => this.cancel(),
      onClose: () => {
        this.closed = true;
      },
    });
  }

  private cancel(): void {
    if (!this.busy) this.layer.close();
  }

  private async confirm(): Promise<void> {
    const { newPassword, repeatedPassword } = this.typed;
    const fault = passwordFault(newPassword, repeatedPassword, SHORTEST);
    if (fault) return toast(fault, "error");
    this.setBusy(true);
    try {
      // The key that came with the refusal may have been lost on the way.
      this.key ??= await fetchPublicKey();
      await this.modifyPassword(passwordChange(this.username, this.oldPassword, newPassword, this.key));
    } catch (failure) {
      reportFailure(failure);
    }
    this.setBusy(false);
  }

  private async modifyPassword(param: PasswordChange): Promise<void> {
    await changePassword(param);
    if (this.closed) return;
    this.layer.close();
    toast("密码修改成功，正在登录请稍后", "tips", () =>
      steps.execLogin({ username: param.identification, password: param.newPasswordBak }),
    );
  }

  private setBusy(busy: boolean): void {
    this.busy = busy;
    this.layer.draw();
  }

  private view() {
    return html`
      <h2 class="box-title">首次登录，请修改默认密码</h2>
      <div class="first-password-fields" ?inert=${this.busy}>
        ${newPasswordInput("newPassword", this.typed, "请输入新密码(数字和字母混合)")}
        ${newPasswordInput("repeatedPassword", this.typed, "请再确认新密码(数字和字母混合)")}
      </div>
      <footer class="box-buttons">
        ${button({ text: "取消", kind: "plain", disabled: this.busy, onClick: () => this.cancel() })}
        ${button({ text: "确定", busy: this.busy, onClick: () => void this.confirm() })}
      </footer>`;
  }
}

steps.showFirstLoginPassword = showFirstLoginPassword;
