/** For forms without a version to check: somebody may have changed the record since the form was opened. */
import { refuseIfChanged } from "#areas/activities/changedRecord";
import { enteredIn } from "#blocks/form/repeatedSave";
import type { TemplateForm } from "#blocks/form/templateForm";
import { rowsOf } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";

/** Rejects if what the form shows, or one of these further fields, has changed. */
export function refuseOverwriting(
  form: TemplateForm,
  { before, stored }: { before: object; stored: Maybe<object> },
  furtherFields: readonly string[],
): void {
  const { fields, lists = {} } = enteredIn(form);
  refuseIfChanged([before], stored ? [stored] : [], [...furtherFields, ...fields]);
  const rows = (record: object, list: string) => rowsOf((record as Record<string, object[]>)[list]);
  for (const [list, keys] of Object.entries(lists))
    refuseIfChanged(rows(before, list), rows(stored ?? {}, list), ["id", ...keys]);
}
