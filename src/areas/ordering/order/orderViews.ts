/** The order's sections, lines and amounts on screen. */
import { html, nothing, type TemplateResult } from "lit-html";
import type { PromotionHints } from "#areas/ordering/catalogue/promotionViews";
import { type DetailProduct, detailList, splitAttr, type totalsOf } from "#areas/ordering/order/figures";
import {
  isGift,
  linesOf,
  type NewOrder,
  type OrderAttachment,
  type OrderDetailLine,
} from "#areas/ordering/order/order";
import type { SectionKey, Sections } from "#areas/ordering/order/sections";
import { memoOf, type Remark } from "#areas/ordering/order/submission";
import { shopYuan, unitPrice } from "#areas/ordering/prices";
import { promotionTag, thumbnail } from "#areas/ordering/views";
import { rowsOf } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";
import { sum } from "#core/numbers";
import { shop } from "#core/shop";
import { type DownloadRowOptions, downloadRow } from "#phone/downloadRow";
import { imgFullUri } from "#screen/helpers";
import { grouped } from "#screen/helpers/amounts";
import { icon } from "#screen/icons";
import { fact, foldingSection, type Part, type RowOptions, section, tag } from "#screen/views";

const spaced = (...values: unknown[]): string => values.filter(Boolean).join(" ");
const labelled = (label: string, ...values: unknown[]): string =>
  spaced(...values) && `${label}：${spaced(...values)}`;

export const SECTION_ROWS: { [Key in SectionKey]: (record: Sections[Key]) => RowOptions } = {
  address: ({ cReceiver, cReceiveMobile, cReceiveAddress }) => ({
    media: icon("place", "color-text-blue"),
    title: spaced(cReceiver, cReceiveMobile) || "请选择收货地址",
    lines: [spaced(cReceiveAddress)],
  }),
  baseInfo: ({
    agentName,
    cReceiveContacter,
    cReceiveContacterPhone,
    dConfirmDate,
    dSendDate,
    isHideSendData,
  }) => ({
    title: "基本信息",
    lines: [
      labelled("客户", agentName),
      labelled("联系人", cReceiveContacter, cReceiveContacterPhone),
      labelled("订单日期", dConfirmDate),
      isHideSendData ? labelled("期望收货日期", dSendDate) : "",
    ],
  }),
  invoice: ({
    cInvoiceName,
    cInvoiceTitle,
    cInvoiceContent,
    cTaxNum,
    cBankName,
    cSubBankName,
    cBankAccount,
  }) => ({
    title: "发票信息",
    after: spaced(cInvoiceName),
    lines: [
      labelled("抬头", cInvoiceTitle),
      labelled("内容", cInvoiceContent),
      labelled("税号", cTaxNum),
      labelled("开户行", cBankName, cSubBankName, cBankAccount),
    ],
  }),
  paywayandshipping: ({ paywayName, settlementName, shippingName }) => ({
    title: "支付与配送",
    lines: [
      labelled("支付方式", paywayName),
      labelled("结算方式", settlementName),
      labelled("发运方式", shippingName),
    ],
  }),
};

function lineRow(line: OrderDetailLine, first: OrderDetailLine, memo: Maybe<string>): TemplateResult {
  const auxUnit = shop.FunctionOptions.OPENAUXUNIT && first.cProductAuxUnitName;
  const shares = rowsOf(line.oOrderProductApportions).map((share) => share.fApportionMoney);
  const discount = isGift(line) ? line.fPromotionMoney : shares.length && sum(shares);
  const hasDiscount = isGift(line) ? Boolean(discount) : shares.length > 0;
  return html`<div class="shop-line">
    <span>${splitAttr(line.cSpecDescription).join(" ")}
      <small class="num">${unitPrice(line.fSalePrice)} × ${grouped(line.iQuantity)}${first.cProductUnitName}${auxUnit && Number(line.iAuxUnitQuantity) ? `（${grouped(line.iAuxUnitQuantity)}${auxUnit}）` : ""}</small>
      ${memo ? html`<small>备注：${memo}</small>` : nothing}
    </span>
    <b class="num">${shopYuan(line.fSalePayMoney)}${hasDiscount ? html`<small>优惠 ${shopYuan(discount)}</small>` : nothing}</b>
  </div>`;
}

interface ProductListOptions {
  /** Memos that aren't in the order yet. */
  remarkList?: readonly Remark[];
  below?: Part;
}

export function productList(
  order: NewOrder,
  hints: PromotionHints,
  { remarkList = [], below }: ProductListOptions = {},
): TemplateResult {
  const entry = (lines: DetailProduct): Part => {
    const [first] = lines;
    return [
      html`<div class="shop-product">
        ${thumbnail(first.cProductImgUrl)}
        <div><h3>${isGift(first) ? tag("赠品", "orange") : nothing} ${first.cProductName}</h3><small>${first.cProductCode}</small></div>
      </div>`,
      isGift(first) ? nothing : hints.view(first.iProductId, first.lsPromotionFlags, first.cProductUnitName),
      lines.map((line) => lineRow(line, first, memoOf(line, remarkList))),
    ];
  };
  const { groups, products } = detailList(order);
  return foldingSection(`商品清单（${linesOf(order).length}）`, [
    groups.map(
      (one) =>
        html`<div class="order-group"><h3>${promotionTag(one.group.iPreType)} 组合促销</h3>${one.products.map(entry)}</div>`,
    ),
    products.map(entry),
    below,
  ]);
}

export const attachmentRow = (
  { cOriginalName, cFileName, cUrl, cExtName, cFileSize }: OrderAttachment,
  options: Pick<DownloadRowOptions, "downloads" | "remove">,
): TemplateResult =>
  downloadRow({
    ...options,
    name: cOriginalName || cFileName || "附件",
    url: cUrl ? imgFullUri(cUrl) : "",
    type: cExtName,
    size: cFileSize ? `${cFileSize}k` : "",
  });

export const statistics = (total: ReturnType<typeof totalsOf>): TemplateResult =>
  section(
    "金额",
    [
      fact("商品种类", total.productType),
      fact("商品数量", total.productCount),
      shop.FunctionOptions.OPENAUXUNIT ? fact("辅计量", total.auxSum) : nothing,
      fact("商品金额", shopYuan(total.totalPrice)),
      fact("促销优惠", shopYuan(total.fPromotionMoney)),
      fact("返利抵扣", shopYuan(total.rebateAmount)),
      fact("返利转现金", shopYuan(total.rebateTocash)),
    ],
    undefined,
    "order-figures num",
  );
