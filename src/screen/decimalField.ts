/**
 * Keeps fields of the class `ui-input-decimal` to plain decimal numbers, on every page. Their attribute
 * `precision` says how many digits may follow the point (2 unless given), `maxlength` how many may stand
 * before it.
 */
interface DecimalField extends HTMLInputElement {
  /** What the field goes back to when something else is typed. */
  lastvalidvalue?: string;
  /** The browser would count the point and what follows it, so its own limit is taken off the field. */
  digitsBefore?: number;
}

/** Listens before the pages do: they only ever see accepted values. */
export function watchDecimalFields(): void {
  document.addEventListener("focusin", ({ target }) => isDecimal(target) && prepare(target), true);
  document.addEventListener("input", (event) => isDecimal(event.target) && check(event.target, event), true);
}

const isDecimal = (target: EventTarget | null): target is DecimalField =>
  target instanceof HTMLInputElement && target.classList.contains("ui-input-decimal");

function prepare(field: DecimalField): void {
  takeLimit(field);
  field.lastvalidvalue = field.value;
}

function check(field: DecimalField, event: Event): void {
  takeLimit(field);
  const { value, lastvalidvalue = "", validity } = field;
  // A stored or calculated value may break the field's limits, and must still be deletable digit by digit.
  const isShortened =
    (event as InputEvent).inputType?.startsWith("delete") && !isAccepted(field, lastvalidvalue);
  // A number field that cannot read what was typed calls itself empty, like one that was cleared.
  if (!validity.badInput && (isShortened || isAccepted(field, value))) field.lastvalidvalue = value;
  else field.value = lastvalidvalue;
}

function takeLimit(field: DecimalField): void {
  const limit = field.getAttribute("maxlength");
  if (limit === null) return;
  field.digitsBefore = Number.parseInt(limit, 10) || 0;
  field.removeAttribute("maxlength");
}

function isAccepted(field: DecimalField, value: string): boolean {
  const precision = Number.parseInt(field.getAttribute("precision") ?? "2", 10);
  const [before = "", after, ...rest] = value.split(".");
  const digits = /^\d*$/;
  if (rest.length || !digits.test(before) || (field.digitsBefore && before.length > field.digitsBefore))
    return false;
  return after === undefined || (precision > 0 && digits.test(after) && after.length <= precision);
}
