/** Encodes emoji as "\u" escapes, for services that can't store four-byte characters. */

const PART =
  "(?:[\\u2700-\\u27bf]|[\\u{1f1e6}-\\u{1f1ff}]{2}|[\\u{10000}-\\u{10ffff}])[\\ufe0e\\ufe0f]?" +
  "(?:[\\u0300-\\u036f\\ufe20-\\ufe23\\u20d0-\\u20f0]|[\\u{1f3fb}-\\u{1f3ff}])?";

const escapeUnit = (unit: number): string => `\\u${unit.toString(16).toUpperCase().padStart(4, "0")}`;

export const emoji = {
  /** One emoji, with its skin tone and the parts joined to it. */
  EMOJI_REG: new RegExp(`${PART}(?:\\u200d${PART})*`, "u"),

  /** The escapes of one code point: two of them beyond U+FFFF. */
  toUTF16(codePoint: number): string {
    if (codePoint <= 0xffff) return escapeUnit(codePoint);
    const rest = codePoint - 0x10000;
    return escapeUnit(0xd800 + (rest >> 10)) + escapeUnit(0xdc00 + (rest & 0x3ff));
  },

  encode: (text: string): string => Array.from(text, (char) => emoji.toUTF16(char.codePointAt(0)!)).join(""),

  /** Also decodes percent escapes; a stray "%" is kept. */
  decode: (text: string): string =>
    text.replace(/(?:\\u|%u)([\da-f]{4})|%([\da-f]{2})/gi, (_, unit?: string, byte?: string) =>
      String.fromCharCode(Number.parseInt(unit ?? byte!, 16)),
    ),
};
