/** Records hold references as ids. Once the form is shown, one request fetches their names and related fields. */

import type { FormField, FormModel } from "#blocks/form/model";
import { type FormRecord, type Source, valueAt } from "#blocks/form/record";
import { isReference, itemsOf, nameKey, relations, type TemplateItem } from "#blocks/form/schema";
import { FloatCalc } from "#core/numbers";
import { post } from "#core/service";
import { asText, isBlank } from "#core/texts";

/** The reference kinds that are looked up, in request order, with the service's code for each. */
const KINDS: [kind: string, code: string][] = [
  ["terminalGoods", "product_info"],
  ["template_goodscategory", "template_goodscategory"],
  ["template_terminalgrade", "template_terminalgrade"],
  ["template_terminaltype", "template_terminaltype"],
  ["deal_goods", "product_info"],
  ["allow_goods", "product_info"],
  ["template_person", "template_person"],
  ["template_terminal", "template_terminal"],
  ["customers", "customers"],
  ["docrefer", "cust_doc"],
];

const kindOf = ({ type, refkey }: TemplateItem) =>
  type === "docrefer" ? type : type === "refer" ? refkey : "";

/** The lines of related fields follow the archive, except for the price in a record to read. */
export async function fetchNames(model: FormModel, readOnly: boolean): Promise<void> {
  const references = model.fields.filter(({ record, item }) => isReference(item) && record.values[item.key]);
  const asked = KINDS.map(([kind, code]) => ({
    code,
    fields: references.filter(({ item }) => kindOf(item) === kind),
  })).filter(({ fields }) => fields.length > 0);
  if (asked.length === 0) return;

  // Remember the ids: the user may pick something else before the reply arrives.
  const ids = new Map(references.map((field) => [field, idOf(field)]));
  const found = await post<Record<string, Source[] | undefined>>("HTTP_REF_DETAIL_BY_ID", asked.map(entry));
  for (const { code, fields } of asked)
    for (const field of fields) {
      const named = found?.[code]?.find(({ id }) => String(id) === ids.get(field));
      if (named && idOf(field) === ids.get(field)) show(field, named, readOnly);
    }
  if (readOnly) return;
  // The goods may have a new price.
  for (const row of model.blocks.flatMap(({ records }) => records))
    if (!row.typed.has("amount") && isPriced(row)) row.updateAmount();
}

/** Any other amount than price × quantity was entered by hand, such as a discount or a fee in cash. */
const isPriced = ({ source: { price, num, amount }, values }: FormRecord) =>
  Boolean(values["price"]) &&
  (isBlank(amount) || Number(amount) === FloatCalc.mult(asText(price), asText(num)));

const idOf = ({ record, item }: FormField): string => record.values[item.key] ?? "";

function entry({ code, fields }: { code: string; fields: FormField[] }) {
  const items = fields.map(({ item }) => item);
  const related = items.findLast(({ refrel }) => refrel?.length)?.refrel;
  return {
    code,
    param: fields.map((field) => ({ id: idOf(field) })),
    refshowcontent: items.at(-1)?.refshowcontent ?? "",
    refrelList: related ? JSON.stringify(related) : "",
  };
}

function show({ record, item }: FormField, named: Source, readOnly: boolean): void {
  const write = (key: string, value: unknown) => {
    if (value === undefined || value === null || record.typed.has(key)) return;
    // Not `set`, which would recalculate a stored or typed amount.
    record.values[key] = asText(value);
    record.changed();
  };
  // The service adds only the field that the last reference of a kind shows in place of the name.
  const shown = valueAt(named, item.refshowcontent || "name");
  write(nameKey(item), shown ?? (record.values[nameKey(item)] || named["name"]));
  for (const { key } of relations(item)) {
    if (readOnly && key === "price") continue;
    const value = valueAt(named, key);
    record.relate(item, key, value);
    // A field of that name keeps what is stored, such as a price that the user has corrected.
    const isField = itemsOf(record.comp).some((field) => field.key === key);
    const isKept = isField && (readOnly || !isBlank(record.values[key]));
    if (!isKept && !record.isOwnCode(key)) write(key, value);
  }
}
