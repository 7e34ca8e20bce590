/** The tab "动态": a customer's latest visits and changes, and the rows of their full lists. */

import type { CustomerChange, CustomerDynamics, CustomerVisit } from "#areas/customers/dealings";
import { allLink, cardRows } from "#areas/customers/detail/views";
import type { Maybe } from "#core/nullable";
import { dotted } from "#core/texts";
import { minutefmt, standdatefmt } from "#screen/helpers";
import { openPage } from "#screen/stack";
import { type Part, type RowOptions, section } from "#screen/views";

const SHOWN = 2;

export const visitRow = (
  { id, subjectName, personName, visitDate }: CustomerVisit,
  opener: { fromPageUrl: string; customerId?: string },
): RowOptions => ({
  title: subjectName ?? "拜访",
  lines: [dotted(personName, standdatefmt(visitDate))],
  onClick: id ? () => openPage("pages/scheduleVisitMessage", { scheduleId: id, ...opener }) : undefined,
});

/** The service writes "null" for a value, or a part of one, that was empty. */
const changedValue = (value: Maybe<string>): string => String(value ?? "").replace(/null/gi, "无") || "无";

export const changeRow = (change: CustomerChange): RowOptions => ({
  title: change.fieldName ?? "信息变更",
  lines: [
    `${changedValue(change.oldFieldValue)} → ${changedValue(change.newFieldValue)}`,
    dotted(change.creator, minutefmt(change.creationTime)),
  ],
});

interface Opener {
  url: string;
  customerId: string;
  protype?: string;
}

export function dynamicsView(
  { visits, changes }: CustomerDynamics,
  { url, customerId, protype }: Opener,
): Part {
  const allVisits = () =>
    openPage("pages/clienteleProspectiveVisit", { visitDatas: visits, customerId, protype });
  const allChanges = () => openPage("pages/clienteleProspectiveChange", { changeDatas: changes, protype });
  return [
    section(
      "拜访记录",
      cardRows(visits.slice(0, SHOWN), (visit) => visitRow(visit, { fromPageUrl: url, customerId })),
      allLink("拜访记录", visits.length, allVisits),
    ),
    section(
      "变更记录",
      cardRows(changes.slice(0, SHOWN), changeRow),
      allLink("变更记录", changes.length, allChanges),
    ),
  ];
}
