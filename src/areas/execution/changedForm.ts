/** For forms without a version to check: somebody may have changed the record since the form was opened. */
import { refuseIfRecordChanged } from "#blocks/changedRecord";
import { enteredIn } from "#blocks/form/repeatedSave";
import type { TemplateForm } from "#blocks/form/templateForm";
import type { LostSaves } from "#core/lostSaves";

/** Rejects if what the form shows, or one of these further fields, has changed. */
export function refuseOverwriting<R extends object>(
  form: TemplateForm,
  lost: LostSaves<R>,
  { before, stored }: { before: object; stored: object },
  furtherFields: readonly string[] = [],
): void {
  const { fields, lists } = enteredIn(form);
  if (lost.hasStored(stored, { fields })) return;
  refuseIfRecordChanged(lost, before, stored, {
    fields: [...fields, ...furtherFields],
    // A repeated save leaves other people's rows alone.
    lists: lost.any ? {} : lists,
  });
}
