/** The order as it is saved or submitted. It is built on a copy at each attempt. */
import {
  linesOf,
  type NewOrder,
  type OrderAttachment,
  type OrderDetailLine,
  type RebateUse,
} from "#areas/ordering/order/order";
import { type Sections, withSections } from "#areas/ordering/order/sections";
import type { Id } from "#areas/ordering/product";
import type { Maybe } from "#core/nullable";
import { fieldsOf } from "#core/utils";

/** The memo for every line of a SKU. */
export interface Remark {
  skuid?: Id;
  val?: string;
}

/** What the user changes or adds. */
export interface Additions {
  sections: Sections;
  /** The chosen rebate uses, once the order has been recomputed with them. */
  rebateAmount?: RebateUse[];
  message: string;
  papers: readonly OrderAttachment[];
  remarkList: readonly Remark[];
}

const LINE_FIELDS =
  `cOrderProductType iSKUId iProductId iQuantity iShoppingCartId bSelectedGiveaway cProductCode
  cProductName cSpecDescription fSalePrice fTransactionPrice fSaleCost fSalePayMoney iComPreGroupId iMinOrderQuantity
  cErpCode iAuxUnitQuantity iConversionRate cProductAuxUnitName cProductUnitName iGroupIndex oOrderProductApportions
  cMemo`.split(/\s+/);
const ONLY_WHEN_SET = ["iShoppingCartId", "iComPreGroupId", "cErpCode", "oOrderProductApportions", "cMemo"];
const PAPER_FIELDS = ["cFileName", "cUrl", "cFileSize", "cExtName", "cOriginalName", "cFolder"];

export function memoOf(line: OrderDetailLine, remarkList: readonly Remark[]): Maybe<string> {
  const remark = remarkList.findLast(({ skuid }) => String(skuid) === String(line.iSKUId));
  return remark?.val ?? line.cMemo;
}

function slimmed(line: OrderDetailLine, { remarkList }: Additions): OrderDetailLine {
  const whole = {
    ...line,
    iMinOrderQuantity: line.oSKU?.iMinOrderQuantity ?? line.iMinOrderQuantity ?? undefined,
    cMemo: memoOf(line, remarkList),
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
