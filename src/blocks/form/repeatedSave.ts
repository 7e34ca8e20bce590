/** Saves a form again after a save without an answer: what that has stored is neither added twice nor taken for new. */
import type { FormTables } from "#blocks/form/merge";
import { itemsOf, type TemplateComp } from "#blocks/form/schema";
import type { TemplateForm } from "#blocks/form/templateForm";
import type { LostSaves, OwnRows } from "#core/lostSaves";

type Row = { id?: unknown; persistStatus?: unknown };
type Source = Record<string, unknown>;

const rowsIn = (record: object, list: string): Row[] => ((record as Source)[list] as Row[] | null) ?? [];

/** Labels hold names that the service may look up anew. */
const enteredKeys = (comp?: TemplateComp): string[] =>
  (comp ? itemsOf(comp) : []).filter(({ type }) => type !== "label").map(({ key }) => key);

/** What a record holds as the form has sent it. */
export function enteredIn({ model, settings }: TemplateForm): Pick<OwnRows<object>, "fields" | "lists"> {
  const lists = shownTables(model, settings.tables).map(([key, list]) => [
    list,
    enteredKeys(model?.block(key)?.comp),
  ]);
  return {
    fields: enteredKeys(model?.block(settings.busiObject ?? "")?.comp),
    lists: Object.fromEntries(lists),
  };
}

const shownTables = (model: TemplateForm["model"], tables: FormTables = {}): [key: string, list: string][] =>
  Object.entries(tables).flatMap(([key, { list }]) => (model?.block(key) ? [[key, list]] : []));

/**
 * The merged record to send, if `stored` is what the service has now and `before` what it had when the form was loaded.
 * Rows that others have added stay out of it.
 */
export function repeatedSave<R extends object>(
  form: TemplateForm,
  merged: R,
  { lost, stored, before }: { lost: LostSaves<R>; stored: object; before: object },
): R {
  const record = { ...merged } as Source;
  const { lists = {} } = enteredIn(form);
  for (const [key, list] of shownTables(form.model, form.settings.tables)) {
    record[list] = lost.repeatedRows(rowsIn(merged, list), rowsIn(stored, list), {
      fields: lists[list]!,
      before: rowsIn(before, list),
      rows: (sent) => rowsIn(sent, list),
    });
    record[`${key}List`] = record[list];
  }
  return record as R;
}
