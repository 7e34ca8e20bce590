/** The data behind `rowEditor`: copies of a record's child rows, and what a save has to send about them. */
import { leadingNumber, sumOf } from "#blocks/rowEditor/amounts";
import type { Maybe } from "#core/nullable";
import { FloatCalc } from "#core/numbers";

export interface ChildRow {
  id?: Maybe<string | number>;
  /** "new", "upd" or "fdel" (to be deleted); anything else means unchanged. */
  persistStatus?: Maybe<string>;
}

export interface RowSetSettings<R> {
  /** The rows to start with. They are copied, so abandoned edits never reach the caller's objects. */
  rows?: Maybe<readonly R[]>;
  /** Keeps `amount` = `quantity` × `price`. A row without a price keeps its amount. */
  product?: { quantity: keyof R; price: keyof R; amount: keyof R };
  /**
   * How stored rows that are still shown are sent. "changed" (default): "upd" if edited, otherwise as received.
   * "all": always "upd".
   */
  sends?: "changed" | "all";
  /** Fields that go with every row sent as "new" or "upd", such as the parent's id. */
  stamp?: Partial<R>;
  /** Whether the server has the row. By default: it has an `id`. */
  isStored?: (row: R) => boolean;
  /**
   * `add` skips a row if a shown one has the same value in this field. If a save is repeated, a new row takes the id of a
   * stored one with the same value.
   */
  uniqueBy?: keyof R;
}

export class RowSet<R extends ChildRow> {
  /** The rows on screen. Change them through the methods below. */
  rows: readonly R[] = [];
  /** Each stored row as it was received, by its editable copy. */
  private readonly stored = new Map<R, R>();
  private readonly edited = new Set<R>();
  /** Amounts that can't be calculated again, of rows whose quantity is empty. */
  private readonly emptied = new Map<R, R[keyof R]>();
  private initial: readonly R[] = [];
  protected readonly isStored: (row: R) => boolean;

  constructor(
    private readonly settings: RowSetSettings<R>,
    private readonly onChange: () => void = () => {},
  ) {
    this.isStored = settings.isStored ?? (({ id }) => Boolean(id));
    this.load(settings.rows);
  }

  /** Starts over, for rows that load after the page has opened. */
  reset(rows: Maybe<readonly R[]>): void {
    this.load(rows);
    this.onChange();
  }

  private load(rows: Maybe<readonly R[]>): void {
    const copies = (rows ?? []).map((row) => structuredClone(row));
    this.stored.clear();
    this.edited.clear();
    for (const copy of copies) if (this.isStored(copy)) this.stored.set(copy, structuredClone(copy));
    this.rows = this.initial = copies;
  }

  /** Appends copies of these as new rows. */
  add(...rows: R[]): void {
    const { uniqueBy } = this.settings;
    for (const row of rows) {
      if (uniqueBy && this.rows.some((shown) => String(shown[uniqueBy]) === String(row[uniqueBy]))) continue;
      const copy = structuredClone(row);
      this.multiply(copy);
      this.edited.add(copy);
      this.rows = [...this.rows, copy];
    }
    this.onChange();
  }

  update(row: R, values: Partial<R>): void {
    const { product } = this.settings;
    Object.assign(row, values);
    if (product && (product.quantity in values || product.price in values)) this.multiply(row);
    this.edited.add(row);
    this.onChange();
  }

  remove(row: R): void {
    this.rows = this.rows.filter((shown) => shown !== row);
    this.onChange();
  }

  private multiply(row: R): void {
    const { product } = this.settings;
    if (!product) return;
    const [quantity, price] = [leadingNumber(row[product.quantity]), leadingNumber(row[product.price])];
    const amount = row[product.amount];
    if (quantity === null) {
      if (price === null && amount !== null) this.emptied.set(row, amount);
      Object.assign(row, { [product.amount]: null });
      return;
    }
    if (price !== null) Object.assign(row, { [product.amount]: FloatCalc.mult(quantity, price) });
    else if (this.emptied.has(row)) Object.assign(row, { [product.amount]: this.emptied.get(row) });
    this.emptied.delete(row);
  }

  /** The exact sum of a field over the rows on screen. */
  total = (field: keyof R): number => sumOf(this.rows, field);

  /** Whether leaving now would lose something. */
  get isChanged(): boolean {
    const { rows, initial, edited } = this;
    return rows.length !== initial.length || rows.some((row, i) => row !== initial[i] || edited.has(row));
  }

  /** The rows for a save's body. They are fresh copies, so a retry after a failure sends the same again. */
  toSave(): R[] {
    const shown = this.rows.map((row) => this.marked(row));
    const deleted = [...this.stored]
      .filter(([copy]) => !this.rows.includes(copy))
      .map(([, received]) => ({ ...received, persistStatus: "fdel" }));
    return structuredClone([...shown, ...deleted]);
  }

  private marked(row: R): R {
    const { sends, stamp } = this.settings;
    const isStored = this.stored.has(row);
    const needsMark = sends === "all" || this.edited.has(row) || !(isStored || row.id);
    return needsMark ? { ...row, ...stamp, persistStatus: isStored ? "upd" : "new" } : row;
  }
}
