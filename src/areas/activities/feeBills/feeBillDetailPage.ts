/** One customer fee bill. While it is free, it can be edited and submitted. */
import { html, nothing, type TemplateResult } from "lit-html";
import type { ComponentQuery } from "#areas/activities/componentPages";
import { type CustomerReim, getFeeBill, submitFeeBill } from "#areas/activities/feeBills/feeBill";
import { amountOf, feesOf, LIST_PAGES, statusTag } from "#areas/activities/feeBills/feeBillView";
import { changeState } from "#blocks/approval/changeState";
import { loadedRecord } from "#blocks/loadedRecord";
import { totalLine } from "#blocks/rowEditor/rowEditor";
import { constant } from "#core/constant";
import { confirmCaution, toast } from "#screen/dialogs";
import { yuan } from "#screen/helpers/amounts";
import { standdatefmt } from "#screen/helpers/dates";
import { type BackRule, Page } from "#screen/page";
import { openPage, refreshPage } from "#screen/stack";
import { bottomBar, content, fact, navbar, type Part, section } from "#screen/views";

const head = (bill: CustomerReim): Part =>
  section(
    "基本信息",
    [
      fact("单据号", bill.reimOrderNo),
      fact("单据日期", standdatefmt(bill.reimApplyDate)),
      fact("客户", bill.customerName),
      fact("财务组织", bill.financialOrganizationName),
      fact("销售组织", bill.saleOrganizationName),
      fact("交易类型", bill.exchangeTypeName),
    ],
    statusTag(bill),
  );

const fees = (bill: CustomerReim): Part =>
  feesOf(bill).map((fee) =>
    section(fee.feeItemName || "费用项", [
      fact("金额", yuan(fee.actualFee)),
      fact("承担组织", fee.saleOrganizationName),
      fact("承担部门", fee.departmentName),
    ]),
  );

export abstract class FeeBillDetailPage extends Page<ComponentQuery & { id?: string }> {
  /** Where the back button leads. */
  protected abstract showList(): unknown;

  // Hides the buttons of the old state while the new one loads.
  private readonly bill = loadedRecord(this, {
    load: () => getFeeBill(this.query.id),
    skeletonOnReload: true,
  });

  /** Runs after the form has saved. */
  override refresh(): void {
    void this.bill.load();
  }

  view(): TemplateResult {
    const bill = this.bill.value;
    const isFree = (one?: CustomerReim) => one?.customerReimStatusCode === constant.ACTFEESTATUS.FREE;
    const hidden = !isFree(bill);
    const openForm = (cusdetailData: CustomerReim) =>
      openPage("pages/mkma/activityCustomerReimbursementEdit", { cusdetailData });
    const edit = () => this.bill.withLatest(openForm, isFree);
    const submit = { text: "提交", hidden, onClick: () => this.submit() };
    return html`
      ${navbar({ title: "客户费用单详情", right: [{ text: "编辑", hidden, onClick: edit }] })}
      ${content(this.bill.view((loaded) => [head(loaded), fees(loaded)]))}
      ${bill ? bottomBar([submit], totalLine({ 金额合计: amountOf(bill) })) : nothing}`;
  }

  override backRule(): BackRule {
    return { button: { action: () => this.showList() } };
  }

  private async submit(): Promise<void> {
    if (!(await confirmCaution("确定提交？"))) return;
    await this.write(async () => {
      await changeState(
        () => submitFeeBill(this.query.id),
        () => this.bill.load(),
        () => this.bill.value?.customerReimStatusCode,
      );
      void toast("提交成功", "tips");
      for (const list of LIST_PAGES) refreshPage(list);
      this.refresh();
    });
  }
}
