/** Puts the entered targets together with those that somebody else has saved since the page was opened. */
import { isOwn } from "#core/lostSaves";

export interface Merge<Line> {
  lines: Line[];
  /** Values that both have changed, by their line and their place in `fields`. The lines hold the user's. */
  clashes: { index: number; field: number }[];
}

export const isSame = (a: object, b: object, field: string): boolean =>
  isOwn({ ...a, id: undefined }, b, [field]);

/**
 * The `stored` lines with the values that the user has changed in `typed`; whatever he has left alone as it was
 * `loaded` stays as it is stored now.
 */
export function mergeLines<Line extends object>(
  typed: readonly Line[],
  loaded: readonly Line[],
  stored: readonly (Line | undefined)[],
  fields: readonly string[],
): Merge<Line> {
  const clashes: Merge<Line>["clashes"] = [];
  const lines = typed.map((line, index) => {
    const latest = stored[index];
    const before = loaded[index] ?? {};
    if (!latest) return line;
    const merged = { ...latest };
    fields.forEach((name, field) => {
      if (isSame(line, before, name)) return;
      Object.assign(merged, { [name]: line[name as keyof Line] });
      if (!isSame(latest, before, name) && !isSame(latest, line, name)) clashes.push({ index, field });
    });
    return merged;
  });
  return { lines, clashes };
}
