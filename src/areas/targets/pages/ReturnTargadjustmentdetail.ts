/** A payback target adjustment bill with its approval. */
import type { TemplateResult } from "lit-html";
import { type AdjustmentBill, deleteBill } from "#areas/targets/adjustment/bill";
import { billView, detailSettings } from "#areas/targets/adjustment/detail";
import { returnmoyApply } from "#areas/targets/adjustment/kinds";
import { type BillDetail, billDetail } from "#blocks/approval/billDetail";
import { ask } from "#screen/dialogs";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";

export default class ReturnTargAdjustmentDetailController extends Page<{ saleApplyId?: string }> {
  private readonly bill: BillDetail<AdjustmentBill> = billDetail(this, {
    ...detailSettings(returnmoyApply),
    ownerId: this.query.saleApplyId,
    list: "pages/returnTargetAdjustment",
    ownerBack: "list",
    edit: () => openPage("pages/ReturnTargAdjustmentAdd", { saleApplyId: this.bill.id }),
    delete: {
      send: () => deleteBill(returnmoyApply, this.bill.id),
      confirm: () => ask("确认删除此单据"),
      doneText: "",
    },
  });

  view(): TemplateResult {
    return this.bill.view((bill) => billView(returnmoyApply, bill));
  }
}
