/** Marketing activities as the field force meets them: the schemes, the orders to execute them, the patrol's bills. */

import { plannedDay, visits } from "#standin/areas/visits/data";
import { staff } from "#standin/data/accounts";
import { outlets } from "#standin/data/outlets";
import { billNumber, Chance } from "#standin/data/random";
import { FESTIVAL, HOLIDAY } from "#standin/data/season";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

const chance = new Chance(211);

const KINDS = { "01": "终端活动", "02": "团购活动", "03": "市场活动" };

const SCHEMES: [kind: keyof typeof KINDS, name: string, target: string][] = [
  ["01", `${FESTIVAL}终端陈列奖励`, "核心终端堆头陈列 3 平方米，陈列至节后一周"],
  ["03", "明湖春新品品鉴会", "邀请意见领袖品鉴新品，每场不少于 20 人"],
  ["02", `企业工会${HOLIDAY}团购`, "签约企业工会，整箱采购享团购价"],
];

export const schemes = SCHEMES.map(([kind, name, merTarget], index) => ({
  id: `scheme${index + 1}`,
  name,
  billCode: billNumber("HD", index + 1, 4),
  merTopic: name,
  merTarget,
  applySeniorTypeId: `activityKind${kind}`,
  applySeniorTypeCode: kind,
  applySeniorTypeName: KINDS[kind],
  applyTypeId: `activityType${kind}`,
}));

/** How a bill stands: "未执行", "已完成", "已作废", "暂存". */
type State = "01" | "02" | "03" | "04";

const open = outlets.filter(({ isEnable }) => isEnable === 1);

/** What orders and patrol bills have in common. */
function bill(personId: string, days: number, billStatus: State, isFirst = false) {
  // Today's first order is at a terminal that is visited today.
  const picked = chance.pick(open);
  const visited = days === 0 && isFirst && visits.find(({ id }) => id === "visit134")!.terminalId;
  const outlet = open.find(({ id }) => id === visited) ?? picked;
  const scheme = chance.pick(schemes);
  return {
    billStatus,
    isClosed: "0",
    applyBaseStatus: "02",
    applyBaseId: scheme.id,
    applyBaseName: scheme.name,
    applySeniorTypeCode: scheme.applySeniorTypeCode,
    applySeniorTypeName: scheme.applySeniorTypeName,
    applytypeid: scheme.applyTypeId,
    applyTypeId: scheme.applyTypeId,
    applyObject: outlet.name,
    marrkDate: plannedDay(days),
    creationTime: plannedDay(days - 2),
    terminalStoreId: outlet.id,
    terminalStoreCode: outlet.code,
    terminalStoreName: outlet.name,
    terminalStoreAddress: outlet.address,
    chanalType: outlet.canalTypeId,
    seniorTerminalType: outlet.seniorTerminalTypeId,
    terminalGradeId: outlet.terminalGradeId,
    organizationId: outlet.organizationId,
    personId,
  };
}

const isPatrol = ({ posts }: (typeof staff)[number]) => posts.every(({ role }) => role === "patrol");

const ORDERS: [days: number, states: State[]][] = [
  [-1, ["02", "01"]],
  [0, ["01"]],
  [1, ["01", "03"]],
];
const PATROLS: [days: number, states: State[]][] = [
  [-1, ["02", "02", "03"]],
  [0, ["02", "04", "01", "01", "01"]],
  [1, ["01", "01"]],
];

export const activityOrders = staff
  .filter((account) => !isPatrol(account))
  .flatMap(({ person }, who) =>
    ORDERS.flatMap(([days, states]) =>
      states.map((state, number) => {
        const id = `order${who + 1}${days + 1}${number + 1}`;
        return { id, sumInspectBaseId: id, ...bill(person.id, days, state, number === 0) };
      }),
    ),
  );

/** A daily patrol inspects a terminal, not an activity. */
const NO_ACTIVITY = Object.fromEntries(
  [
    "applyBaseId",
    "applyBaseName",
    "applySeniorTypeCode",
    "applySeniorTypeName",
    "applytypeid",
    "applyTypeId",
  ].map((field) => [field, undefined]),
);

export const patrolBills = staff.filter(isPatrol).flatMap(({ person }, who) =>
  PATROLS.flatMap(([days, states]) =>
    states.map((state, number) => ({
      id: `patrol${who + 1}${days + 1}${number + 1}`,
      ...bill(person.id, days, state),
      ...(number % 2 === 0
        ? {
            ...NO_ACTIVITY,
            sumPotrolTypeId: "uk_inspect_type_daily",
            type: number % 4 === 0 ? "private" : "public",
          }
        : { sumPotrolTypeId: "uk_inspect_type_activity" }),
    })),
  ),
);

declare module "#standin/engine" {
  interface Tables {
    activityOrders: Row[];
    patrolBills: Row[];
    schemes: Row[];
  }
}

provide({ tables: { activityOrders, patrolBills, schemes } });
