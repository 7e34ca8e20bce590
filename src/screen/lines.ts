/** Outside texts are never markup, but some services break their lines as if they were. */
import type { Maybe } from "#core/nullable";

export const lines = (text: Maybe<string>): string => (text ?? "").replace(/<br\s*\/?>/gi, "\n").trim();
