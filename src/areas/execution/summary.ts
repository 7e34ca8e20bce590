/** The closing report of an activity: its summary, the result of each participant, and their fees and sales. */
import { type Listing, listService } from "#blocks/list/source";
import { isOff, isOn, isPresent, type Maybe, type Nullable } from "#core/nullable";
import { get } from "#core/service";
import { asText } from "#core/texts";

type Amount = number | string;

export type Summary = Nullable<{
  id: string;
  billCode: string;
  merTopic: string;
  programContent: string;
  channelTypeId: string;
  applyBaseId: string;
  applyTypeName: string;
  beginDate: number;
  endDate: number;
  masterCustomerName: string;
  saleMarketName: string;
  estimatePrice: Amount;
  inspectAmount: Amount;
  refundAmount: Amount;
}>;

export type SummaryRow = Nullable<{
  id: string;
  applyBaseId: string;
  terminalStoreId: string;
  terminalStoreName: string;
  applyObject: string;
  isQualified: boolean | number | string;
  inspectAmount: Amount;
  refundAmount: Amount;
  inspectSaleNumber: Amount;
  /** Stored paths, joined by ",". */
  inspectPhoto: string;
  potrolPhoto: string;
  /** The ids of the execution bill and the patrol bill. */
  inspectBill: string;
  potrolBill: string;
  /** What the bills' templates depend on. */
  channelTypeId: string;
  terminalTypeId: string;
  terminalGradeId: string;
  applyTypeId: string;
}>;

/** A fee or a sale of an execution bill. */
export type BillLine = Nullable<{
  id: string;
  productInfoId_name: string; // ours
  /** The fee's style, and its amount if it was paid in cash. */
  ext17_Name: string; // ours
  ext11: Amount;
  num: Amount;
  amount: Amount;
}>;

const large = { size: 1000 };

export const getSummary = (applyId: Maybe<string>) => get<Summary>("HTTP_ACTIVITY_GET_SUMMARY", { applyId });

const listRows = listService<SummaryRow>("HTTP_ACTIVITY_GET_SUMMARY_LIST", large);

export const listSummaryRows = (activityId: Maybe<string>, summary: Summary): Listing<SummaryRow> =>
  listRows({
    search_EQ_applyBaseId: activityId,
    search_EQ_sumApplyId: summary.id,
    search_LIKE_applyObject: "",
    search_EQ_terminalType: "",
  });

export const listFees = listService<BillLine, object>("HTTP_ACTIVITY_GET_INSPECT_FEES", large);
export const listSales = listService<BillLine, object>("HTTP_ACTIVITY_GET_INSPECT_SALES", large);

type Participant = Pick<SummaryRow, "terminalStoreId" | "applyObject"> & { sumInspectBaseId?: Maybe<string> };

/** A participant who has signed up several times has a result for each execution bill. Some results name no bill. */
export function summaryRowOf(signUp: Participant, rows: readonly SummaryRow[]): SummaryRow | undefined {
  const field = signUp.terminalStoreId ? "terminalStoreId" : "applyObject";
  const results = signUp[field] ? rows.filter((row) => row[field] === signUp[field]) : [];
  const isOfBill = ({ inspectBill }: SummaryRow) => asText(inspectBill) === asText(signUp.sumInspectBaseId);
  return results.find(isOfBill) ?? results[0];
}

export function qualifiedText({ isQualified }: SummaryRow): string {
  // A result without a verdict must not read "否".
  if (!isPresent(isQualified)) return "";
  if (isOn(isQualified)) return "是";
  return isOff(isQualified) || isQualified === "" ? "否" : String(isQualified);
}
