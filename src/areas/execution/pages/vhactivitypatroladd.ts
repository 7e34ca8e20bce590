/** The patrol bill: what patrol staff record at a terminal, on their daily round or for an activity. */
import type { Bill } from "#areas/execution/bill";
import { BillEditPage } from "#areas/execution/billEditPage";
import { DAILY_PATROL, PATROL } from "#areas/execution/billKinds";
import { isFromPatrolList } from "#areas/execution/signUp";
import type { OpenBill, TemplateSettings } from "#areas/execution/templateBillPage";
import { listPatrols } from "#areas/schedule/bill";
import { terminalContext, terminalTemplate } from "#blocks/form/terminalContext";
import { format } from "#core/dates";
import { ask, toast } from "#screen/dialogs";
import type { BackRule } from "#screen/page";
import { goBack, previousPage, refreshPage } from "#screen/stack";

export default class VHActivityPatrolAddPage extends BillEditPage {
  static override pageName = "VHActivityPatrolAddController";

  protected readonly kind = PATROL;
  protected readonly title = terminalContext().inspectType === DAILY_PATROL ? "日常巡查单" : "活动巡查单";
  protected billId = this.query.sumPotrolBaseId;

  override backRule(): BackRule {
    const rule = super.backRule();
    return isFromPatrolList(this.query) ? { ...rule, button: { action: () => goBack() } } : rule;
  }

  protected newBill(): Bill {
    const { applyBaseId, applySeniorTypeCode } = terminalContext();
    return this.query.isActivityPotrol ? { applyBaseId, applySeniorTypeCode } : {};
  }

  protected listDay() {
    return listPatrols(format(Date.now(), "yyyy-MM-dd"));
  }

  protected template(): TemplateSettings {
    const organizationId = this.query.organzationId ?? undefined;
    return { templateType: "mob-edit", ...terminalTemplate("inspectType"), organizationId };
  }

  protected askToVoid(): Promise<boolean> {
    return ask("是否作废此巡查单？");
  }

  protected async saveTemporarily(bill: OpenBill<Bill>): Promise<void> {
    if (!(await this.store(bill, true))) return;
    void toast("暂存成功", "success");
    // The list below shows the bill's state.
    const opener = previousPage();
    if (opener) refreshPage(opener.url);
    await goBack();
  }
}
