/** The account and company form of the registration. */
import type { TemplateResult } from "lit-html";
import type { RegistrationRecord } from "#areas/registration/registration";
import { formRow, section } from "#screen/views";
import { type InputOptions, input } from "#session/password/input";

/** The name of the repeat-password field. */
type Repetition = "cPasswordConfirm" | "cPassword2";
type Name = keyof RegistrationRecord["accountInfo"] | keyof RegistrationRecord["oCorp"] | Repetition;
type Field = [name: Name, label: string, looks: Partial<InputOptions<Name>>];

const PASSWORD = { type: "password", autocomplete: "new-password" } as const;

const accountFields = (repetition: Repetition): Field[] => [
  ["cUserName", "登录账号", { autocomplete: "username" }],
  ["cPassword", "密码", PASSWORD],
  [repetition, "确认密码", { ...PASSWORD, placeholder: "请再次输入密码" }],
  ["cFullName", "姓名", { autocomplete: "name" }],
  ["cMobile", "手机号", { type: "tel", autocomplete: "tel" }],
  ["cEmail", "邮箱", { keyboard: "email", autocomplete: "email" }],
];
const COMPANY_FIELDS: Field[] = [
  ["cName", "公司名称", { autocomplete: "organization" }],
  ["cAlias", "公司简称", {}],
];

export class AccountForm {
  readonly typed: Record<Name, string>;
  private readonly fields: Field[];

  constructor(private readonly repetition: Repetition) {
    this.fields = accountFields(repetition);
    this.typed = Object.fromEntries(
      [...this.fields, ...COMPANY_FIELDS].map(([name]) => [name, ""]),
    ) as Record<Name, string>;
  }

  get isFilled(): boolean {
    return Object.values(this.typed).every((text) => text.trim());
  }

  get isRepeated(): boolean {
    return this.typed.cPassword === this.typed[this.repetition];
  }

  record(contactWay: string): RegistrationRecord {
    const { cUserName, cPassword, cEmail, cFullName, cMobile, cName, cAlias } = this.typed;
    return {
      contactWay,
      accountInfo: { cUserName, cPassword, cEmail, cFullName, cMobile },
      oCorp: { cName, cAlias },
    };
  }

  /**
   * `proven` is the verified contact field, which is read-only. While the form is being sent all fields are, because
   * the login that follows reads name and password from here.
   */
  view(proven: "cMobile" | "cEmail", isSending: boolean, typed?: () => void): TemplateResult[] {
    const row = ([name, label, looks]: Field) =>
      formRow({
        label,
        field: input({
          id: name,
          name,
          into: this.typed,
          placeholder: `请输入${label}`,
          readonly: isSending || name === proven,
          typed,
          ...looks,
        }),
      });
    return [section("账号信息", this.fields.map(row)), section("公司信息", COMPANY_FIELDS.map(row))];
  }
}
