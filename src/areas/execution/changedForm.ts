/** For forms without a version to check: somebody may have changed the record since the form was opened. */
import { refuseIfChanged } from "#blocks/changedRecord";
import { enteredIn } from "#blocks/form/repeatedSave";
import type { TemplateForm } from "#blocks/form/templateForm";
import { rowsOf } from "#blocks/list/source";
import type { LostSaves } from "#core/lostSaves";
import type { Maybe } from "#core/nullable";

/** Rejects if what the form shows, or one of these further fields, has changed. */
export function refuseOverwriting<R extends object>(
  form: TemplateForm,
  lost: LostSaves<R>,
  { before, stored }: { before: object; stored: Maybe<object> },
  furtherFields: readonly string[],
): void {
  const { fields, lists = {} } = enteredIn(form);
  refuseIfChanged([before], stored ? [stored] : [], [...furtherFields, ...fields]);
  // A repeated save leaves other people's rows alone.
  if (lost.any) return;
  const rows = (record: object, list: string) => rowsOf((record as Record<string, object[]>)[list]);
  for (const [list, keys] of Object.entries(lists))
    refuseIfChanged(rows(before, list), rows(stored ?? {}, list), ["id", ...keys]);
}

/** True if the form's head is stored as a save without an answer has sent it. */
export const hasStoredHead = <R extends object>(
  form: TemplateForm,
  lost: LostSaves<R>,
  stored: Maybe<object>,
): boolean => Boolean(stored) && lost.hasStored(stored!, { fields: enteredIn(form).fields });
