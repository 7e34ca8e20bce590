/** The plain text of rich text, for a preview in a list. */
// What never closes goes on to the end, as in a browser. If it didn't match, each of many open tags would be followed
// to the end in vain, and the app would freeze.
const CODE = /<(script|style)\b.*?(?:<\/\1\s*>|$)/gis;
const TAG = /<\/?[a-z](?:=\s*(?:"[^"]*"?|'[^']*'?)|[^>])*>?/gi;
/** These begin a new line where the markup is shown. */
const BREAK = /^<(br|\/?(p|div|li|tr|td|h\d))\b/i;

export function plainText(markup: string | null | undefined): string {
  const words = (markup ?? "").replace(CODE, "").replace(TAG, (tag) => (BREAK.test(tag) ? " " : ""));
  // Decodes entities such as "&lt;". A parsed document runs no script and loads nothing.
  const { body } = new DOMParser().parseFromString(words, "text/html");
  return (body.textContent ?? "").replace(/\s+/g, " ").trim();
}
