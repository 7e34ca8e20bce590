/**
 * What stands on the schedule of one day: visits to terminals and to dealers and the orders of activities, or, for
 * the patrol, its bills. The lists come one after the other, and each is shown as soon as it has loaded.
 */

import type { ActivityBill } from "#areas/schedule/bill";
import { listOrders, listPatrols } from "#areas/schedule/bill";
import type { VisitRecord } from "#areas/visits/visit";
import { LatestLoad } from "#blocks/latestLoad";
import { getRows } from "#blocks/list/source";
import { reportFailure, ServiceError } from "#core/service";
import type { Host } from "#screen/page";

export interface DayLists {
  visits?: readonly VisitRecord[];
  dealerVisits?: readonly VisitRecord[];
  orders?: readonly ActivityBill[];
  patrols?: readonly ActivityBill[];
}

type Fetch = (date: string) => Promise<DayLists>;

export const listVisits = (date: string): Promise<VisitRecord[]> =>
  getRows("HTTP_VISIT_GETSCHEDULES", { date, page: 0, size: 100 });
const listDealerVisits = (date: string): Promise<VisitRecord[]> =>
  getRows("HTTP_CUSTOMERVISIT_GETSCHEDULES", { date });

export const SALES: readonly Fetch[] = [
  async (date) => ({ visits: await listVisits(date) }),
  async (date) => ({ dealerVisits: await listDealerVisits(date) }),
  async (date) => ({ orders: await listOrders(date) }),
];
export const PATROL: readonly Fetch[] = [async (date) => ({ patrols: await listPatrols(date) })];

export class Day {
  lists: DayLists = {};
  hasFailed = false;
  private date = "";
  private readonly loads: LatestLoad;

  constructor(
    private readonly host: Host,
    private readonly steps: readonly Fetch[],
  ) {
    this.loads = new LatestLoad(host);
  }

  get isLoading(): boolean {
    return this.loads.isUnderWay;
  }

  /** Another day's rows are cleared at once; the same day's stay until the new replies arrive. */
  async load(date: string): Promise<void> {
    if (date !== this.date) this.lists = {};
    this.date = date;
    this.hasFailed = false;
    this.host.render();
    await this.loads.run(
      async (counts) => {
        for (const fetch of this.steps) {
          const fetched = await fetch(date);
          if (!counts()) return;
          this.lists = { ...this.lists, ...fetched };
          this.host.render();
        }
      },
      (failure) => {
        this.hasFailed = true;
        // The page shows a network failure itself, in place of the rows.
        if (!(failure instanceof ServiceError) || failure.kind === "business") reportFailure(failure);
      },
    );
    this.host.render();
  }

  /** True once all lists have loaded and none has a row. */
  get isEmpty(): boolean {
    const lists = Object.values(this.lists);
    return lists.length === this.steps.length && lists.every((list) => list.length === 0);
  }

  /** Undefined until the first list has loaded. The orders of activities aren't counted. */
  get counts(): Counts | undefined {
    if (Object.keys(this.lists).length === 0) return undefined;
    const { visits = [], dealerVisits = [], patrols = [] } = this.lists;
    return count([...[...visits, ...dealerVisits].map(visitState), ...patrols.map(billState)]);
  }
}

/* ---------- How far the day has come ---------- */

export const STATES = {
  notVisitedNum: ["未拜访", "grey"],
  unfinishedNum: ["进行中", "blue"],
  completedNum: ["已完成", "green"],
  InvalidNum: ["已作废", "red"],
} as const;
export type DayState = keyof typeof STATES;

export type Counts = Record<DayState | "total", number>;

/** By the number of the state, which comes as a number or as a text. */
const VISIT_STATES: readonly DayState[] = ["notVisitedNum", "unfinishedNum", "InvalidNum", "completedNum"];
const BILL_STATES: readonly DayState[] = [
  "notVisitedNum",
  "notVisitedNum",
  "completedNum",
  "InvalidNum",
  "unfinishedNum",
];

export const visitState = ({ status }: VisitRecord): DayState | undefined =>
  VISIT_STATES[Number.parseInt(String(status), 10)];
export const billState = ({ billStatus }: ActivityBill): DayState | undefined =>
  BILL_STATES[Number(billStatus ?? 0)];

/** An unknown state counts in the total only. */
export function count(states: readonly (DayState | undefined)[]): Counts {
  const of = (state: DayState) => states.filter((one) => one === state).length;
  return {
    total: states.length,
    notVisitedNum: of("notVisitedNum"),
    unfinishedNum: of("unfinishedNum"),
    completedNum: of("completedNum"),
    InvalidNum: of("InvalidNum"),
  };
}
