/** A sales target adjustment bill with its approval. */
import type { TemplateResult } from "lit-html";
import { type AdjustmentBill, deleteBill } from "#areas/targets/adjustment/bill";
import { billView, detailSettings } from "#areas/targets/adjustment/detail";
import { saleApply } from "#areas/targets/adjustment/kinds";
import { type BillDetail, billDetail } from "#blocks/approval/billDetail";
import { confirmCaution } from "#screen/dialogs";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";

export default class TargAdjustmentDetailController extends Page<{ saleApplyId?: string }> {
  private readonly bill: BillDetail<AdjustmentBill> = billDetail(this, {
    ...detailSettings(saleApply),
    ownerId: this.query.saleApplyId,
    list: "pages/targadjustment",
    edit: () =>
      openPage("pages/targadjustmentadd", {
        saleApplyId: this.bill.id,
        fromPageUrl: this.page.url,
        fromPageQuery: this.query,
      }),
    delete: {
      send: () => deleteBill(saleApply, this.bill.id),
      confirm: () => confirmCaution("确定删除？"),
      doneText: "",
    },
  });

  view(): TemplateResult {
    return this.bill.view((bill) => billView(saleApply, bill));
  }
}
