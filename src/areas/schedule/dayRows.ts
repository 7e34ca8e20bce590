/** The rows of a day's schedule: the outlet or dealer, its distance, the subject and the visit's state. */
import { html, nothing, type TemplateResult } from "lit-html";
import { type ActivityBill, otherName } from "#areas/schedule/bill";
import { billState, type DayLists, type DayState, STATES, visitState } from "#areas/schedule/day";
import { kindTag } from "#areas/visits/head";
import { hostName, hostPlace, type Side, type VisitRecord } from "#areas/visits/visit";
import { dotted } from "#core/texts";
import { distanceTo } from "#phone/distance";
import { icon } from "#screen/icons";
import { listRow, type Part, type RowOptions, rows, tag } from "#screen/views";

export interface DayOpeners {
  openVisit: (side: Side, visit: VisitRecord) => void;
  openOrder: (bill: ActivityBill) => void;
  openPatrol: (bill: ActivityBill) => void;
  /** For the day of several people. */
  showsPerson?: boolean;
}

/** Each list has an area of its own, even while it is empty. */
export function dayRows(lists: DayLists, openers: DayOpeners): TemplateResult {
  const { openVisit, openOrder, openPatrol, showsPerson } = openers;
  const { visits = [], dealerVisits = [], orders = [], patrols = [] } = lists;
  const bills = patrols.length > 0 ? patrols : orders;
  const openBill = patrols.length > 0 ? openPatrol : openOrder;
  return html`
    ${group("终端拜访", "visitItemsWrap", visits, (visit) =>
      listRow({
        ...visitRow(visit, distanceTo(hostPlace("terminal", visit))),
        ...(showsPerson && { lines: [dotted(visit.personName, visit.terminalAddress)] }),
        className: "btn-visitDetail",
        onClick: () => openVisit("terminal", visit),
      }),
    )}
    ${group("经销商拜访", "visitCustomerItemsWrap", dealerVisits, (visit) =>
      listRow({
        ...visitRow(visit),
        className: "btn-customerVisitDetail",
        onClick: () => openVisit("dealer", visit),
      }),
    )}
    ${group(patrols.length > 0 ? "巡查单" : "活动执行", "visitActiveItemsWrap", bills, (bill) =>
      listRow({
        // The counts above a patrol's day say 未拜访, too.
        ...billRow(bill, patrols.length > 0 ? "未拜访" : undefined),
        className: "btn-active",
        onClick: () => openBill(bill),
      }),
    )}`;
}

const group = <R>(
  title: string,
  id: string,
  records: readonly R[],
  row: (record: R) => TemplateResult,
) => html`
  ${records.length > 0 ? html`<h2 class="day-group">${title}<small class="num">${records.length}</small></h2>` : nothing}
  ${rows(records.map(row), "day-rows", id)}`;

export const visitRow = (visit: VisitRecord, distance?: string): RowOptions => ({
  title: hostName(visit),
  after: stateTag(visitState(visit)),
  lines: [visit.terminalAddress ?? visit.address],
  footer: html`<span class="customername-border">${kindTag(visit)}</span>
    <span class="day-subject">${visit.subjectName}</span>
    ${distance ? html`<span class="day-distance num">${icon("place")}${distance}</span>` : nothing}`,
});

/** A daily patrol's bill belongs to no activity. In place of its kind it shows 临时 or 路线, as a visit does. */
export function billRow(
  { applySeniorTypeName: kind, type, ...bill }: ActivityBill,
  /** What the page calls a bill that nobody has worked on. */
  untouched = "未执行",
): RowOptions {
  const title = bill.terminalStoreName || bill.applyObject;
  return {
    title,
    after: stateTag(billState(bill), { notVisitedNum: untouched, unfinishedNum: "暂存" }),
    lines: [dotted(otherName(title, bill), bill.applyBaseName), bill.terminalStoreAddress],
    footer: kind
      ? html`<span class="type-color visit-kind" data-kind=${kind}>${kind}</span>`
      : type && html`<span class="customername-border">${kindTag({ type })}</span>`,
  };
}

const stateTag = (state?: DayState, texts: Partial<Record<DayState, string>> = {}): Part =>
  state && tag(texts[state] ?? STATES[state][0], STATES[state][1]);
