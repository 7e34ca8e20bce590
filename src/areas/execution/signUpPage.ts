/** What the sign-up form and the sign-up detail share: the template and the save. */

import { SIGN_UP } from "#areas/execution/billKinds";
import { getSignUp, type SignUp, saveSignUp } from "#areas/execution/signUp";
import { type OpenBill, TemplateBillPage } from "#areas/execution/templateBillPage";
import { dayOf } from "#blocks/form/record";
import { terminalContext } from "#blocks/form/terminalContext";
import type { TemplateFormValue } from "#blocks/form/values";
import type { Maybe } from "#core/nullable";
import { Saving } from "#core/saving";
import { samePage } from "#screen/address";
import { toast } from "#screen/dialogs";
import { goBack, refreshPage } from "#screen/stack";

interface Query {
  activityId?: Maybe<string>;
  activityTypeCode?: Maybe<string>;
  fromPageUrl?: string;
  /** The sign-up to edit or to read. */
  selectedData?: Maybe<SignUp>;
  summaryId?: Maybe<string>;
  /** The sign-up's id, where the opener doesn't have the record. */
  applyattendr?: Maybe<string>;
  /** The activity's; for the form's pickers. */
  beginDate?: Maybe<number>;
  endDate?: Maybe<number>;
  customerId?: Maybe<string>;
}

export abstract class SignUpPage extends TemplateBillPage<Query, SignUp> {
  protected readonly kind = SIGN_UP;
  protected readonly actScheme = terminalContext().actScheme ?? undefined;
  private readonly saving = new Saving<SignUp>({ read: getSignUp });

  /** The save service takes days as texts, whether or not the template shows them. */
  protected override show(signUp: SignUp): Promise<void> {
    const days = signUp.id && { startDate: dayOf(signUp.startDate), endDate: dayOf(signUp.endDate) };
    return super.show({ ...signUp, ...days });
  }

  protected async save({ form }: OpenBill<SignUp>, values: TemplateFormValue): Promise<void> {
    const { selectedData, activityId, activityTypeCode } = this.query;
    const signUp = {
      ...form.merge<SignUp>(values),
      persistStatus: selectedData ? "upd" : "new",
      applySeniorTypeCode: activityTypeCode,
      applyBaseId: activityId,
      items: form.template?.schema.head?.comps?.[0]?.items,
    };
    await this.saving.send(signUp, saveSignUp);
    form.saved();
    void toast(selectedData ? "修改成功" : "活动报名成功,可在日程中查看。", "success");
    await this.returnToOpener();
  }

  private returnToOpener(): Promise<boolean> {
    const { activityId, activityTypeCode: activityCode, fromPageUrl = "" } = this.query;
    const query = { activityId, activityCode };
    if (samePage(fromPageUrl, "pages/vhactivityDetail"))
      return goBack({ url: "pages/vhactivityDetail", force: true, query });
    if (!samePage(fromPageUrl, "pages/vhactivityposdetail")) return goBack();
    // The activity below the list shows the number of sign-ups.
    refreshPage("pages/vhactivityDetail");
    return goBack({ url: "pages/vhactivityposdetail", force: true, query });
  }
}
