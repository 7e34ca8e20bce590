/** What the sign-up form and the sign-up detail share: the template and the save. */

import { SIGN_UP } from "#areas/execution/billKinds";
import { refuseOverwriting } from "#areas/execution/changedForm";
import { getSignUp, type SignUp, saveSignUp } from "#areas/execution/signUp";
import { type OpenBill, TemplateBillPage } from "#areas/execution/templateBillPage";
import { listActivitySignUps } from "#areas/patrols/signUp";
import { sendChange } from "#blocks/changedRecord";
import { dayOf } from "#blocks/form/record";
import { enteredIn, repeatedSave } from "#blocks/form/repeatedSave";
import type { TemplateForm } from "#blocks/form/templateForm";
import { terminalContext } from "#blocks/form/terminalContext";
import type { TemplateFormValue } from "#blocks/form/values";
import { allRows } from "#blocks/list/source";
import { LostSaves } from "#core/lostSaves";
import type { Maybe } from "#core/nullable";
import { fieldsOf } from "#core/utils";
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

/** A save sends them too, so an outdated one would part the sign-up from a bill created since. */
const BILLS = ["sumInspectBaseId", "sumPotrolBaseId"];

export abstract class SignUpPage extends TemplateBillPage<Query, SignUp> {
  protected readonly kind = SIGN_UP;
  protected readonly actScheme = terminalContext().actScheme ?? undefined;
  private readonly lost = new LostSaves<SignUp>();

  /** The save service takes days as texts, whether or not the template shows them. */
  protected override show(signUp: SignUp): Promise<void> {
    const days = signUp.id && { startDate: dayOf(signUp.startDate), endDate: dayOf(signUp.endDate) };
    return super.show({ ...signUp, ...days });
  }

  protected async save({ record, form }: OpenBill<SignUp>, values: TemplateFormValue): Promise<void> {
    const { selectedData, activityId, activityTypeCode } = this.query;
    const { lost } = this;
    const created = lost.any && !record.id ? await this.findCreated(form) : undefined;
    const stored = created ?? (lost.any && record.id ? await getSignUp(record.id) : undefined);
    const listed = selectedData && (await this.findListed(selectedData));
    if (selectedData) refuseOverwriting(form, lost, { before: selectedData, stored: listed ?? {} });
    const merged = form.merge<SignUp>(values);
    const signUp = stored ? repeatedSave(form, merged, { lost, stored, before: record }) : merged;
    const body = {
      ...created,
      ...signUp,
      ...(listed && fieldsOf(listed, BILLS)),
      id: created?.id ?? signUp.id,
      persistStatus: selectedData || created ? "upd" : "new",
      applySeniorTypeCode: activityTypeCode,
      applyBaseId: activityId,
      items: form.template?.schema.head?.comps?.[0]?.items,
    };
    await sendChange(lost, body, saveSignUp);
    form.saved();
    void toast(selectedData ? "修改成功" : "活动报名成功,可在日程中查看。", "success");
    await this.returnToOpener();
  }

  /** The list's row as it is now: a sign-up loaded by itself may not have the same fields. */
  private async findListed({ id }: SignUp): Promise<Maybe<SignUp>> {
    const ofActivity = { search_EQ_applyBaseId: this.query.activityId, size: 1000 };
    const listed = await allRows(listActivitySignUps(ofActivity));
    return listed.find((signUp) => signUp.id === id);
  }

  /** What a save without an answer has stored. */
  private async findCreated(form: TemplateForm): Promise<Maybe<SignUp>> {
    const { activityId } = this.query;
    const listed = await allRows(listActivitySignUps({ search_EQ_applyBaseId: activityId }));
    const same = this.lost.find(listed, { fields: ["applyObject", "applyPerson", "phone"] });
    const stored = same && (await getSignUp(same.id));
    return stored && this.lost.find([stored], enteredIn(form));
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
