/** Merges a form's values into the record that it was loaded from. */

import type { FormModel } from "#blocks/form/model";
import { dayOf, type FormRecord, type Source, textOf } from "#blocks/form/record";
import { getPersistStatusDatasOfTemple } from "#blocks/form/rows";
import {
  isReference,
  itemsOf,
  nameKey,
  relations,
  showsDay,
  type TemplateComp,
  type TemplateItem,
} from "#blocks/form/schema";
import { type FormRow, rowsOf, type TemplateFormValue } from "#blocks/form/values";
import { rowsOf as rowsIn } from "#blocks/list/source";
import { isBlank } from "#core/texts";
import { extend } from "#core/utils";

/** The tables of a form by object key. */
export type FormTables = Record<
  string,
  {
    /** The list of the record that holds the rows. */
    list: string;
    /** Required fields, joined by ","; a row that lacks one is not sent. */
    keys?: string;
  }
>;

interface Shape {
  busiObject: string;
  tables?: FormTables;
}

/** Returns a new record each time, so that a retried save sends no row twice. */
export function mergeForm<T extends object>(
  model: FormModel | undefined,
  values: TemplateFormValue,
  record: T,
  { busiObject, tables = {} }: Shape,
): T {
  const head = model?.block(busiObject);
  const merged = Object.assign({ ...record }, head?.records[0] && newDescriptions(head.records[0])) as Source;
  for (const row of rowsOf(values, busiObject)) extend(merged, withoutSameDays(row, merged, head?.comp));
  for (const [objectKey, { list, keys }] of Object.entries(tables)) {
    const { comp, records = [] } = model?.block(objectKey) ?? {};
    const loaded = rowsIn((record as Source)[list] as Source[]);
    // A row to edit that the service only prepared has no id and is sent as a new one.
    const stored = loaded
      .filter(({ id }) => id || comp?.type !== "table")
      .map((row) => {
        const shown = records.find(({ id }) => id && id === String(row["id"]));
        return { ...row, ...(shown && newDescriptions(shown)) };
      });
    const edited = rowsOf(values, objectKey).map((row, index) => {
      const before = stored.find(({ id }) => String(id) === row.id);
      if (row.id) return withoutSameDays(row, before, comp);
      // A prepared row keeps the fields that the template doesn't show, unless the page has emptied the list or the user
      // has chosen other goods than those that they describe.
      const shown = records[index];
      const prepared = loaded.length && shown && !isAboutAnother(shown) ? shown.source : undefined;
      return extend({ ...prepared }, withoutSameDays(row, prepared, comp)) as FormRow;
    });
    merged[list] = getPersistStatusDatasOfTemple(stored, edited, keys);
    merged[`${objectKey}List`] = merged[list];
  }
  return merged as T;
}

const changedReferences = ({ comp, source, values }: FormRecord): TemplateItem[] =>
  itemsOf(comp).filter(
    (item) =>
      isReference(item) && !isBlank(source[item.key]) && textOf(source[item.key]) !== values[item.key],
  );

const isAboutAnother = (row: FormRecord) => changedReferences(row).some(({ type }) => type === "refer");

/** What a row stores about a reference beside its id, such as "goodsName", follows a new choice. */
function newDescriptions(row: FormRecord): Source {
  const { source, values, picked } = row;
  const descriptions = changedReferences(row).flatMap((item) => {
    const { name, code } = picked[item.key] ?? {};
    const stem = item.key.replace(/Id$/, "");
    // What a head holds as "code" or "name" is the bill's own.
    const related = row.number === undefined ? [] : relations(item);
    const shown = [nameKey(item), ...related.map(({ key }) => key)];
    return Object.entries({
      [`${stem}Name`]: name,
      [`${stem}Code`]: code,
      ...Object.fromEntries(shown.map((key) => [key, values[key]])),
    });
  });
  return Object.fromEntries(
    descriptions.filter(([key]) => key in source).map(([key, value]) => [key, value ?? null]),
  );
}

/** Fields show only the day. If the day is unchanged, the record keeps its original value with the time. */
function withoutSameDays(row: FormRow, stored: Source = {}, comp?: TemplateComp): FormRow {
  const isSame = (item: TemplateItem) =>
    showsDay(item) && Boolean(row[item.key]) && row[item.key] === dayOf(stored[item.key]);
  const same = comp ? itemsOf(comp).filter(isSame) : [];
  return { ...row, ...Object.fromEntries(same.map(({ key }) => [key, undefined])) };
}
