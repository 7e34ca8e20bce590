/**
 * The saves of one form. A form may save twice: because no answer came, or because a later step failed, such as the
 * start of an approval. Its new rows still have no ids then, so the service would add them again, and it may refuse to
 * delete a row twice. `Saving` makes the second save change what is stored by now into what the form shows:
 *
 *     private readonly saving = new Saving<Route>({ read: getRoute });
 *
 *     this.form.save(async (route) => {
 *       await this.saving.send(route, updateRoute);
 *       await toast("保存成功", "success");
 *       await goBack();
 *     });
 *
 * A form without rows needs no `read`. If its record may exist several times, it needs no `Saving` either.
 */
import type { Maybe } from "#core/nullable";
import { isIdAlone, mayHaveArrived } from "#core/saveReply";

interface Row {
  id?: unknown;
  /** The number that the service has given a bill. */
  code?: unknown;
  persistStatus?: unknown;
}

export interface SavingSettings<R> {
  /** Reads the stored record with its rows, for a form that may add or delete some. */
  read?: (id: string) => Promise<Maybe<object>>;
  /**
   * Finds the record that an unanswered save may have created, if there can be only one, such as a day's report. Any
   * other new record is sent again, and the core asks the user first (`adds` in `#core/service`).
   */
  find?: (record: R) => Promise<Maybe<object>>;
  /**
   * What tells a record's rows apart, if the service refuses two alike, such as the goods of a plan: a row then takes only
   * the id of its like.
   */
  rowKey?(row: object): unknown;
  /** For a service that replaces all rows: new ones take no ids, and a second save deletes those that are stored by then. */
  replacesRows?: boolean;
  /**
   * For a service that empties what isn't sent: a second save also sends what the service has put into the new record,
   * such as its status. The form's record needs all the form's fields, even the empty ones.
   */
  sendsAll?: boolean;
}

export class Saving<R extends Row> {
  /** What the service answered to the last save. */
  private reply?: Row;
  /** The last save got no answer, so it may have been stored. */
  isUnanswered = false;
  /** The lists in which an earlier save may have added or deleted rows. */
  private readonly lists = new Set<string>();

  constructor(private readonly settings: SavingSettings<R>) {}

  async send<T>(record: R, save: (record: R) => Promise<T>): Promise<T> {
    const body = this.withStoredIds(record, await this.readStored(record));
    try {
      const reply = await save(body);
      this.reply = { ...reply, id: (reply as Maybe<Row>)?.id ?? body.id };
      this.isUnanswered = false;
      this.rememberLists(body);
      return reply;
    } catch (failure) {
      if (mayHaveArrived(failure)) {
        this.isUnanswered = true;
        this.rememberLists(body);
      }
      throw failure;
    }
  }

  /** The first save needs no read, nor does another after saves that can't have added or deleted rows. */
  private async readStored(record: R): Promise<Maybe<Row>> {
    const { find, read = () => find?.(record) } = this.settings;
    const id = record.id || this.reply?.id;
    if (!id) return this.isUnanswered ? find?.(record) : undefined;
    // The code of a new record whose save answered the id alone is known only to the service.
    const lacksCode = !record.id && this.reply && isIdAlone(this.reply);
    return { ...(this.lists.size || lacksCode ? await read(String(id)) : this.reply), id };
  }

  private withStoredIds(record: R, stored: Maybe<Row>): R {
    if (!stored?.id) return record;
    const { replacesRows, sendsAll } = this.settings;
    const rowKey = replacesRows ? ({ id }: Row) => id : this.settings.rowKey;
    const withIds = (list: string) =>
      withIdsOf(storedRows(stored, record, list), rowsIn(record, list), rowKey);
    const lists = Object.fromEntries([...this.lists].map((list) => [list, withIds(list)]));
    if (record.id) return { ...record, ...lists };
    const code = record.code || stored.code;
    const marked = { ...record, id: stored.id, ...(record.persistStatus ? { persistStatus: "upd" } : {}) };
    return { ...(sendsAll && stored), ...marked, ...(code ? { code } : {}), ...lists };
  }

  private rememberLists(sent: R): void {
    // A list without marks, such as photos, replaces the stored one. The rows of a bill that is submitted anew come with
    // their ids in the former bill.
    const isChanged = (row: Row) => row.persistStatus && (!sent.id || isNew(row) || isDeleted(row));
    for (const list of Object.keys(sent)) if (rowsIn(sent, list).some(isChanged)) this.lists.add(list);
  }
}

type Fields = Record<string, unknown>;

const rowsIn = (record: Maybe<object>, list: string): Row[] => {
  const rows = (record as Maybe<Fields>)?.[list];
  return Array.isArray(rows) ? rows.filter(Boolean) : [];
};

const isNew = ({ id, persistStatus }: Row): boolean => !id || persistStatus === "new";
/** An outlet's files say "deleted". */
const isDeleted = ({ persistStatus }: Row): boolean =>
  persistStatus === "fdel" || persistStatus === "deleted";

/** Template forms send the same list under two names, and the service may answer only one of them. */
function storedRows(stored: Maybe<object>, sent: object, list: string): Row[] {
  const rows = (sent as Fields)[list];
  const twins = Object.keys(sent).filter((name) => Array.isArray(rows) && (sent as Fields)[name] === rows);
  const lists = [list, ...twins].map((name) =>
    rowsIn(stored, name).filter((row) => row.id && !isDeleted(row)),
  );
  return lists.find((rows) => rows.length > 0) ?? [];
}

/**
 * Changes the `stored` rows into those that the form shows. Rows that aren't stored take the ids of stored ones that the
 * form never loaded, or else are new. What is left of those has been taken out of the form since, and is deleted. A row
 * that is gone already isn't deleted again.
 */
function withIdsOf(
  stored: readonly Row[],
  rows: readonly Row[],
  rowKey: (row: Row) => unknown = () => "",
): Row[] {
  const has = (among: readonly Row[], row: Row) => among.some(({ id }) => String(id) === String(row.id));
  const added = stored.filter((row) => !has(rows, row));
  const withId = (row: Row) => {
    const place = added.findIndex((one) => String(rowKey(one)) === String(rowKey(row)));
    if (place >= 0) return { ...row, id: added.splice(place, 1)[0]!.id, persistStatus: "upd" };
    return isNew(row) ? row : { ...row, id: undefined, persistStatus: "new" };
  };
  const sent = rows
    .filter((row) => !isDeleted(row) || has(stored, row))
    .map((row) => (has(stored, row) ? row : withId(row)));
  return [...sent, ...added.map((row) => ({ ...row, persistStatus: "fdel" }))];
}
