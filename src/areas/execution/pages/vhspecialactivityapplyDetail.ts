/** A sign-up to read. */
import { getSignUp, isFromPatrolList, type SignUp } from "#areas/execution/signUp";
import { SignUpPage } from "#areas/execution/signUpPage";
import type { OpenBill, TemplateSettings } from "#areas/execution/templateBillPage";
import type { Maybe } from "#core/nullable";
import { ask } from "#screen/dialogs";
import type { BackRule } from "#screen/page";
import { goBack } from "#screen/stack";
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

  /** The question only leaves the page; the sign-up stays. */
  override backRule(): BackRule {
    return { action: async () => (await ask("是否取消报名？")) && goBack() };
  }

  protected override bottomButtons(bill: OpenBill<SignUp>): ActionButton[] {
    const save = async () => {
      const values = bill.form.read();
      if (values) await this.save(bill, values);
    };
    return [{ text: "保存", hidden: isFromPatrolList(this.query), onClick: () => this.send(save) }];
  }
}
