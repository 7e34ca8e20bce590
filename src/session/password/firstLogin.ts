/**
 * The mandatory form shown when the platform refuses a default or expired password. It changes the password and logs in
 * with the new one.
 */
import { html } from "lit-html";
import { toast } from "#screen/dialogs";
import type { Layer } from "#screen/layer";
import { fillPopAlertInfo, promptButtons } from "#session/chooser/popAlertInfo";
import { form, preStoreAccount, whileWorking } from "#session/login/form";
import { fetchPublicKey } from "#session/login/publicKey";
import { newPasswordInput } from "#session/password/input";
import { passwordFault, SHORTEST } from "#session/password/rules";
import { changePassword, passwordChange } from "#session/password/services";
import { steps } from "#session/steps";

/** `encryptedPassword` is the refused one, as the login sent it. */
export function showFirstLoginPassword(username: string, encryptedPassword: string): void {
  new FirstLoginPassword(username, encryptedPassword);
}

class FirstLoginPassword {
  private typed = { newPassword: "", repeatedPassword: "" };
  private layer: Layer;

  constructor(
    private username: string,
    private oldPassword: string,
  ) {
    this.layer = fillPopAlertInfo({
      className: "first-password",
      view: (layer) => this.view(layer),
      onBackKey: () => this.layer.close(),
    });
  }

  private async confirm(): Promise<void> {
    const { newPassword, repeatedPassword } = this.typed;
    const fault = passwordFault(newPassword, repeatedPassword, SHORTEST);
    if (fault) return void toast(fault, "error");
    await this.layer.write(() => this.modifyPassword(newPassword));
  }

  private async modifyPassword(newPassword: string): Promise<void> {
    const change = passwordChange(this.username, this.oldPassword, newPassword, await fetchPublicKey());
    await changePassword(change);
    if (!this.layer.isOpen) return;
    this.layer.close();
    // The login goes on as if the new password had been typed there, and remembers it if that is wanted.
    form.password = newPassword;
    preStoreAccount(this.username, newPassword);
    void whileWorking(async () => {
      await toast("密码修改成功，正在登录请稍后", "tips");
      await steps.execLogin({ username: this.username, password: change.newPasswordBak });
    });
  }

  private view(layer: Layer) {
    return html`
      <h2 class="box-title">首次登录，请修改默认密码</h2>
      <div class="first-password-fields">
        ${newPasswordInput("newPassword", this.typed, "请输入新密码(数字和字母混合)")}
        ${newPasswordInput("repeatedPassword", this.typed, "请再确认新密码(数字和字母混合)")}
      </div>
      ${promptButtons(layer, () => this.confirm())}`;
  }
}

steps.showFirstLoginPassword = showFirstLoginPassword;
