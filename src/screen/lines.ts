/** Outside texts are never markup, but some services send line breaks, paragraphs and bold tags. */
import type { Maybe } from "#core/nullable";

export const lines = (text: Maybe<string>): string =>
  (text ?? "")
    .replace(/<br\s*\/?>|(?:<\/?p>\s*)+/gi, "\n")
    .replace(/<\/?b>/gi, "")
    .trim();
