import { html } from "lit-html";
import { asReply } from "#core/envelope";
import { isOn } from "#core/nullable";
import { reportFailure } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";
import { readLogin } from "#core/user";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { content, formRow, navbar, section } from "#screen/views";
import { forgetPassword } from "#session/login/form";
import { encrypt, fetchPublicKey } from "#session/login/publicKey";
import { input, newPasswordInput } from "#session/password/input";
import { passwordFault } from "#session/password/rules";
import { changePassword, passwordChange } from "#session/password/services";
import { steps } from "#session/steps";

export default class PassPage extends Page {
  static override pageName = "Pass";

  private readonly typed = { oldPassword: "", newPassword: "", repeatedPassword: "" };

  /** Back doesn't ask, but a page that a push message opens must not close this one with what was typed. */
  override get isInUse(): boolean {
    return this.hasWrites || Object.values(this.typed).some(Boolean);
  }

  private async confirm(): Promise<void> {
    const { oldPassword, newPassword, repeatedPassword } = this.typed;
    const fault = passwordFault(newPassword, repeatedPassword);
    if (fault) return void toast(fault, "error");
    const account = accountName();
    if (!account) {
      toast("登录超时，请重新登录");
      return steps.outLogin();
    }
    if (!oldPassword) return void toast("旧密码不正确，请重新输入");

    if (!(await change(account, oldPassword, newPassword))) return;
    forgetPassword();
    await toast("密码修改成功，请重新登录", "tips");
    steps.outLogin();
  }

  view() {
    const { typed } = this;
    const old = input({
      name: "oldPassword",
      into: typed,
      placeholder: "请输入旧密码",
      type: "password",
      autocomplete: "current-password",
    });
    return html`
      ${navbar({ title: "修改密码", right: [{ text: "确定", onClick: () => this.write(() => this.confirm()) }] })}
      ${content(
        [
          section("", [
            formRow({ label: "旧密码", field: old }),
            formRow({ label: "新密码", field: newPasswordInput("newPassword", typed, "请输入新密码") }),
            formRow({
              label: "确认密码",
              field: newPasswordInput("repeatedPassword", typed, "请再次输入新密码"),
            }),
          ]),
          html`<p class="page-note">密码应由数字和字母混合组成。修改成功后需要重新登录。</p>`,
        ],
        "password-form",
      )}`;
  }
}

/** The name that this session was opened with. "preAccount" may name somebody who used this phone before. */
const accountName = (): string | undefined =>
  getValueFromLocalStorage("loginAccount") || readLogin()?._A_P_userLoginName;

/** False if the password wasn't changed; the reason has been shown. */
async function change(account: string, oldPassword: string, newPassword: string): Promise<boolean> {
  try {
    const key = await fetchPublicKey();
    const request = passwordChange(account, encrypt(oldPassword, key), newPassword, key);
    const { success, msg = "" } = asReply(await changePassword(request));
    // A change may be answered by nothing; a refusal gives its reason.
    if (isOn(success ?? !msg)) return true;
    toast(msg, "error");
  } catch (failure) {
    reportFailure(failure);
  }
  return false;
}
