/** Signs an object up for an activity, or edits any sign-up. */
import type { SignUp } from "#areas/execution/signUp";
import { SignUpPage } from "#areas/execution/signUpPage";
import type { OpenBill, TemplateSettings } from "#areas/execution/templateBillPage";
import { dayFromNow } from "#blocks/filter/dates";
import type { FieldChange } from "#blocks/form/templateForm";
import { rowsOf } from "#blocks/form/values";
import type { Maybe } from "#core/nullable";
import { toast } from "#screen/dialogs";
import type { ActionButton } from "#screen/views";

const isPast = (day: Maybe<string>): boolean => Boolean(day) && day! < dayFromNow();

function raiseStartToToday({ name, key, record }: FieldChange): void {
  if (name === "applyattendr_startDate" && isPast(record.values[key])) record.set(key, dayFromNow());
}

export default class VHSpecialActivityApplyPage extends SignUpPage {
  static override pageName = "VHSpecialActivityApplyController";

  protected readonly title = this.query.selectedData ? "编辑报名" : "活动报名";

  protected async load(): Promise<SignUp> {
    return this.query.selectedData ?? {};
  }

  protected template(): TemplateSettings {
    return { templateType: "mob-edit", actScheme: this.actScheme, onChange: raiseStartToToday };
  }

  protected override bottomButtons(bill: OpenBill<SignUp>): ActionButton[] {
    return [{ text: "保存", onClick: () => this.send(() => this.checkAndSave(bill)) }];
  }

  private async checkAndSave(bill: OpenBill<SignUp>): Promise<void> {
    const values = bill.form.read();
    if (!values) return;
    const [head] = rowsOf(values, this.kind.busiObject);
    // A template with only one of the two days means a single day. A field left empty stays empty.
    if (head?.["startDate"]) head["endDate"] ??= head["startDate"];
    if (head?.["endDate"]) head["startDate"] ??= head["endDate"];
    if (isPast(head?.["startDate"])) return void toast("执行日期不可小于当天日期");
    // Raising a past start to today may have moved it beyond the end.
    if (head?.["endDate"] && (head["startDate"] ?? "") > head["endDate"])
      return void toast("开始日期不能大于结束日期");
    await this.save(bill, values);
  }
}
