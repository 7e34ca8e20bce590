/**
 * Restricts fields of the class `ui-input-decimal` to plain decimal numbers, on every page. The attribute `precision`
 * limits the digits after the point (2 by default), `maxlength` those before it.
 */
interface DecimalField extends HTMLInputElement {
  /** The last valid value, restored after invalid input. */
  lastvalidvalue?: string;
  /** The browser's `maxlength` would count the point and the decimals, so the attribute is removed. */
  digitsBefore?: number;
}

/** Listens in the capture phase, so that pages only see accepted values. */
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
  // A number input reports unparsable text as empty, just like a cleared field.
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
