/** A credit-limit application with its approval. */
import type { BillDetailLink } from "#areas/erp/approval";
import { type CreditBill, creditKind } from "#areas/erp/credit/credit";
import { erpDetail, moreFacts } from "#areas/erp/detail";
import { statusTag } from "#areas/erp/status";
import { dayOf, sumOf, textOf } from "#areas/erp/values";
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

function creditView(bill: CreditBill): Part {
  const photos = storedPhotos(textOf(bill.vdef11));
  const head: Part = [
    facts({
      客户: bill.cust_name ?? bill.cust_code,
      额度类型: bill.climittypename,
      已申请额度: yuan(bill.norglimitmny),
      本次申请: yuan(bill.currentapply),
      累计额度: yuan(sumOf(bill.norglimitmny, bill.currentapply)),
      有效期开始: bill.dfromdate,
      有效期结束: dayOf(bill.dtodate),
      备注: bill.vnote,
    }),
    moreFacts({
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
    photos.length ? section("照片", photoStrip({ photos })) : undefined,
  ];
}
