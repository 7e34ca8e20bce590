/** For forms that save a whole record or all of its rows: somebody may have changed them since the form was opened. */
import { CHANGED_MEANWHILE, isSameRecord, type LostSaves, type OwnRows } from "#core/lostSaves";
import { ServiceError } from "#core/service";
import { previousPage, refreshPage } from "#screen/stack";

/**
 * Ask it before the save; it rejects if somebody else has changed what the form was opened with, and the page below
 * shows the new values. Both records have to come from the same service. Name only what the user sees and can change:
 * a service may change anything else by itself. `lost` is what the form saves through, if a lost save is recognised.
 */
export function refuseIfRecordChanged<R extends object>(
  lost: LostSaves<R> | undefined,
  opened: object,
  latest: object,
  { fields, lists = {} }: Pick<OwnRows<R>, "fields" | "lists">,
): void {
  if (lost?.hasStored(latest, { fields, lists })) return;
  const rows = Object.entries(lists).map(([list, keys]) => [list, ["id", ...keys]]);
  if (isSameRecord(opened, latest, { fields, lists: Object.fromEntries(rows) })) return;
  refreshOpener();
  throw new ServiceError("business", { message: CHANGED_MEANWHILE });
}

/** The same for forms that save rows without a record. */
export const refuseIfRowsChanged = <R extends object>(
  lost: LostSaves<{ rows: R[] }>,
  opened: readonly R[],
  latest: readonly R[],
  fields: readonly string[],
): void =>
  refuseIfRecordChanged(lost, { rows: opened }, { rows: latest }, { fields: [], lists: { rows: fields } });

function refreshOpener(): void {
  const opener = previousPage();
  if (opener) refreshPage(opener.url);
}

/** Sends a change through `lost`. If it fails, the page below loads what is stored: the next form starts from that. */
export async function sendChange<R extends object, T>(
  lost: LostSaves<R>,
  record: R,
  save: (record: R) => Promise<T>,
): Promise<T> {
  try {
    return await lost.send(record, save);
  } catch (failure) {
    refreshOpener();
    throw failure;
  }
}
