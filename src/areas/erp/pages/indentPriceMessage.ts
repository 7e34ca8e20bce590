/** A price-adjustment application with its approval. */
import type { BillDetailLink } from "#areas/erp/approval";
import { erpDetail, moreFacts } from "#areas/erp/detail";
import { type PriceBill, priceKind } from "#areas/erp/price/price";
import { statusTag } from "#areas/erp/status";
import { dayOf, sumOf } from "#areas/erp/values";
import { rowsOf } from "#blocks/list/source";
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

const priceFacts = (goods: PriceBill) => ({
  商品名称: goods.material_name ?? goods.material_code,
  基准价: yuan(goods.nbaseprice),
  调价幅度: yuan(goods.npriceadd),
  新价格: yuan(sumOf(goods.nbaseprice, goods.npriceadd)),
  申请数量: grouped(goods.nsinglelimitnum),
  差价范围: yuan(goods.differprice),
});

const goodsFacts = (goods: PriceBill) => ({
  商品编码: goods.material_code,
  规格: goods.material_spec,
  型号: goods.material_type,
  主单位: goods.material_unit,
  运输方式: goods.sendtype_name,
  发货地点: goods.sendplace_name,
  价格政策: goods.pricepolicy_name,
});

const priceView = (bill: PriceBill): Part => [
  section(
    bill.vbillcode,
    [
      facts({
        客户: bill.customer_name ?? bill.customer_code,
        ...priceFacts(bill),
        备注: bill.vnote,
      }),
      moreFacts({
        客户编码: bill.customer_code,
        单据日期: dayOf(bill.dmakedate),
        单据类型: bill.trantype_name,
        ...goodsFacts(bill),
      }),
    ],
    statusTag("priceApply", bill.fstatusflag),
  ),
  rowsOf(bill.bvos).map((goods, index) =>
    section(`商品 ${index + 2}`, [facts(priceFacts(goods)), moreFacts(goodsFacts(goods))]),
  ),
];
