/**
 * A save whose answer got lost may have been stored all the same. `LostSaves` remembers what such a save sent, so that
 * the next try can tell its own record or rows from other people's:
 *
 *     private readonly lost = new LostSaves<Order>();
 *
 *     const own = this.lost.any && this.lost.find(await listOrders(), { fields: ["terminalId", "day", "remark"] });
 *     if (!own) await this.lost.send(order, saveOrder);
 *
 * A stored record is the form's own only if it has the id that was sent, or if it wasn't there `before` and equals what
 * was sent in all `fields`. Anything else belongs to somebody else: never change or delete it.
 */
import { format, toDate } from "#core/dates";
import { isDecimal, isNumeric } from "#core/numbers";
import { mayHaveArrived } from "#core/saveReply";
import { asText, isBlank } from "#core/texts";

/** For a retry that somebody else's change stands in the way of. */
export const CHANGED_MEANWHILE = "数据发生改变，请退出后重新进入";

interface Stored {
  id?: unknown;
}

interface Row extends Stored {
  persistStatus?: unknown;
}

export interface OwnRows<R> {
  /** What the service stores as it was sent: neither names that it looks up nor fields that only the screen uses. */
  fields: readonly string[];
  /** Lists of rows that have to be equal too, each with the fields to compare. */
  lists?: Readonly<Record<string, readonly string[]>>;
  /** What was stored when the form was loaded. */
  before?: readonly Stored[];
  /** The rows inside the record; the record itself unless given. */
  rows?: (sent: R) => readonly object[];
}

export class LostSaves<R extends object> {
  private readonly sent: R[] = [];

  /** `keepsAnswered` is for a form that may save again after an answer, and takes no ids of rows from it. */
  constructor(private readonly settings: { keepsAnswered?: boolean } = {}) {}

  /** True if an earlier save may have been stored, and the form doesn't know the ids. */
  get any(): boolean {
    return this.sent.length > 0;
  }

  /** Saves the record, and remembers it if no clear answer comes. */
  async send<T>(record: R, save: (record: R) => Promise<T>): Promise<T> {
    const copy = JSON.parse(JSON.stringify(record)) as R;
    try {
      const reply = await save(record);
      this.sent.length = 0;
      if (this.settings.keepsAnswered) this.sent.push(copy);
      return reply;
    } catch (failure) {
      if (mayHaveArrived(failure)) this.sent.push(copy);
      throw failure;
    }
  }

  /** True if a known record is now as one of these saves has sent it, so that nobody else has changed it since. */
  hasStored(stored: object, { fields, lists }: Pick<OwnRows<R>, "fields" | "lists">): boolean {
    return this.sent.some((sent) => isStoredAs(sent, stored, { fields, lists }));
  }

  /** The stored record that an earlier save created. */
  find<S extends object>(stored: readonly S[], settings: OwnRows<R>): S | undefined {
    return this.findAll(stored, settings)[0];
  }

  /**
   * The rows of a repeated save. New ones take the place of those that earlier saves have added, and what is left of
   * these is deleted. A row that is gone already isn't deleted again.
   */
  repeatedRows<S extends Row>(rows: readonly S[], stored: readonly Stored[], settings: OwnRows<R>): S[] {
    const isGone = (row: S) => isDeleted(row) && !stored.some(({ id }) => id === row.id);
    const own = this.findAll(stored, settings);
    return inPlaceOf(
      own,
      rows.filter((row) => !isGone(row)),
    );
  }

  /** For services that only add rows: those that earlier saves haven't added already. */
  missingRows<S extends object>(rows: readonly S[], stored: readonly Stored[], settings: OwnRows<R>): S[] {
    const own = this.findAll(stored, settings);
    return rows.filter((row) => !own.some((other) => isOwn(row, other, settings.fields)));
  }

  /** The stored rows that earlier saves added. A save arrives whole: if one of its rows is missing, none is its own. */
  findAll<S extends object>(stored: readonly S[], { fields, lists, before = [], rows }: OwnRows<R>): S[] {
    const isKnown = ({ id }: Stored) => Boolean(id) && before.some((one) => one.id === id);
    const others = stored.filter((row) => !isKnown(row));
    const own = new Set<S>();
    for (const record of this.sent) {
      const added = (rows?.(record) ?? [record]).filter((row) => !isKnown(row) && !isDeleted(row));
      const found = new Set<S>();
      // A later save has stored its rows anew, or sent those of an earlier one again.
      const candidates = [...others.filter((other) => !own.has(other)), ...own];
      for (const row of added) {
        const twin = candidates.find(
          (other) => !found.has(other) && isOwn(row, other, fields, lists, isSameOrRounded),
        );
        if (twin) found.add(twin);
      }
      if (found.size === added.length) for (const row of found) own.add(row);
    }
    return [...own];
  }
}

const isDeleted = ({ persistStatus }: Row): boolean => persistStatus === "fdel";

function inPlaceOf<R extends Row>(own: readonly Stored[], rows: readonly R[]): R[] {
  const free = [...own];
  const sent = rows
    .filter(({ id }) => !id || !own.some((one) => one.id === id))
    .map((row) => {
      const place = row.id ? undefined : free.shift();
      return place ? { ...row, id: place.id, persistStatus: "upd" } : row;
    });
  return [...sent, ...free.map((row) => ({ ...row, persistStatus: "fdel" }) as unknown as R)];
}

/** Whether a stored record is the one that was sent: by its id, or else by all fields and rows. */
export function isOwn(
  sent: object,
  stored: object,
  fields: readonly string[],
  lists: OwnRows<object>["lists"] = {},
  isEqual = isSame,
): boolean {
  const [a, b] = [sent, stored] as Stored[];
  if (a!.id) return a!.id === b!.id;
  return (
    fields.length + Object.keys(lists).length > 0 && isSameRecord(sent, stored, { fields, lists }, isEqual)
  );
}

/** Whether `stored` is what was sent. The service may have rounded its numbers. */
export const isStoredAs = (
  sent: object,
  stored: object,
  settings: Pick<OwnRows<object>, "fields" | "lists">,
): boolean => isSameRecord(sent, stored, settings, isSameOrRounded);

/** Whether two records hold the same in these fields and rows, in any order. Their ids count only as a field. */
export function isSameRecord(
  one: object,
  other: object,
  { fields, lists = {} }: Pick<OwnRows<object>, "fields" | "lists">,
  isEqual = isSame,
): boolean {
  const [a, b] = [one, other] as Record<string, unknown>[];
  return (
    fields.every((field) => isEqual(a![field], b![field])) &&
    Object.entries(lists).every(([list, keys]) => hasSameRows(a![list], b![list], keys, isEqual))
  );
}

/** Services may answer a missing list as text, and list deleted rows. */
const rowsIn = (list: unknown): Row[] =>
  Array.isArray(list) ? list.filter((row) => row && !isDeleted(row)) : [];

function hasSameRows(
  sent: unknown,
  stored: unknown,
  fields: readonly string[],
  isEqual: typeof isSame,
): boolean {
  const rest = rowsIn(stored);
  for (const row of rowsIn(sent)) {
    const index = rest.findIndex((other) => isSameRecord(row, other, { fields }, isEqual));
    if (index < 0) return false;
    rest.splice(index, 1);
  }
  return rest.length === 0;
}

/** Services may answer a number as text and a day as a time, and trim what was typed. */
function isSame(sent: unknown, stored: unknown): boolean {
  if (isBlank(sent) || isBlank(stored)) return isBlank(sent) && isBlank(stored);
  if (typeof sent === "object" || typeof stored === "object")
    return JSON.stringify(sent) === JSON.stringify(stored);
  const [a, b] = [asText(sent).trim(), asText(stored).trim()];
  if (a === b) return true;
  // Longer numbers are ids, which lose their last digits in a number.
  if (isNumeric(a) && isNumeric(b)) return a.length < 16 && b.length < 16 && Number(a) === Number(b);
  // A service may store a chosen day with a time, such as 00:00 UTC or the day's last second.
  if ([a, b].some((text) => DAY_TEXT.test(text))) return dayOf(a) === dayOf(b);
  const isDate = [a, b].some((text) => /^\d{4}[-/]\d\d?[-/]\d\d? /.test(text));
  return isDate && toDate(a).getTime() === toDate(b).getTime();
}

const DAY_TEXT = /^\d{4}[-/]\d\d?[-/]\d\d?$/;
const dayOf = (date: string): string => format(date, "yyyy-MM-dd");

/** Services may round a number to two or more decimals, and store an empty one as 0. */
function isSameOrRounded(sent: unknown, stored: unknown): boolean {
  if (isSame(sent, stored)) return true;
  const [a, b] = [asText(sent).trim() || "0", asText(stored).trim()];
  if (!isDecimal(a) || !isDecimal(b) || a.length >= 16) return false;
  const places = Math.max(2, decimalsOf(b));
  return isBlank(sent)
    ? Number(b) === 0
    : decimalsOf(a) > places && Math.abs(Number(a) - Number(b)) < 10 ** -places;
}

const decimalsOf = (number: string): number => number.split(".")[1]?.length ?? 0;
