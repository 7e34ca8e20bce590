/**
 * A bill that changes submitted targets. Sales and payback bills are the same but for their field names and services,
 * which an `AdjustmentKind` holds.
 */
import { type Figure, numberOf, total } from "#areas/targets/figures";
import type { ApprovalSettings } from "#blocks/approval/settings";
import { getPersistStatusDatas } from "#blocks/form/rows";
import { type Listing, listService, rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { type Endpoint, get, getRecord, post } from "#core/service";
import { currentOrganization, person, userMarketArea } from "#core/user";
import type { PageUrl } from "#screen/links";

type LineKey = "saleStandardContentId" | "returnmoyStandardContentId";
type OldValue = "saleRangeValue" | "returnmoyRangeValue";
type Names = "customerName" | "productGroupName" | "productBrandName" | "productLineName";

/** A target line as the picker lists it. On a bill it also has its target's id and the new values. */
export type AdjustmentLine = Nullable<
  { id: string; month: number; persistStatus: string } & Record<Names | LineKey, string> &
    Record<OldValue | "agreeValue" | "updateRangeValue" | "updateAgreeValue", number | string>
>;

type Prefix = "sale" | "returnmoy";
type Totals =
  "updateYearRangeValue" | "saleYearRangeValue" | "updateYearrangeValue" | "returnmoyYearrangeValue";

export type AdjustmentBill = Nullable<
  {
    id: string;
    applyCode: string;
    /** The applicant. */
    marrkId: string;
    marrkName: string;
    billStatusName: string;
    remark: string;
    state: number | string;
  } & Record<`${Prefix}TargetRange${"Id" | "Year"}`, string> &
    Record<`${Prefix}ApplyItems`, AdjustmentLine[]> &
    Record<Totals, number | string>
>;

export interface AdjustmentKind {
  /** "销量目标" or "回款目标". */
  name: string;
  /** "" if it isn't known. */
  unit: string;
  /** Starts the names of the bill's range, market and line fields. */
  prefix: Prefix;
  oldTotal: Totals;
  newTotal: Totals;
  /** Every line has an agreement target, and no new value may be left empty. */
  needsBothValues: boolean;
  approval: ApprovalSettings & { process: string };
  services: Record<"list" | "search" | "detail" | "create" | "update" | "delete" | "targets", Endpoint>;
  /** The delete service's parameter. */
  deleteKey: "id" | "Id";
  /** Where the bills are shown. */
  pages: PageUrl[];
}

export const linesOf = ({ prefix }: AdjustmentKind, bill: AdjustmentBill): AdjustmentLine[] =>
  rowsOf(bill[`${prefix}ApplyItems`]);
export const targetIdOf = ({ prefix }: AdjustmentKind, line: AdjustmentLine): string =>
  String(line[`${prefix}StandardContentId`]);
export const oldValueOf = ({ prefix }: AdjustmentKind, line: AdjustmentLine): Figure =>
  line[`${prefix}RangeValue`];
export const hasAgreement = (kind: AdjustmentKind, line: AdjustmentLine): boolean =>
  kind.needsBothValues || (line.agreeValue ?? undefined) !== undefined;

export function newBill({ prefix }: AdjustmentKind): AdjustmentBill {
  const [applicant, market, unit] = [person(), userMarketArea(), currentOrganization()];
  const bill = {
    marrkId: applicant.id,
    marrkName: applicant.name,
    marrkCode: applicant.code,
    [`${prefix}TargetRangeId`]: "",
    [`${prefix}TargetRangeYear`]: "",
    [`${prefix}ApplyItems`]: [],
    changeRangeValue: "",
    [`${prefix}MarketId`]: market.id ?? "",
    [`${prefix}MarketCode`]: market.code ?? "",
    [`${prefix}MarketName`]: market.name ?? "",
    organizationId: unit.organizationId,
    organizationName: unit.organizationName,
    remark: "",
  };
  return bill;
}

/** Appends the picked targets that aren't on the bill yet, with their present values as the new ones. */
export function withTargets(
  kind: AdjustmentKind,
  lines: AdjustmentLine[],
  targets: AdjustmentLine[],
): AdjustmentLine[] {
  const added = targets
    .filter(({ id }) => !lines.some((line) => targetIdOf(kind, line) === String(id)))
    .map((target) => ({
      ...target,
      id: "",
      [`${kind.prefix}StandardContentId`]: target.id,
      updateRangeValue: oldValueOf(kind, target),
      updateAgreeValue: target.agreeValue,
    }));
  return [...lines, ...added];
}

/** Of the assessment targets; agreement targets aren't totalled. */
export const totalsOf = (kind: AdjustmentKind, lines: AdjustmentLine[]) => ({
  before: total(lines.map((line) => oldValueOf(kind, line))),
  after: total(lines.map((line) => line.updateRangeValue)),
});

/** An empty value counts as 0. */
const typedNumber = (value: Figure) => (String(value ?? "").trim() === "" ? 0 : numberOf(value));
const isUnchanged = (before: Figure, after: Figure) => (numberOf(before) ?? 0) === typedNumber(after);

function lineProblems(kind: AdjustmentKind, line: AdjustmentLine): string[] {
  const isAgreed = hasAgreement(kind, line);
  const isSame =
    isUnchanged(oldValueOf(kind, line), line.updateRangeValue) &&
    (!isAgreed || isUnchanged(line.agreeValue, line.updateAgreeValue));
  return [
    typedNumber(line.updateRangeValue) === undefined && "考核目标不是数值",
    isAgreed && typedNumber(line.updateAgreeValue) === undefined && "协议目标不是数值",
    isSame && "考核目标及协议目标都未变化",
  ].filter((problem) => problem !== false);
}

/** Why the lines can't be submitted; "" if they can. */
export function problemOf(kind: AdjustmentKind, lines: AdjustmentLine[]): string {
  if (lines.length === 0) return "请选择调整目标";
  const tips = lines.flatMap((line, index) => {
    const problems = lineProblems(kind, line);
    return problems.length ? [`第${index + 1}条目标:${problems.join(",")}`] : [];
  });
  const hasGap = lines.some(
    (line) => (line.updateRangeValue ?? "") === "" || (line.updateAgreeValue ?? "") === "",
  );
  return tips.join("\n") || (kind.needsBothValues && hasGap ? "请完整填写信息" : "");
}

export const getBill = (kind: AdjustmentKind, id: string): Promise<AdjustmentBill> =>
  getRecord<AdjustmentBill>(kind.services.detail, { id });

export const deleteBill = (kind: AdjustmentKind, id: string): Promise<unknown> =>
  get(kind.services.delete, { [kind.deleteKey]: id });

/** Marks the lines for the update service. `opened` is the bill as the form has loaded it. */
export const marked = (
  kind: AdjustmentKind,
  bill: AdjustmentBill,
  opened: Maybe<AdjustmentBill>,
): AdjustmentBill => ({
  ...bill,
  [`${kind.prefix}ApplyItems`]: getPersistStatusDatas(linesOf(kind, opened ?? {}), linesOf(kind, bill)),
});

/** A new bill goes out without marks, and with an empty status. */
export function createBill(kind: AdjustmentKind, bill: AdjustmentBill) {
  const lines = linesOf(kind, bill).map(({ persistStatus, ...line }) => line);
  const status = { billStatusId: "", billStatusCode: "", billStatusName: "" };
  const body = { ...status, ...bill, [`${kind.prefix}ApplyItems`]: lines };
  return post<AdjustmentBill>(kind.services.create, body, { adds: true });
}

export const updateBill = (kind: AdjustmentKind, bill: AdjustmentBill) =>
  post<AdjustmentBill>(kind.services.update, bill);

/** The service tells no total and may ignore `page`, so a page that brings nothing new ends the list. */
export function listBills(kind: AdjustmentKind, filter: object): Listing<AdjustmentBill> {
  const listing = listService<AdjustmentBill, object>(kind.services.list, { method: "POST", size: 10 })(
    filter,
  );
  const seen = new Set<unknown>();
  return {
    size: listing.size,
    async fetchPage(index) {
      const rows = rowsOf((await listing.fetchPage(index)).rows);
      const hasNews = rows.some(({ id }) => !seen.has(id));
      for (const { id } of rows) seen.add(id);
      return { rows: hasNews ? rows : [] };
    },
  };
}

export const searchBills = (kind: AdjustmentKind, keyword: string): Listing<AdjustmentBill> =>
  listService<AdjustmentBill, object>(kind.services.search, { size: 0 })({ keyword });

/** The user's target lines of a range, to put on a bill. */
export const listTargets = (kind: AdjustmentKind, conditions: object): Listing<AdjustmentLine> =>
  listService<AdjustmentLine, object>(kind.services.targets, { method: "POST", size: 50 })(conditions);
