/** Dotted paths into a record: "name", "terminal.address.city", "areas.0.brandId". */

/** The paths of `R`; with `V`, only those whose field can hold a `V`. */
export type Path<R, V = never, Depth extends unknown[] = []> = Depth["length"] extends 4
  ? never
  : R extends readonly (infer Item)[]
    ? `${number}.${Path<NonNullable<Item>, V, [...Depth, 0]>}`
    : R extends object
      ? {
          [Key in keyof R & string]:
            | ([V] extends [R[Key]] ? Key : never)
            | `${Key}.${Path<NonNullable<R[Key]>, V, [...Depth, 0]>}`;
        }[keyof R & string]
      : never;

type Fields = Record<string, unknown>;

export const getPath = (record: object, path: string): unknown =>
  path.split(".").reduce<unknown>((value, key) => (value as Fields | null | undefined)?.[key], record);

/** Creates the objects and lists that are missing on the way. */
export function setPath(record: object, path: string, value: unknown): void {
  const [key = "", ...rest] = path.split(".");
  const fields = record as Fields;
  if (rest.length === 0) fields[key] = value;
  else {
    fields[key] ??= /^\d+$/.test(rest[0]!) ? [] : {};
    setPath(fields[key] as object, rest.join("."), value);
  }
}
