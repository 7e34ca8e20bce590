/** Execution bills and patrol bills: what is recorded on site, and the services that store it. */
import type { BillKind, FormKind } from "#areas/execution/billKinds";
import type { ActivityBill } from "#areas/schedule/bill";
import { rowsOf } from "#blocks/list/source";
import { isPresent, type Maybe, type Nullable } from "#core/nullable";
import { router } from "#core/router";
import { checkSavedId } from "#core/saveReply";
import { type Endpoint, get, post, put, ServiceError } from "#core/service";

export type Bill = ActivityBill &
  Nullable<{
    /** The photos of an execution bill are filed under it. */
    billCode: string;
    /** Every write raises it, also one from the shared page. */
    version: number | string;
    /** 1: the activity allows sharing its execution bills. */
    applyTypeIsShare: string | number;
  }>;

type Row = { id?: unknown };

const waiting = { showPreloader: true };

/** States come as numbers or as texts, "01" or 1. */
export const isNew = ({ billStatus }: Bill): boolean => Number(billStatus) === 1;
export const canBeVoided = ({ billStatus }: Bill): boolean => ![2, 3].includes(Number(billStatus));

/** Nothing if there is no such bill. */
export async function findBill({ services }: BillKind, id: Maybe<string>): Promise<Bill | undefined> {
  const bill = id ? await get<Bill>(services.load, { id }) : undefined;
  return bill?.id ? bill : undefined;
}

/** Resolves with the new bill, or at least its id. */
export const createBill = async ({ services }: BillKind, fields: object): Promise<Bill> =>
  checkSavedId(await post<Bill>(services.create, fields, waiting), "单据创建失败");

export const storeBill = (service: Endpoint, bill: Bill): Promise<Maybe<Bill>> =>
  post<Bill>(service, bill, waiting);

export const replaceExecutionBill = (bill: Bill): Promise<unknown> =>
  put("HTTP_ACTIVITY_VISIT_SUMINSPECTBASES", bill, waiting);

/** The services expect `ids` twice. */
export async function voidBill({ services }: BillKind, { id: ids }: Bill): Promise<void> {
  const path = `${router[services.cancel]}?ids=${encodeURIComponent(ids ?? "")}` as Endpoint;
  await get(path, { ids });
}

export async function isLatestVersion({ id, version }: Bill): Promise<boolean> {
  const latest = (await get("reze-act/app/mer/sum-inspect-bases/interf/query-version", { id })) ?? "";
  // An empty reply is a failure of the service. Called another version, it would send the user out of the form.
  if (latest === "" && isPresent(version)) throw new ServiceError("server");
  return String(latest) === String(version ?? "");
}

/** A copy of the record with each of its lists changed. A missing list counts as empty. */
function mapLists<R extends object>(record: R, { tables }: FormKind, change: (rows: Row[]) => Row[]): R {
  const stored = record as Record<string, Row[]>;
  const lists = Object.values(tables).map(({ list }) => [list, change(rowsOf(stored[list]))]);
  return { ...record, ...Object.fromEntries(lists) };
}

/** The service may send a stored row twice. Equal rows with different ids, or with none, are different rows. */
export const withoutRepeatedRows = <R extends object>(record: R, kind: FormKind): R =>
  mapLists(record, kind, (rows) =>
    rows.filter(({ id }, index) => !id || rows.findIndex((row) => row.id === id) === index),
  );

export const markedUpdated = (bill: Bill, kind: FormKind): Bill => ({
  ...mapLists(bill, kind, (rows) => rows.map((row) => ({ ...row, persistStatus: "upd" }))),
  persistStatus: "upd",
});
