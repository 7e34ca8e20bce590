/** Comparing, measuring and trimming texts that may be missing. */
type Text = string | null | undefined;

/** Unlike the platform's operation, an empty or missing suffix never matches. */
export const endsWith = (text: Text, suffix: Text): boolean =>
  Boolean(text && suffix && text.endsWith(suffix));

/** An empty or missing prefix never matches. */
export const startWith = (text: Text, prefix: Text): boolean =>
  Boolean(text && prefix && text.startsWith(prefix));

/** Display width: a Chinese character counts 2, any other 1. */
export const getByteLength = (text: Text): number =>
  text ? text.length + (text.match(/[\u4e00-\u9fa5]/g)?.length ?? 0) : 0;

/** The text form of `source` without whatever matches the pattern `chars`, in any letter case. */
export function removeChars(source: unknown, chars: string): string {
  return String(source).replace(new RegExp(chars, "gi"), "");
}
