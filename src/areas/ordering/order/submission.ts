/** The order as it is saved or submitted. It is built on a copy at each attempt. */
import { linesOf, type NewOrder, type OrderDetailLine, type RebateUse } from "#areas/ordering/order/order";
import { type Sections, withSections } from "#areas/ordering/order/sections";
import type { Id } from "#areas/ordering/product";
import { fieldsOf } from "#core/utils";

/** What the user changes or adds. */
export interface Additions {
  sections: Sections;
  /** The chosen rebate uses, once the order has been recomputed with them. */
  rebateAmount?: RebateUse[];
  message: string;
  papers: readonly object[];
  remarkList: readonly { skuid?: Id; val?: string }[];
}

const LINE_FIELDS =
  `cOrderProductType iSKUId iProductId iQuantity iShoppingCartId bSelectedGiveaway cProductCode
  cProductName cSpecDescription fSalePrice fTransactionPrice fSaleCost fSalePayMoney iComPreGroupId iMinOrderQuantity
  cErpCode iAuxUnitQuantity iConversionRate cProductAuxUnitName cProductUnitName iGroupIndex oOrderProductApportions
  cMemo`.split(/\s+/);
const ONLY_WHEN_SET = ["iShoppingCartId", "iComPreGroupId", "cErpCode", "oOrderProductApportions", "cMemo"];
const PAPER_FIELDS = ["cFileName", "cUrl", "cFileSize", "cExtName", "cOriginalName", "cFolder"];

function slimmed(line: OrderDetailLine, { remarkList }: Additions): OrderDetailLine {
  const remark = remarkList.findLast(({ skuid }) => String(skuid) === String(line.iSKUId));
  const whole = {
    ...line,
    iMinOrderQuantity: line.oSKU?.iMinOrderQuantity ?? undefined,
    cMemo: remark?.val ?? line.cMemo,
  };
  const fields = Object.entries(fieldsOf(whole, LINE_FIELDS));
  return Object.fromEntries(
    fields.filter(([name, value]) => (ONLY_WHEN_SET.includes(name) ? value : value !== undefined)),
  );
}

export function createParamsforSubmit(order: NewOrder, additions: Additions) {
  return {
    ...withSections(order, additions.sections),
    oRebates: additions.rebateAmount ?? order.oRebates,
    cRemark: additions.message,
    oAttachments: additions.papers.map((paper) => fieldsOf(paper, PAPER_FIELDS)),
    oOrderDetails: linesOf(order).map((line) => slimmed(line, additions)),
  };
}

export const hasReceiver = ({ cReceiver, cReceiveMobile, cReceiveAddress }: NewOrder): boolean =>
  Boolean(cReceiver && cReceiveMobile && cReceiveAddress);
