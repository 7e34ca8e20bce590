/** The fees of an activity: estimated in its policy and its application, actual in its summary. */
import { rowsOf } from "#blocks/list/source";
import { sumOf } from "#blocks/rowEditor/amounts";
import { constant } from "#core/constant";
import type { Maybe, Nullable } from "#core/nullable";
import { type Numeric, sum } from "#core/numbers";
import { get, post } from "#core/service";

type PayeeField = `payObject${"Supplier" | "Cust" | "Person"}`;

export type Fee = Nullable<
  Record<`${PayeeField}${"Id" | "Code" | "Name"}`, string> & {
    id: string;
    feeItemId: string;
    feeItemName: string;
    estimateFee: Numeric;
    actualFee: Numeric;
    /** Who bears it: `ENUM_FEEUNDERTAKE`. */
    undertakeTypeCode: string;
    /** Who is paid: `PAYOBJTYPE`. */
    payObjectTypeCode: string;
    /** In a summary: what the region's market and the organisation bear, and what they have reimbursed. */
    marketDeptUndertakeFee: Numeric;
    marketDeptReimFee: Numeric;
    orgDeptUndertakeFee: Numeric;
    orgDeptReimFee: Numeric;
    /** The sums of both, added by the app. */
    newUndertakeFee: number;
    newDeptReimFee: number;
    persistStatus: string;
  }
>;

export type FeeAmount = "estimateFee" | "actualFee";

const { COMPANY, CUSTOMER } = constant.ENUM_FEEUNDERTAKE;
const { SUPPER, CUSTOM, PERSON } = constant.PAYOBJTYPE;

export const BEARERS: Record<string, string> = { [COMPANY]: "公司承担", [CUSTOMER]: "客户承担" };

interface PayeeKind {
  label: string;
  /** The picker's kind. */
  type: string;
  /** The stem of the row's id, code and name fields. */
  field: PayeeField;
}

const PAYEES: Partial<Record<string, PayeeKind>> = {
  [SUPPER]: { label: "供应商", type: "payObjName", field: "payObjectSupplier" },
  [CUSTOM]: { label: "客户", type: "payObjCustomer", field: "payObjectCust" },
  [PERSON]: { label: "人员", type: "payObjPerson", field: "payObjectPerson" },
};

export const payeeKind = (fee: Fee): PayeeKind | undefined => PAYEES[fee.payObjectTypeCode ?? ""];

export function payeeName(fee: Fee): Maybe<string> {
  const kind = payeeKind(fee);
  return kind && (fee[`${kind.field}Name`] || fee[`${kind.field}Code`]);
}

export const borneBy = (fees: readonly Fee[], bearer: string): Fee[] =>
  fees.filter(({ undertakeTypeCode }) => undertakeTypeCode === bearer);

/** What the company expects an application to cost it. */
export const expectedCost = (fees: readonly Fee[]): number => sumOf(borneBy(fees, COMPANY), "estimateFee");

export const listApplicationFees = (applyId: Maybe<string>): Promise<Fee[]> =>
  get<Fee[]>("HTTP_ACT_FEE", { applyId }).then(rowsOf);

export async function listSummaryFees(
  ids: Record<"applyBaseId" | "policyBaseId" | "sumApplyId", Maybe<string>>,
): Promise<Fee[]> {
  return rowsOf(await get<Fee[]>("HTTP_ACT_SUMFEELIST", ids)).map((fee) => ({
    ...fee,
    newUndertakeFee: sum([fee.marketDeptUndertakeFee, fee.orgDeptUndertakeFee]),
    newDeptReimFee: sum([fee.marketDeptReimFee, fee.orgDeptReimFee]),
  }));
}

/** A fee without an id isn't stored yet. */
export const saveFees = (amount: FeeAmount, fees: Fee[]) =>
  post(amount === "actualFee" ? "HTTP_ACT_SUMFEEUPDATE" : "HTTP_ACT_FEESAVE", fees);
