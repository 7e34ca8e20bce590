/** What the shared list, search, detail and save need to know of one kind of ERP application. */
import type { IndentType } from "#areas/erp/status";
import type { ErpMethod } from "#blocks/erpGateway";
import type { FilterData } from "#blocks/filter/field";
import { type Listing, rowsOf } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import type { RowOptions } from "#screen/views";

export interface ErpBill {
  fstatusflag?: Maybe<Numeric>;
  /** The organisation's code; of a credit application its credit control domain. */
  pk_org?: Maybe<string>;
  /** The rows of a promotional-goods application; of the others those after their first. */
  bvos?: Maybe<object[]>;
}

type FieldOfRows<Bill> = Bill extends { bvos?: Maybe<(infer Row)[]> } ? keyof Row : never;

export interface ErpBillKind<Bill extends ErpBill> {
  indentType: IndentType;
  billType: "4320" | "4313" | "4642";
  name: string;
  keyField: keyof Bill & string;
  /** Sent as `billOrTranstype` of the trail query. */
  trailTypeField: keyof Bill;
  /** The note of the trail's first step. */
  startNote: string;
  historyKey: string;
  pages: {
    list: "pages/indentCredit" | "pages/indentPrice" | "pages/indentPromotionApply";
    detail: "pages/indentCreditMessage" | "pages/indentPriceMessage" | "pages/indentPromotionMessage";
    form: "pages/indentCreditAdded" | "pages/indentPriceAdded" | "pages/indentPromotionAdded";
  };
  /** One method saves and deletes; its `type` codes differ by kind. */
  save: {
    method: ErpMethod;
    listField: string;
    types: { edit: "2" | "3"; delete: "2" | "3" };
    /** More data of a save, beside the bill and the type. */
    more?: () => object;
    /** Finds the bill in the reply's first record, where that isn't the bill itself. */
    savedBill?: (record: never) => Maybe<Bill>;
  };
  load(key: string): Promise<Maybe<Bill>>;
  /** What an approver decides on, in the bill and its rows. No names, pictures or computed totals. */
  decidedOn: readonly ((keyof Bill | FieldOfRows<Bill>) & string)[];
  /** The user's bills; `filter` is what the bill filter gives, when it is set. */
  list(filter?: FilterData): Listing<Bill>;
  search(keyword: string): Listing<Bill>;
  row(bill: Bill): Pick<RowOptions, "title" | "lines">;
}

export const keyOf = <Bill extends ErpBill>(kind: ErpBillKind<Bill>, bill: Maybe<Bill>): string =>
  String(bill?.[kind.keyField] ?? "");

/** A bill of several quotas or goods may come as a record for each. The first stands for the bill. */
export function joinRecords<Bill extends { bvos?: Maybe<Bill[]> }>(
  records: Bill[],
  keyField: keyof Bill,
): Maybe<Bill> {
  const [bill, ...more] = records;
  const others = more.filter((record) => record[keyField] === bill?.[keyField]);
  return bill && { ...bill, bvos: [...rowsOf(bill.bvos), ...others] };
}
