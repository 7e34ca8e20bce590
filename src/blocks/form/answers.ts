/** Writes a picker's result into a form: one choice into its field, several into separate rows. */

import type { FormBlock } from "#blocks/form/model";
import { type FormRecord, PLACE_FIELDS, type Place, valueAt } from "#blocks/form/record";
import { isGoods, isNumber, itemsOf, nameKey, relations, type TemplateItem } from "#blocks/form/schema";
import { isPresent } from "#core/nullable";
import { asText, nameOrCode } from "#core/texts";
import { toast } from "#screen/dialogs";

/** One record returned by a picker; its other fields depend on the kind. */
export interface Choice {
  id?: string;
  code?: string;
  text?: string;
  [field: string]: unknown;
}

export interface PickTarget {
  block: FormBlock;
  record: FormRecord;
  item: TemplateItem;
}

/** Returns the records that received a choice, or undefined (after a toast) if the table already has it. */
export function fillIn(
  target: PickTarget,
  kind: string,
  choices: Choice[],
  addRow: () => void,
): FormRecord[] | undefined {
  const { block, record, item } = target;
  const [first, ...others] = choices;
  if (!first) return [];
  const takers = [record];
  if (block.comp.type === "table") {
    if (kind !== "map" && isTaken(target, kind, choices)) return undefined;
    for (const _ of others) addRow();
    const later = block.records.filter((row) => (row.number ?? 0) > (record.number ?? 0) && !row.removed);
    takers.push(...later.filter((row) => !row.values[item.key]).slice(0, others.length));
  }
  for (const [index, taker] of takers.entries()) write(taker, item, kind, choices[index]!);
  return takers;
}

function write(record: FormRecord, item: TemplateItem, kind: string, choice: Choice): void {
  record.clearProblem(item.key);
  if (kind === "map") {
    record.place = placeOf(choice);
    record.set(item.key, choice["address"]);
    record.set("applyObject", choice["name"]);
    return;
  }
  const former = record.values[item.key];
  const isAnother = Boolean(former) && former !== asText(choice.id);
  const take = (key: string, value: unknown, isOfReference = false) => {
    // What the new choice lacks must not stay from the former one.
    if (isPresent(value) || (isOfReference && isAnother)) record.set(key, value);
  };
  take(item.key, choice.id);
  record.picked[item.key] = { code: choice.code, name: choice.text };
  // The quantities belonged to the previous choice.
  if (item.type === "refer" && item.refshowcontent && record.number !== undefined)
    for (const { key } of itemsOf(record.comp).filter(isNumber)) record.values[key] = "";
  take(nameKey(item), choice.text, true);
  take("price", choice["price"], isGoods(item));
  for (const { key } of relations(item)) {
    if (!record.isOwnCode(key)) take(key, valueAt(choice, key), true);
    record.relate(item, key, valueAt(choice, key) ?? "");
  }
}

function placeOf({ lng, lat, ...place }: Choice): Place {
  const fields: Record<string, unknown> = { ...place, longitude: lng, latitude: lat };
  return Object.fromEntries(PLACE_FIELDS.map((name) => [name, asText(fields[name]) || null])) as Place;
}

/** Fields in which several rows may name the same record. */
const REPEATABLE = ["merSumInspectSale_ext10", "merSumInspectFee_ext17"];

function isTaken(target: PickTarget, kind: string, choices: Choice[]): boolean {
  const { block, record, item } = target;
  if (REPEATABLE.includes(`${block.comp.objectKey}_${item.key}`)) return false;
  const rows = block.records.filter((row) => !row.removed);
  const pair = pairOf(record, kind);
  if (pair) {
    const wanted = ({ id }: Choice) =>
      kind === "custdoc"
        ? [record.values[pair.category], asText(id)]
        : [asText(id), record.values[pair.display]];
    const isPaired = ({ values }: FormRecord, [category, display]: (string | undefined)[]) =>
      Boolean(category && display) && values[pair.category] === category && values[pair.display] === display;
    if (!choices.some((choice) => rows.some((row) => isPaired(row, wanted(choice))))) return false;
    toast("已经存在相同的品项和陈列方式", "error");
    return true;
  }
  const held = rows.flatMap(({ values }) =>
    choices.filter(({ id }) => asText(id) && values[item.key] === asText(id)),
  );
  if (held[0]) toast(`${nameOrCode(held[0].text, held[0].code)}已经存在`, "error");
  return held.length > 0;
}

/** Display rows are unique by category and display method together. */
function pairOf({ comp }: FormRecord, kind: string): { category: string; display: string } | undefined {
  const category = itemsOf(comp).find(
    ({ refkey, type }) => type === "refer" && refkey === "template_goodscategory",
  );
  const display = itemsOf(comp).find(({ type }) => type === "docrefer");
  const decides = kind === "productCategoryId" || (kind === "custdoc" && display?.refcode === "VH003");
  return decides && category && display ? { category: category.key, display: display.key } : undefined;
}
