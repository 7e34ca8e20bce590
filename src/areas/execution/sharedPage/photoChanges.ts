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
  /** For a deletion: the field may hold a path several times. Which of them goes, and how many stay. */
  deletes?: { occurrence: number; leaves: number };
}

export const pathsOf = (bill: Fields, key: string): string[] => commaList(bill[key]);

const placesOf = (paths: string[], path: string): number[] =>
  paths.flatMap((one, index) => (withoutSignature(one) === withoutSignature(path) ? [index] : []));

export function deletion(bill: Fields, key: string, index: number): PhotoChange {
  const paths = pathsOf(bill, key);
  const path = paths[index]!;
  const places = placesOf(paths, path);
  return { key, path, deletes: { occurrence: places.indexOf(index), leaves: places.length - 1 } };
}

export function withChanges(bill: Fields, changes: readonly PhotoChange[]): Fields {
  const changed = { ...bill };
  for (const { key, path, deletes } of changes) {
    const paths = pathsOf(changed, key);
    const places = placesOf(paths, path);
    if (!deletes && places.length === 0) paths.push(path);
    if (deletes && places.length > deletes.leaves) paths.splice(places[deletes.occurrence]!, 1);
    changed[key] = paths.join(",");
  }
  return changed;
}
