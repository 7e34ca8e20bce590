/** A sign-up to read. */
import { getSignUp, isFromPatrolList, type SignUp } from "#areas/execution/signUp";
import { SignUpPage } from "#areas/execution/signUpPage";
import type { OpenBill, TemplateSettings } from "#areas/execution/templateBillPage";
import type { Maybe } from "#core/nullable";
import type { ActionButton } from "#screen/views";

export default class VHSpecialActivityApplyDetailPage extends SignUpPage {
  static override pageName = "VHSpecialActivityApplyDetailController";

  protected readonly title = "报名详情";

  protected async load(): Promise<Maybe<SignUp>> {
    return isFromPatrolList(this.query) ? getSignUp(this.query.applyattendr) : this.query.selectedData;
  }

  protected template(): TemplateSettings {
    return { templateType: "mob-detail", actScheme: this.actScheme };
  }

  protected override bottomButtons(bill: OpenBill<SignUp>): ActionButton[] {
    const save = async () => {
      const values = bill.form.read();
      if (values) await this.save(bill, values);
    };
    return [{ text: "保存", hidden: isFromPatrolList(this.query), onClick: () => this.send(save) }];
  }
}
