/** A promotional-goods application with its rows and its approval. */
import type { BillDetailLink } from "#areas/erp/approval";
import { erpDetail, moreFacts } from "#areas/erp/detail";
import { amountOf } from "#areas/erp/promotion/draft";
import { type PromotionBill, type PromotionBillRow, promotionKind } from "#areas/erp/promotion/promotion";
import { statusTag } from "#areas/erp/status";
import { dayOf } from "#areas/erp/values";
import { rowsOf } from "#blocks/list/source";
import { ask, toast } from "#screen/dialogs";
import { grouped, yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { facts, type Part, section } from "#screen/views";

export default class indentPromotionMessage extends Page<BillDetailLink> {
  private readonly detail = erpDetail(this, promotionKind, {
    dictates: true,
    offersTakeBack: (status, { orderSystemType }) => status === "审批中" && orderSystemType !== "ERP",
    delete: {
      confirm: () => ask("确认删除此单据？"),
      doneText: "",
      failed: () => void toast("删除失败", "tips"),
    },
  });

  view() {
    return this.detail.view((bill) => [headView(bill), rowsOf(bill.bvos).map(rowView)]);
  }
}

const headView = (bill: PromotionBill): Part =>
  section(
    bill.vbillcode,
    facts({
      费用归集客户: bill.cfeecustomername,
      客户编码: bill.cfeecustomercode,
      单据日期: dayOf(bill.dbilldate),
      预算属性: bill.budgetname,
      是否发货: bill.vdef3 === "Y" ? "是" : "否",
      备注: bill.vnote,
    }),
    statusTag("promotionApply", bill.fstatusflag),
  );

const rowView = (row: PromotionBillRow, index: number): Part =>
  section(`物料明细 ${index + 1}`, [
    facts({
      物料: row.cmaterialname,
      收支项目: row.ccostsubjname,
      主数量: grouped(row.nnum),
      参考单价: yuan(row.norigprice),
      价税合计: yuan(amountOf(row)),
    }),
    moreFacts({
      发货库存组织: row.csendstockorgname,
      物料编码: row.cmaterialcode,
      规格: row.cmaterialspec,
      型号: row.cmaterialtype,
      主单位: row.cmaterialunit,
      可用量: grouped(row.natpnum),
      本年已领用: yuan(row.vdef2),
    }),
  ]);
