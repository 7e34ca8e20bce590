/** The product list's filter: a class, and the specification items and parameters of the products seen so far. */
import {
  getClasses,
  type Id,
  type ProductClassRecord,
  type ProductRecord,
  specGroups,
} from "#areas/ordering/product";
import { chips } from "#blocks/filter/chips";
import { choice } from "#blocks/filter/choice";
import type { FilterData, FilterOption } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { rowsOf } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";

interface ClassNode {
  id: Id;
  name: string;
  below: ClassNode[];
}

const nodesOf = (classes: Maybe<ProductClassRecord[]>): ClassNode[] =>
  rowsOf(classes).map(({ id, cName, lsChildClass }) => ({
    id: id ?? "",
    name: cName ?? "",
    below: nodesOf(lsChildClass),
  }));

const classItem = choice<ClassNode>({
  key: "classid",
  label: "商品分类",
  once: true,
  load: async () => nodesOf(await getClasses()),
  below: ({ below }) => below,
});

/** The choices of one group are joined by ",", the groups by "|". */
function request(data: FilterData): FilterData {
  const groups = (name: string) =>
    Object.entries(data)
      .flatMap(([key, value]) => (key.startsWith(`${name} `) ? [String(value)] : []))
      .join("|");
  const params = {
    classid: data["classid"] ?? "",
    specItemIds: groups("specItemIds"),
    paramValues: groups("paramValues"),
  };
  return Object.fromEntries(Object.entries(params).filter(([, value]) => value));
}

export class ProductFilter implements FilterDefinition {
  readonly items: FilterOption[] = [classItem];
  readonly empty = "omit";
  readonly request = request;
  /** Chips by item key. They only grow, so that a narrowed list can be widened again. */
  private readonly known = new Map<string, { name: string; value: string }[]>();

  offer(products: readonly ProductRecord[]): void {
    for (const { lsSpecs, lsProductParameters } of products) {
      for (const { name, items } of specGroups(lsSpecs))
        for (const { id, cSpecItemName } of items) this.add(`specItemIds ${name}`, name, cSpecItemName, id);
      for (const { iParameterId, oParameter, cParamValue } of rowsOf(lsProductParameters))
        this.add(`paramValues ${iParameterId}`, oParameter?.cName, cParamValue, cParamValue);
    }
  }

  private add(key: string, label: Maybe<string>, name: Maybe<string>, id: Maybe<Id>): void {
    if (!name || !id) return;
    const choices = this.known.get(key) ?? [];
    if (!choices.length) this.items.push(chips({ key, label: label ?? "其他参数", chips: choices }));
    if (!choices.some(({ value }) => value === String(id))) choices.push({ name, value: String(id) });
    choices.sort((a, b) => a.name.localeCompare(b.name, "zh", { numeric: true }));
    this.known.set(key, choices);
  }
}
