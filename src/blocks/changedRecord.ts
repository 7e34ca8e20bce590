/** For forms that save a whole record or all of its rows: somebody may have changed them since the form was opened. */
import { rowsOf } from "#blocks/list/source";
import { CHANGED_MEANWHILE, type LostSaves, type OwnRows } from "#core/lostSaves";
import { isNumeric } from "#core/numbers";
import { ServiceError } from "#core/service";
import { asText } from "#core/texts";
import { fieldsOf } from "#core/utils";
import { previousPage, refreshPage } from "#screen/stack";

/**
 * Ask it before the save; it rejects if one of these fields has changed, and the page below shows the new values. Both
 * have to come from the same service. After a save without an answer the change may be the user's own: don't ask it if
 * `lost.hasStored(…)`.
 */
export function refuseIfChanged(
  opened: readonly object[],
  latest: readonly object[],
  fields: readonly string[],
): void {
  const textOf = (record: object) => JSON.stringify(Object.values(fieldsOf(record, fields)).map(plainText));
  const textsOf = (records: readonly object[]) => records.map(textOf).sort().join();
  if (textsOf(opened) === textsOf(latest)) return;
  refreshOpener();
  throw new ServiceError("business", { message: CHANGED_MEANWHILE });
}

/** The same for forms that save all of their rows through `lost`. */
export function refuseIfRowsChanged<R extends object>(
  lost: LostSaves<{ rows: R[] }>,
  opened: readonly R[],
  latest: readonly R[],
  fields: readonly string[],
): void {
  if (!lost.hasStored({ rows: latest }, { fields: [], lists: { rows: fields } }))
    refuseIfChanged(opened, latest, ["id", ...fields]);
}

/** The same for a whole record with its lists of rows, if it is saved through `lost`. */
export function refuseIfRecordChanged<R extends object>(
  lost: LostSaves<R> | undefined,
  opened: object,
  latest: object,
  { fields, lists = {} }: Pick<OwnRows<R>, "fields" | "lists">,
): void {
  if (lost?.hasStored(latest, { fields, lists })) return;
  refuseIfChanged([opened], [latest], fields);
  const rows = (record: object, list: string) => rowsOf((record as Record<string, object[]>)[list]);
  for (const [list, keys] of Object.entries(lists))
    refuseIfChanged(rows(opened, list), rows(latest, list), ["id", ...keys]);
}

/** A save's reply may say "2.50" where the list says 2.5. Longer numbers are ids. */
function plainText(value: unknown): string {
  const text = asText(value);
  return isNumeric(text) && text.length < 16 ? String(Number(text)) : text;
}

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
