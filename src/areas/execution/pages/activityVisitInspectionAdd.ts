/** The execution bill: what a salesperson records on site for one participant of an activity. */
import { html } from "lit-html";
import { type Bill, findBill, isNew } from "#areas/execution/bill";
import { BillEditPage } from "#areas/execution/billEditPage";
import { EXECUTION } from "#areas/execution/billKinds";
import { checkVersion, executionContext, openPlanForm } from "#areas/execution/executionBill";
import { applyFeeStyle, fillDisplayNumber, lockStoredCashFees } from "#areas/execution/rowRules";
import { isOpenShare, shareBill } from "#areas/execution/sharing";
import type { OpenBill, TemplateSettings } from "#areas/execution/templateBillPage";
import { listOrders } from "#areas/schedule/bill";
import { format } from "#core/dates";
import { setValueToLocalStorage } from "#core/storage";
import { asText } from "#core/texts";
import { getCurrentPositionForWater } from "#phone/photos/uploadImage";
import { alert, ask, toast } from "#screen/dialogs";
import { standdatefmt } from "#screen/helpers/dates";
import type { BarButton } from "#screen/views";

/** The form's photos are filed under this code. */
const keepBillCode = (code: string) => setValueToLocalStorage("InspectBillCode", code);

export default class ActivityVisitInspectionAddPage extends BillEditPage {
  protected readonly kind = EXECUTION;
  protected readonly title = "活动执行单";
  protected billId = this.query.sumInspectBaseId;

  override pageInit(): void {
    // The days are compared, as the bill's comes with a time: until 08:00, today's bill would seem to be for later.
    if (standdatefmt(this.query.sumInspectMarrkDate) > standdatefmt(Date.now()))
      alert("当前日期与执行日期不符,继续可能会影响财务核销费用", "提示信息");
    keepBillCode("");
    void getCurrentPositionForWater();
  }

  protected override show(bill: Bill): Promise<void> {
    keepBillCode(bill.billCode ?? "");
    return super.show(bill);
  }

  protected newBill(): Bill {
    const { applyBaseId, applySeniorTypeCode, plannedTime } = this.query;
    return { applyBaseId, applySeniorTypeCode, marrkDate: format(plannedTime || Date.now(), "yyyy-MM-dd") };
  }

  /** The schedule's rows have the id of their sign-up, and that of the bill beside it. */
  protected async listDay({ marrkDate }: Bill) {
    const orders = await listOrders(String(marrkDate));
    return orders.map((order) => ({ ...order, id: order.sumInspectBaseId, applyAttendrId: order.id }));
  }

  protected template(bill: Bill): TemplateSettings {
    const terminalId = this.query.terminalStoreId ?? bill.terminalStoreId;
    return {
      templateType: "mob-edit",
      ...executionContext(),
      onNames: () => lockStoredCashFees(this.form?.rows("merSumInspectFee") ?? []),
      onChange: ({ name, record }) => {
        if (name === "merSumInspectFee_ext17") applyFeeStyle(record);
        if (name === "merSumInspectDisplay_productCategoryId") void fillDisplayNumber(record, terminalId);
      },
    };
  }

  protected override topButtons({ record, form }: OpenBill<Bill>): BarButton[] {
    const onClick = () => this.write(() => shareBill(record, form.template!.schema));
    return [{ icon: "share", label: "分享", id: "share-btn", hidden: !isOpenShare(record), onClick }];
  }

  protected override menu(bill: OpenBill<Bill>): Record<string, () => unknown> {
    // The plan form doesn't return here, so what was typed is lost.
    const openForm = (latest: Bill) => openPlanForm(latest, this.page.url);
    const edit = async () =>
      (await ask("离开后，未保存的内容会丢失。是否继续？")) && this.loaded.withLatest(openForm, isNew);
    return { ...(isNew(bill.record) && { 编辑: edit }), ...super.menu(bill) };
  }

  protected askToVoid(): Promise<boolean> {
    return ask(html`是否作废此执行单？<br /><span class="color-text-red">此操作不可逆！</span>`);
  }

  protected override async store(bill: OpenBill<Bill>, temporary: boolean): Promise<Bill | false> {
    if (this.saving.isUnanswered) await this.goOnFromStored(bill);
    return super.store(bill, temporary);
  }

  /**
   * After a save without an answer: it may have raised the version, which the next save is checked against. What the user
   * has typed stays, and the form also shows the photos that others have added through the bill's link.
   */
  private async goOnFromStored({ record, form }: OpenBill<Bill>): Promise<void> {
    const stored = await findBill(EXECUTION, record.id);
    if (!stored) return;
    record.version = stored.version;
    for (const [key, photos] of Object.entries(form.record(EXECUTION.busiObject)?.photos ?? {}))
      photos.addStored(asText(stored[key]));
  }

  protected override async mayWrite(bill: Bill): Promise<boolean> {
    if (bill.billCode) return checkVersion(bill);
    void toast("请退出后重新进入");
    return false;
  }

  /** The form goes on with the stored bill, which has the new version and the ids of the new rows. */
  protected async saveTemporarily(bill: OpenBill<Bill>): Promise<void> {
    if (!bill.form.isAllUploadSuccess()) return void toast("请保证图片上传成功后暂存");
    const stored = await this.store(bill, true);
    if (stored) await (stored.billCode ? this.show(stored) : this.loaded.load());
  }
}
