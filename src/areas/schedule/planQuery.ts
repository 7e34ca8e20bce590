/** What the plan form was opened for. */

import type { ActivityBill } from "#areas/schedule/bill";
import type { PlannedTerminal } from "#areas/schedule/plan";
import type { VisitRecord } from "#areas/visits/visit";
import type { DateInput } from "#core/dates";
import { parseJSON } from "#core/storage";
import { samePage } from "#screen/address";
import { standdatefmt } from "#screen/helpers";

type Text = string | null;

export interface PlanQuery {
  /** A moment within the day to plan for. */
  plannedTime?: DateInput | null;
  terminalId?: Text;
  terminalCode?: Text;
  terminalName?: Text;
  address?: Text;
  terminalGradeId?: Text;
  /** The business unit, under either name. */
  officeId?: Text;
  organizationId?: Text;
  /** What is to be changed, in place of a new plan. */
  record?: VisitRecord & ActivityBill;
  pagefromurl?: string;
  fromPageUrl?: string;
  /** The customer that was chosen on the map, as JSON. */
  mapCustDetail?: string;
  homePageUrl?: string;
}

/** Nothing while the terminal is still to be chosen. */
export function terminalOf(query: PlanQuery): PlannedTerminal | undefined {
  const { terminalId, terminalCode, terminalName, address } = query;
  const given = { id: terminalId, code: terminalCode, name: terminalName, address };
  const { id, ...terminal } = samePage(query.fromPageUrl, "pages/customerMap") ? onMap(query) : given;
  return id ? { id, ...terminal } : undefined;
}

function onMap({ mapCustDetail = "" }: PlanQuery): Partial<PlannedTerminal> {
  const { id, code, name, addr } = parseJSON<Record<string, string>>(mapCustDetail) ?? {};
  return { id, code, name, address: addr };
}

/** The pages of a visit change its subject here and those of an order its activity; others plan something new. */
export function purposeOf({ pagefromurl = "" }: PlanQuery): "visit" | "order" | "any" {
  if (pagefromurl.includes("pages/activityVisitInspection")) return "order";
  return pagefromurl.includes("pages/scheduleVisitMessage") ? "visit" : "any";
}

/** Nobody plans for a day that has gone by. */
export function firstDay(wanted?: DateInput | null): string {
  const today = standdatefmt(Date.now());
  const day = standdatefmt(wanted || today);
  const isPast = day < today;
  return isPast ? today : day;
}
