/** Planning a visit: what for, whether such a plan exists already, and the plan itself. */

import type { Side, VisitRecord } from "#areas/visits/visit";
import { listService } from "#blocks/list/source";
import type { DateInput } from "#core/dates";
import type { Nullable } from "#core/nullable";
import { savedFields } from "#core/saveReply";
import { get, post } from "#core/service";
import { filledWith } from "#core/utils";

/** The purpose of a visit. */
export type Subject = Nullable<{
  id: string;
  code: string;
  name: string;
  region: string;
  agency: string;
  cityUnitId: string;
  terminalGradeId: string;
  organizationId: string;
  marketAreaId: string;
}>;

/** The terminal that is planned for. */
export type PlannedTerminal = { id: string } & Nullable<{
  code: string;
  name: string;
  address: string;
}>;

/** What the forms of the visit depend on. */
export type TerminalKind = Nullable<{
  canalTypeId: string;
  seniorTerminalTypeId: string;
}>;

export const terminalKind = async (terminalStoreId: string): Promise<TerminalKind> =>
  (await get<TerminalKind>("HTTP_VISIT_GETTBYTERMINALSTORE", { terminalStoreId })) ?? {};

export const listSubjects = listService<Subject, { terminalId: string }>("HTTP_VISIT_SUBJECTS", {
  size: 999,
});

export const listDealerSubjects = listService<Subject, { distributorId: string }>(
  "HTTP_CUSTOMERVISIT_SUBJECTS",
  { size: 999 },
);

/** The service takes a plan whole: what isn't known yet is null. */
const FIELDS = [
  ..."id ts creator creationTime modifier modifiedTime oldValue promptMessage code remark isEnable".split(
    " ",
  ),
  ..."personId personCode personName subjectId subjectCode subjectName visitDate".split(" "),
  ..."terminalId terminalCode terminalName terminalAddress signTime signAddress finishTime".split(" "),
  ..."taskSource headDoorPhotos status chanalType seniorTerminalType officeId officeCode officeName".split(
    " ",
  ),
  ..."region agency cityUnitId cityUnitCode cityUnitName".split(" "),
  ..."terminalGradeId terminalGradeCode terminalGradeName isSigned cancelReason".split(" "),
  ...Array.from({ length: 30 }, (_, index) => `ext${String(index + 1).padStart(2, "0")}`),
];

/** A visit that need not be stored yet. */
export type Plan = Nullable<{
  id: string;
  visitDate: DateInput;
  terminalGradeId: string;
  organizationId: string;
  [field: string]: unknown;
}>;

export const newPlan = ({ id, code = null, name = null }: PlannedTerminal, kind: TerminalKind): Plan => ({
  ...filledWith(null, FIELDS),
  dr: 0,
  persistStatus: "new",
  type: "private",
  terminalId: id,
  terminalCode: code,
  terminalName: name,
  chanalType: kind.canalTypeId ?? null,
  seniorTerminalType: kind.seniorTerminalTypeId ?? null,
});

/** A new plan names its subject without the code, but a stored one must not keep the former subject's. */
export const subjectOf = (plan: Plan, { id, code, name }: Subject) => ({
  ...{ subjectId: id, subjectName: name },
  ...(plan.id && { subjectCode: code ?? null }),
});

/** A plan for another purpose. Grade and business unit are the terminal's: few subjects have any of their own. */
export const withSubject = (plan: Plan, subject: Subject): Plan => ({
  ...plan,
  ...subjectOf(plan, subject),
  region: subject.region ?? null,
  agency: subject.agency ?? null,
  cityUnitId: subject.cityUnitId ?? null,
  terminalGradeId: subject.terminalGradeId ?? plan.terminalGradeId ?? null,
  organizationId: subject.organizationId ?? plan.organizationId ?? null,
});

const SERVICES = {
  terminal: { findSame: "HTTP_VISIT_VISITSUBECTSCHECKUNIQUE", create: "HTTP_VISIT_RECORDS" },
  dealer: { findSame: "HTTP_VISIT_CUSTOMERVISITSUBECTSCHECKUNIQUE", create: "HTTP_CUSTOMERVISIT_RECORDS" },
} as const;

/** The id of a visit that is planned already, if there is one like this. An empty reply comes as an empty record. */
export async function findSamePlan(plan: Plan, side: Side = "terminal"): Promise<string | undefined> {
  const reply = await post<unknown>(SERVICES[side].findSame, plan, { showPreloader: true });
  const id = typeof reply === "object" && reply !== null ? (reply as { id?: unknown }).id : reply;
  return id ? String(id) : undefined;
}

export const savePlan = async (plan: Plan, side: Side = "terminal"): Promise<VisitRecord> =>
  savedFields(await post(SERVICES[side].create, plan, { showPreloader: true })) as VisitRecord;
