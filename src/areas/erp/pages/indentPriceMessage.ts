/** A price-adjustment application with its approval. */
import type { BillDetailLink } from "#areas/erp/approval";
import { erpDetail, moreFacts } from "#areas/erp/detail";
import { type PriceBill, priceKind } from "#areas/erp/price/price";
import { statusTag } from "#areas/erp/status";
import { dayOf, sumOf } from "#areas/erp/values";
import { grouped, yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { facts, type Part, section } from "#screen/views";

export default class indentPriceMessage extends Page<BillDetailLink> {
  private readonly detail = erpDetail(this, priceKind, {
    maxTrailRows: 2,
    decidedToast: "success",
  });

  view() {
    return this.detail.view(priceView);
  }
}

const priceView = (bill: PriceBill): Part =>
  section(
    bill.vbillcode,
    [
      facts({
        客户: bill.customer_name ?? bill.customer_code,
        商品名称: bill.material_name ?? bill.material_code,
        基准价: yuan(bill.nbaseprice),
        调价幅度: yuan(bill.npriceadd),
        新价格: yuan(sumOf(bill.nbaseprice, bill.npriceadd)),
        申请数量: grouped(bill.nsinglelimitnum),
        差价范围: yuan(bill.differprice),
        备注: bill.vnote,
      }),
      moreFacts({
        单据日期: dayOf(bill.dmakedate),
        单据类型: bill.trantype_name,
        商品编码: bill.material_code,
        规格: bill.material_spec,
        型号: bill.material_type,
        主单位: bill.material_unit,
        运输方式: bill.sendtype_name,
        发货地点: bill.sendplace_name,
        价格政策: bill.pricepolicy_name,
      }),
    ],
    statusTag("priceApply", bill.fstatusflag),
  );
