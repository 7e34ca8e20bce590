/** Reads a form back into the records that the services take. */
import type { FormBlock, FormModel, FormPart } from "#blocks/form/model";
import { type FormRecord, PLACE_FIELDS, textOf } from "#blocks/form/record";
import { itemsOf } from "#blocks/form/schema";
import { isOff } from "#core/nullable";
import { asText } from "#core/texts";

export interface FormRow {
  id?: string;
  persistStatus: string;
  /** Every value is a string; null marks a place that has not been picked. */
  [field: string]: string | null | undefined;
}

export interface TemplateFormValue {
  head: Record<string, FormRow | FormRow[]>;
  /** One entry a tab. */
  tabs: Record<string, FormRow | FormRow[]>[];
}

export function readForm({ parts: [head, ...tabs] }: FormModel): TemplateFormValue {
  return { head: readPart(head!), tabs: tabs.map(readPart) };
}

/** The rows of a table, or the one record of a form block. Wherever in the form it stands, it holds the same. */
export function rowsOf({ head, tabs }: TemplateFormValue, objectKey: string): FormRow[] {
  return [[head, ...tabs].find((part) => part[objectKey])?.[objectKey] ?? []].flat();
}

function readPart({ blocks }: FormPart): Record<string, FormRow | FormRow[]> {
  const read = ({ comp, records }: FormBlock) =>
    comp.type === "form" ? readRecord(records[0]!) : records.map(readRecord);
  return Object.fromEntries(
    blocks.filter(({ comp }) => comp.type !== "list").map((block) => [block.comp.objectKey, read(block)]),
  );
}

function readRecord(record: FormRecord): FormRow {
  const { comp, id, status, source, values, number } = record;
  const row: FormRow = { persistStatus: status };
  for (const item of itemsOf(comp)) {
    // A stored list stays one, unless the user has changed its text.
    const isList = source[item.key] instanceof Object && values[item.key] === textOf(source[item.key]);
    if (item.type === "image") row[item.key] = record.photos[item.key]!.paths.join(",");
    else if (!isList) row[item.key] = values[item.key];
    if (item.type === "map" && !isOff(item.editable)) Object.assign(row, placeOf(record));
  }
  if (number !== undefined && "price" in values) row["price"] = values["price"];
  return Object.assign(row, { id, persistStatus: status });
}

/** The stored place is kept until another is picked. Form fields of the same name take precedence. */
function placeOf({ comp, source, place }: FormRecord): Partial<FormRow> {
  if (place) return place;
  const free = PLACE_FIELDS.filter((name) => itemsOf(comp).every(({ key }) => key !== name));
  return Object.fromEntries(free.map((name) => [name, asText(source[name]) || null]));
}
