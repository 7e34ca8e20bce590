/** The cart that both cart pages show: lines, packages, the two selections and the totals. It sends nothing. */
import type { CartContents, CartGroup, CartItem, CartLine } from "#areas/ordering/cart/cartCalls";
import { amountOf, sumAmounts } from "#areas/ordering/prices";
import { isDelisted, type ProductRecord, specTexts } from "#areas/ordering/product";
import { isQuantity, type Quantities, Units } from "#areas/ordering/quantity";
import { rowsOf } from "#blocks/list/source";
import { isOn, type Maybe } from "#core/nullable";
import { FloatCalc, type Numeric, sum } from "#core/numbers";
import { mayHaveArrived } from "#core/saveReply";

/** Ordering and editing each have a selection of their own. */
export type Flag = "checked" | "echecked";

/** A line or a package, each with a quantity field. `V` holds the quantities that change with it. */
abstract class Entry<V> {
  /** What the screen shows. */
  values: V;
  /** Set while the quantity is being stored: the field is locked. */
  storing?: Promise<boolean>;
  /** The latest save got no answer, so the service may hold another quantity than `stored`. */
  private isUnconfirmed = false;
  wasToggledDuringReload = false;
  abstract readonly key: string;

  /** `stored` is what the service has. */
  constructor(public stored: V) {
    this.values = stored;
  }

  protected abstract fieldOf(values: V): Numeric;
  /** False for a text that is no quantity. */
  abstract type(text: string): boolean;

  get value(): Numeric {
    return this.fieldOf(this.values);
  }

  get isChanged(): boolean {
    return this.isUnconfirmed || Number(this.value) !== Number(this.fieldOf(this.stored));
  }

  /** `save` sends what the field shows. */
  async store(save: () => Promise<unknown>): Promise<void> {
    try {
      await save();
    } catch (failure) {
      this.isUnconfirmed ||= mayHaveArrived(failure);
      throw failure;
    }
    this.isUnconfirmed = false;
    this.stored = this.values;
  }

  forgetTyped(): void {
    this.isUnconfirmed = false;
    this.values = this.stored;
  }
}

function storedQuantities({ iQuantity, iAuxUnitQuantity }: CartLine, units: Units): Quantities {
  const main = iQuantity ?? 0;
  // The service returns an auxiliary quantity even for a SKU without an auxiliary unit.
  const aux = (units.aux && iAuxUnitQuantity) ?? 0;
  return Number(aux) || !units.showsAux ? { main, aux } : units.from("main", main);
}

export class Line extends Entry<Quantities> {
  readonly units: Units;
  /** The SKU that the user has chosen in place of this line's. */
  nextSkuId: Maybe<number>;
  price: Maybe<Numeric>;
  checked = true;
  echecked = false;

  constructor(readonly record: CartLine) {
    const units = new Units(record.oSKU);
    super(storedQuantities(record, units));
    this.units = units;
    this.price = record.fSalePrice;
  }

  get key(): string {
    return `line ${this.record.id} ${this.record.iSKUId}`;
  }

  /** In the unit that the dealer orders in. */
  protected fieldOf(values: Quantities): Numeric {
    return values[this.units.ordered];
  }

  get total(): string | undefined {
    return amountOf(this.price, this.values.main);
  }

  get item(): CartItem {
    const { main, aux } = this.values;
    return {
      iSKUId: this.record.iSKUId,
      iQuantity: main,
      ...(Number(aux) ? { iAuxUnitQuantity: aux } : {}),
    };
  }

  type(text: string): boolean {
    return this.set(isQuantity(text) ? text : undefined);
  }

  /** False if the step would go below 0. */
  step(by: 1 | -1): boolean {
    return this.set(this.units.step(this.units.ordered, this.value, by));
  }

  private set(value?: string): boolean {
    if (value === undefined) return false;
    const { ordered } = this.units;
    // If the stored quantity is typed again, nothing is sent. So the other unit's quantity has to stay as stored, too.
    const isAsStored = Number(value) === Number(this.stored[ordered]);
    this.values = isAsStored ? { ...this.stored, [ordered]: value } : this.units.from(ordered, value);
    return true;
  }
}

/** The lines of one product. */
export interface Product {
  record: ProductRecord;
  id: Maybe<number>;
  lines: Line[];
}

function byProduct(lines: readonly Line[]): Product[] {
  const products = new Map<unknown, Product>();
  for (const line of lines) {
    const record = line.record.oSKU?.oProduct ?? {};
    const id = record.id ?? line.record.iProductId;
    if (!products.has(id)) products.set(id, { record, id, lines: [] });
    products.get(id)?.lines.push(line);
  }
  return [...products.values()];
}

/** A combination package: its lines are selected, scaled and ordered together. Its field holds the number of sets. */
export class Group extends Entry<number> {
  readonly lines: Line[];
  readonly products: Product[];
  private readonly loaded: number;
  checked: boolean;
  echecked = false;

  constructor(readonly record: CartGroup) {
    const loaded = Number(record.iGroupQuantity) || 1;
    super(loaded);
    this.loaded = loaded;
    this.lines = rowsOf(record.lsCarts).map((line) => new Line(line));
    this.products = byProduct(this.lines);
    this.checked = this.isValid;
  }

  get key(): string {
    return `group ${this.record.iCombinationGroupId}`;
  }

  get isValid(): boolean {
    return isOn(this.record.bVlid);
  }

  protected fieldOf(count: number): number {
    return count;
  }

  /** False unless the text is a whole number of sets. */
  type(text: string): boolean {
    if (!/^[1-9]\d*$/.test(text)) return false;
    this.scale(Number(text));
    return true;
  }

  /** Scales the loaded quantities, not the shown ones, so that rounding errors don't add up. */
  private scale(count: number): void {
    this.values = count;
    const scaled = (value: Numeric) => FloatCalc.divide(FloatCalc.mult(value, count), this.loaded);
    for (const line of this.lines) {
      const { units, stored } = line;
      line.values = {
        main: units.round("main", scaled(stored.main)),
        aux: units.aux ? units.round("aux", scaled(stored.aux)) : 0,
      };
    }
  }

  itemOf(line: Line): CartItem {
    return { ...line.item, iComPreGroupId: this.record.iCombinationGroupId, iGroupQuantity: this.values };
  }
}

export class Cart {
  readonly groups: Group[];
  /** The lines that belong to no package. */
  readonly lines: Line[];
  readonly products: Product[];

  constructor({ cartgroups, carts }: CartContents = {}) {
    this.groups = rowsOf(cartgroups).map((group) => new Group(group));
    const packaged = new Set(this.groups.flatMap(({ lines }) => lines.map(({ record }) => record.id)));
    this.lines = rowsOf(carts)
      .filter(({ id }) => !packaged.has(id))
      .map((line) => new Line(line));
    this.products = byProduct(this.lines);
  }

  get isEmpty(): boolean {
    return !this.groups.length && !this.lines.length;
  }

  get entries(): (Group | Line)[] {
    return [...this.groups, ...this.lines];
  }

  /** The packages that can be selected: an invalid one can be removed, but not ordered. */
  groupsFor(flag: Flag): Group[] {
    return this.groups.filter(({ isValid }) => flag === "echecked" || isValid);
  }

  /** The selected single lines, as the page orders them. */
  singles(flag: Flag): Line[] {
    return this.products.flatMap(({ lines }) => lines).filter((line) => line[flag]);
  }

  private packages(flag: Flag): Group[] {
    return this.groupsFor(flag).filter((group) => group[flag]);
  }

  /** The selected lines, those of packages first. */
  selected(flag: Flag): Line[] {
    return [...this.packages(flag).flatMap(({ lines }) => lines), ...this.singles(flag)];
  }

  get ordered(): (Group | Line)[] {
    return [...this.packages("checked"), ...this.singles("checked")];
  }

  get totals() {
    return totalsOf(this.selected("checked"));
  }

  get settlement(): CartItem[] {
    const packaged = this.packages("checked").flatMap((group) =>
      group.lines.map((line) => ({ id: line.record.id, ...group.itemOf(line) })),
    );
    return [...packaged, ...this.singles("checked").map((line) => ({ id: line.record.id, ...line.item }))];
  }

  /** The selected products that are delisted, or have delisted SKUs: then with those SKUs' specifications. */
  get delisted(): { name: Maybe<string>; specs: string[][] }[] {
    return this.products.flatMap(({ record, lines }) => {
      const skus = lines.filter(({ checked }) => checked).map((line) => line.record.oSKU);
      if (skus.length && isDelisted(record)) return [{ name: record.cName, specs: [] }];
      const specs = skus.filter(isDelisted).map((sku) => specTexts(sku, ": "));
      return specs.length ? [{ name: record.cName, specs }] : [];
    });
  }

  /** Lines that are new to the cart start unselected. A line whose SKU the user has changed isn't new. */
  takeSelection(earlier: Cart): void {
    const bySku = new Map([
      ...earlier.lines.map((line) => [String(line.nextSkuId), line] as const),
      ...earlier.lines.map((line) => [String(line.record.iSKUId), line] as const),
    ]);
    for (const line of this.lines)
      for (const flag of ["checked", "echecked"] as const)
        line[flag] = bySku.get(String(line.record.iSKUId))?.[flag] ?? false;
  }

  /** A reload selects everything again, except what the user has unticked while it was running. */
  takeToggled(earlier: Cart): void {
    const toggled = new Map(
      earlier.entries.filter((entry) => entry.wasToggledDuringReload).map((entry) => [entry.key, entry]),
    );
    for (const entry of this.entries) {
      const { checked, echecked } = toggled.get(entry.key) ?? entry;
      Object.assign(entry, { checked, echecked });
    }
  }

  /** Keeps what was typed and not yet stored. */
  keepTyped(earlier: Cart): void {
    const typed = new Map(earlier.entries.filter(({ isChanged }) => isChanged).map((one) => [one.key, one]));
    for (const entry of this.entries) {
      const before = typed.get(entry.key);
      if (before) entry.type(String(before.value));
    }
  }
}

export const totalsOf = (lines: readonly Line[]) => ({
  types: lines.length,
  count: sum(lines.map(({ values }) => values.main)),
  auxCount: sum(lines.map(({ values }) => values.aux)),
  amount: sumAmounts(lines.map(({ total }) => total)),
});
