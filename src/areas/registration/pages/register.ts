/** The older registration: contact, account, result. The user then logs in manually. */
import { html, type TemplateResult } from "lit-html";
import { AccountForm } from "#areas/registration/accountForm";
import { type Contact, checkCode, contactOf, type Device, sendCode } from "#areas/registration/registration";
import { createAccount, RegistrationPage } from "#areas/registration/registrationPage";
import { deviceCode } from "#core/address";
import { mayHaveArrived } from "#core/saveReply";
import { shell, withTimeout } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import { button, content, formRow, navbar, type Part, section } from "#screen/views";
import { Countdown } from "#session/password/countdown";
import { input } from "#session/password/input";

const SECONDS = 75;

export default class RegisterPage extends RegistrationPage {
  static override pageName = "Register";

  private step: "contact" | "account" | "done" = "contact";
  private readonly typed = { contact: "", code: "" };
  private readonly wait = new Countdown(this, SECONDS);
  /** Where the last code was sent, according to the server. */
  private contact?: Contact;
  private readonly account = new AccountForm("cPassword2");

  private async requestCode(): Promise<void> {
    const { contact } = this.typed;
    if (!contact.trim()) return void toast("请输入手机号或邮箱", "error");
    await this.write(async () => {
      try {
        this.contact = await sendCode(contact, await device());
      } catch (failure) {
        // The code may have been sent all the same.
        if (mayHaveArrived(failure)) this.contact = contactOf(contact);
        throw failure;
      }
      this.wait.start();
    });
  }

  private async proveContact(): Promise<void> {
    const { contact } = this;
    const { code } = this.typed;
    if (!contact) return;
    if (!code.trim()) return void toast("请输入校验码", "error");
    await this.write(async () => {
      const { contactway } = contact;
      await checkCode(contactway, code, await device());
      Object.assign(this.account.typed, { cUserName: contactway, [provenField(contact)]: contactway });
      this.step = "account";
    });
  }

  private async register({ contactway }: Contact): Promise<void> {
    if (!this.account.isRepeated) return void toast("两次密码输入不一致", "error");
    await this.write(async () => {
      await createAccount(this.account.record(contactway), await device());
      this.step = "done";
    });
  }

  view(): TemplateResult {
    const { step, contact } = this;
    const leave = { text: "完成", onClick: () => this.leave(), hidden: step !== "done" };
    const shown =
      step === "done"
        ? this.summary()
        : contact && step === "account"
          ? this.accountStep(contact)
          : this.contactStep();
    return html`${navbar({ title: "注册", right: [leave] })}${content(shown, "password-form")}`;
  }

  private contactStep(): Part[] {
    const { typed, wait, isWriting: busy } = this;
    const contact = input({
      name: "contact",
      into: typed,
      placeholder: "请输入手机号或邮箱",
      keyboard: "email",
    });
    const code = input({
      name: "code",
      into: typed,
      placeholder: "请输入校验码",
      autocomplete: "one-time-code",
    });
    const getCode = html`<button type="button" class="get-code num" ?disabled=${busy || wait.left > 0}
      @click=${() => this.requestCode()}>${wait.left ? `${Math.min(wait.left + 1, SECONDS)}秒获取` : "校验码"}</button>`;
    return [
      section("", [
        formRow({ label: "账号", field: contact }),
        formRow({ label: "校验码", field: [code, getCode] }),
      ]),
      button({ text: "下一步", busy, onClick: () => this.proveContact() }),
    ];
  }

  private accountStep(contact: Contact): Part[] {
    return [
      ...this.account.view(provenField(contact), this.isWriting),
      button({ text: "注册", busy: this.isWriting, onClick: () => this.register(contact) }),
    ];
  }

  private summary(): Part[] {
    const { cName, cUserName } = this.account.typed;
    return [
      html`<div class="registered">${icon("icon-cart-ok")}<h2>注册成功</h2>
        <p>公司: ${cName}</p><p>账号: ${cUserName}</p></div>`,
      button({ text: "去登录", onClick: () => this.leave() }),
    ];
  }
}

const provenField = ({ bPhone }: Contact) => (bPhone ? "cMobile" : "cEmail");

/** The phone's own number, or the id that this browser keeps. */
async function device(): Promise<Device> {
  const phone = shell();
  if (!phone) return { deviceId: deviceCode() };
  const info = await withTimeout(phone.device.getInfo()).catch(() => undefined);
  return { deviceId: info?.imei ?? "" };
}
