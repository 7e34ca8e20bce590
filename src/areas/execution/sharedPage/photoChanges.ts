/**
 * What a visitor has added to and deleted from a bill's photo fields. The changes are applied to the bill as it is at
 * the time of the save, so that they don't undo what others did meanwhile. Applying one twice has no further effect:
 * a save whose reply was lost is simply repeated.
 */
import { commaList } from "#core/texts";
import { withoutSignature } from "#phone/photos/stored";

type Fields = Record<string, unknown>;

export interface PhotoChange {
  key: string;
  path: string;
  isDeleted?: boolean;
}

export const pathsOf = (bill: Fields, key: string): string[] => commaList(bill[key]);

export function withChanges(bill: Fields, changes: readonly PhotoChange[]): Fields {
  const changed = { ...bill };
  for (const { key, path, isDeleted } of changes) {
    const paths = pathsOf(changed, key);
    const others = paths.filter((one) => withoutSignature(one) !== withoutSignature(path));
    const isNew = others.length === paths.length;
    changed[key] = (isDeleted ? others : isNew ? [...paths, path] : paths).join(",");
  }
  return changed;
}
