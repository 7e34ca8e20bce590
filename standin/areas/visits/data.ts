/** Visits to outlets and dealers: for every account of the company a week of them, with today in the middle. */

import { DAY, HOUR } from "#core/dates";
import { staff } from "#standin/data/accounts";
import { channelTypes } from "#standin/data/channels";
import { customers } from "#standin/data/customers";
import { pickerOptions } from "#standin/data/options";
import { organizations } from "#standin/data/organization";
import { outlets } from "#standin/data/outlets";
import { Chance, dateTime } from "#standin/data/random";
import { townTime } from "#standin/data/team";
import { TOWN_CENTRE } from "#standin/data/town";
import { personName } from "#standin/data/words";
import type { Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

const chance = new Chance(121);

/** A day before (negative) or after today. Plans are stored at 08:00, which in the town is 00:00 UTC. */
export const plannedDay = (days = 0): number => townTime(days, 8);

/** "未拜访" "进行中" "已作废" "已完成" */
export const STATUS = { planned: 0, started: 1, void: 2, done: 3 };
type State = keyof typeof STATUS;

export const subjects = pickerOptions.filter(({ list }) => list === "visitSubject");

/** The steps of a visit by its subject, in their order; every one of them begins with the sign-in. */
const STEPS: Record<string, string> = {
  日常拜访: "DISPLAY_CHECK MATERIALS_CHECK MONTHLY_CHECK PURCHASE_REPORT SUMMARY",
  陈列检查: "DISPLAY_CHECK MATERIALS_CHECK SUMMARY",
  新品推广: "DISPLAY_CHECK PURCHASE_REPORT SUMMARY",
  节前备货: "MONTHLY_CHECK PURCHASE_REPORT SUMMARY",
  客诉处理: "SUMMARY",
  政策宣讲: "SUMMARY",
};

export const subjectCards = subjects.flatMap((subject) =>
  ["SIGN", ...STEPS[subject.name]!.split(" ")].map((code, index) => ({
    id: `${subject.id}-${code}`,
    subjectId: subject.id,
    code,
    sortNum: (index + 1) * 10,
    isEnable: 1,
    isMust: 1,
  })),
);

/** What stands on each day's plan, by its distance from today. */
const WEEK: [days: number, states: State[]][] = [
  [-3, ["done", "done", "done", "planned"]],
  [-2, ["done", "started", "void"]],
  [-1, ["done", "done", "planned", "void", "done"]],
  [0, ["done", "started", "planned", "planned", "planned", "void"]],
  [1, ["planned", "planned", "void", "planned"]],
  [2, ["planned", "planned"]],
  [3, ["planned", "planned", "planned"]],
];

const REASONS = ["客户停业", "客户外出，改期拜访", "行程冲突", "道路管制无法到达"];

/** What the visits to outlets and to dealers have in common. */
function plan(account: (typeof staff)[number], days: number, state: State, number: number) {
  const { person } = account;
  const visitDate = plannedDay(days);
  const isSigned = state === "done" || state === "started";
  // If it is still early in the morning, today's visits can't have started at nine.
  const signTime = Math.min(visitDate + (number + 1) * HOUR, Date.now() - HOUR);
  const subject = days === 0 || chance.happens(60) ? subjects[0]! : chance.pick(subjects);
  return {
    personId: person.id,
    personCode: person.code,
    personName: person.name,
    subjectId: subject.id,
    subjectCode: subject.code,
    subjectName: subject.name,
    visitDate,
    status: STATUS[state],
    // Who plans a visit himself may also void it; the others come from a route.
    type: state === "void" || number % 3 === 2 ? "private" : "public",
    isSigned: isSigned ? 1 : 0,
    signTime: isSigned ? signTime : null,
    finishTime: state === "done" ? signTime + HOUR / 2 : null,
    cancelReason: state === "void" ? chance.pick(REASONS) : null,
    remark: null as string | null,
    isEnable: 1,
    dr: 0,
    creator: person.name,
    creationTime: visitDate - 5 * DAY,
    ts: visitDate,
  };
}

const unitOf = (id: string) => {
  const unit = organizations.find((one) => one.id === id)!;
  return { officeId: unit.id, officeCode: unit.code, officeName: unit.name, organizationId: unit.id };
};

const far = ({ latitude, longitude }: { latitude: number; longitude: number }) =>
  Math.hypot(latitude - TOWN_CENTRE.latitude, (longitude - TOWN_CENTRE.longitude) * 0.8);
const open = outlets.filter(({ isEnable }) => isEnable === 1).sort((one, other) => far(one) - far(other));
/** Without the list's first dealer, whom a newcomer chooses for his first visit: it shouldn't be finished already. */
const dealers = customers
  .filter(({ channelTypeId, isEnable }) => channelTypeId === channelTypes[0]!.id && isEnable === 1)
  .slice(1);

export const visits = staff.flatMap((account, who) =>
  WEEK.flatMap(([days, states]) =>
    states.map((state, number) => {
      // Today's are around the main square, where a phone in the town stands.
      const outlet = days === 0 ? open[number + (who % 5) * states.length]! : chance.pick(open);
      const visit = plan(account, days, state, number);
      return {
        id: `visit${who + 1}${days + 3}${number + 1}`,
        code: `BF${who + 1}${days + 3}0000${number + 1}`,
        ...visit,
        ...unitOf(outlet.organizationId),
        customerId: outlet.terminalSuppliers[0]!.customerId,
        terminalId: outlet.id,
        terminalCode: outlet.code,
        terminalName: outlet.name,
        terminalAddress: outlet.address,
        chanalType: outlet.canalTypeId,
        seniorTerminalType: outlet.seniorTerminalTypeId,
        terminalGradeId: outlet.terminalGradeId,
        terminalGradeName: outlet.terminalGradeName,
        cityUnitId: outlet.cityMarketId,
        cityUnitName: outlet.cityMarketName,
        signAddress: visit.isSigned ? `济南市${outlet.countyName}${outlet.address}` : null,
      };
    }),
  ),
);

/** Every second day one or two dealers. */
export const dealerVisits = staff.flatMap((account, who) =>
  WEEK.filter(([days]) => days % 2 === 0).flatMap(([days, states]) =>
    states.slice(0, 2).map((state, number) => {
      const dealer = chance.pick(dealers);
      const visit = plan(account, days, state, number + 3);
      return {
        id: `dealerVisit${who + 1}${days + 3}${number + 1}`,
        code: `JX${who + 1}${days + 3}0000${number + 1}`,
        ...visit,
        ...unitOf(dealer.organizationId),
        customerId: dealer.id,
        distributorId: dealer.id,
        distributorCode: dealer.code,
        distributorName: dealer.name,
        customerCode: dealer.code,
        channelTypeId: dealer.channelTypeId,
        address: dealer.detailAddr,
        linkman: personName(chance),
        chanalType: null,
        seniorTerminalType: null,
        terminalGradeId: null,
        signAddress: visit.isSigned ? `济南市${dealer.countyName}${dealer.detailAddr ?? ""}` : null,
      };
    }),
  ),
);

/** The records of outlets and dealers hold the time of their last visit. */
export function noteLastVisit({ outlets: shops, customers: firms }: Tables, visit: Row): void {
  const { terminalId, distributorId, signTime } = visit;
  const shop = shops.find(({ id }) => id === terminalId);
  const firm = firms.find(({ id }) => id === distributorId);
  if (shop && !(shop["lastVisitTime"] > dateTime(signTime))) shop["lastVisitTime"] = dateTime(signTime);
  if (firm && !(firm["lastvisit_date"] > signTime)) firm["lastvisit_date"] = signTime;
}

declare module "#standin/engine" {
  interface Tables {
    dealerVisits: Row[];
    subjectCards: Row[];
    visits: Row[];
  }
}

provide({
  tables: { dealerVisits, subjectCards, visits },
  afterLoad: (seeds) => {
    for (const visit of [...visits, ...dealerVisits]) if (visit.isSigned) noteLastVisit(seeds, visit);
  },
});
