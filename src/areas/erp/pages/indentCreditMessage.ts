/** A credit-limit application with its approval. */
import type { BillDetailLink } from "#areas/erp/approval";
import { type CreditBill, creditKind } from "#areas/erp/credit/credit";
import { erpDetail, moreFacts } from "#areas/erp/detail";
import { statusTag } from "#areas/erp/status";
import { dayOf, sumOf, textOf, timeOf } from "#areas/erp/values";
import { rowsOf } from "#blocks/list/source";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import { yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { facts, type Part, section } from "#screen/views";

export default class indentCreditMessage extends Page<BillDetailLink> {
  private readonly detail = erpDetail(this, creditKind, {
    dictates: true,
  });

  view() {
    return this.detail.view(creditView);
  }
}

const quotaFacts = (quota: CreditBill) => ({
  额度类型: quota.climittypename,
  已申请额度: yuan(quota.norglimitmny),
  本次申请: yuan(quota.currentapply),
  累计额度: yuan(sumOf(quota.norglimitmny, quota.currentapply)),
  有效期开始: timeOf(quota.dfromdate),
  有效期结束: dayOf(quota.dtodate),
});

function creditView(bill: CreditBill): Part {
  const photos = storedPhotos(textOf(bill.vdef11));
  const head: Part = [
    facts({
      客户: bill.cust_name ?? bill.cust_code,
      ...quotaFacts(bill),
      备注: bill.vnote,
    }),
    moreFacts({
      客户编码: bill.cust_code,
      单据日期: dayOf(bill.dbilldate),
      单据类型: bill.ctrantypename,
      信用控制域: bill.org_name,
      信用等级: bill.climitlevelName,
      ...(textOf(bill.vdef1) && { 自定义项1: bill.vdef1 }),
      ...(textOf(bill.vdef2) && { 自定义项2: bill.vdef2 }),
    }),
  ];
  return [
    section(bill.vbillcode, head, statusTag("creditApply", bill.fstatusflag)),
    rowsOf(bill.bvos).map((quota, index) => section(`申请额度 ${index + 2}`, facts(quotaFacts(quota)))),
    photos.length ? section("照片", photoStrip({ photos })) : undefined,
  ];
}
