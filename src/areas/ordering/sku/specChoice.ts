/** The choice of one item in each specification group, and which items can still make a SKU with it. */
import { type ProductRecord, type SpecItemRecord, specGroups } from "#areas/ordering/product";
import { rowsOf } from "#blocks/list/source";
import { isOn, isPresent, type Maybe } from "#core/nullable";

type ItemId = Maybe<number>;

export class SpecChoice {
  readonly groups: { name: string; items: SpecItemRecord[] }[];
  /** By group. */
  private readonly chosen: ItemId[];
  private readonly skus: ItemId[][];
  private readonly groupOf = new Map<ItemId, number>();
  private available = new Set<ItemId>();

  constructor(
    private readonly product: ProductRecord,
    preset: readonly ItemId[] = [],
  ) {
    this.groups = isOn(product.hasSpecs) ? specGroups(product.lsSpecs) : [];
    for (const [group, { items }] of this.groups.entries())
      for (const { id } of items) this.groupOf.set(id, group);
    this.skus = rowsOf(product.lsProductSkus).map((sku) => rowsOf(sku.lsSkuSpecItems).map(({ id }) => id));
    this.chosen = this.groups.map(
      ({ items }) => items.find(({ id }) => preset.some((one) => String(one) === String(id)))?.id,
    );
    this.evaluate();
  }

  /** In the order of the groups. */
  get ids(): number[] {
    return this.chosen.filter(isPresent);
  }

  get isComplete(): boolean {
    return this.chosen.every(isPresent);
  }

  /** The last album picture of a chosen item. */
  get picture(): Maybe<string> {
    const chosen = this.ids.map(String);
    const isOfChoice = (ids: unknown) =>
      String(ids)
        .split(/\D+/)
        .some((id) => chosen.includes(id));
    return rowsOf(this.product.lsSpecAlbums).findLast(({ iSpecItemId }) => isOfChoice(iSpecItemId))?.imgUrl;
  }

  isChosen(id: ItemId): boolean {
    return isPresent(id) && this.chosen.includes(id);
  }

  /** Stock plays no part. */
  isEnabled(id: ItemId): boolean {
    return this.isChosen(id) || this.available.has(id);
  }

  toggle(id: ItemId): void {
    const group = this.groupOf.get(id);
    if (group === undefined || !this.isEnabled(id)) return;
    this.chosen[group] = this.isChosen(id) ? undefined : id;
    this.evaluate();
  }

  /** Enables an item if some SKU has it together with the items chosen in the other groups. */
  private evaluate(): void {
    const { ids, groupOf } = this;
    this.available = new Set();
    for (const items of this.skus) {
      const missed = ids.filter((id) => !items.includes(id));
      if (missed.length > 1) continue;
      for (const id of items)
        if (!missed.length || groupOf.get(id) === groupOf.get(missed[0])) this.available.add(id);
    }
  }
}
