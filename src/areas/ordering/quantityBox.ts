/** A quantity field between a minus and a plus key: in the SKU popup, the product detail and both carts. */
import { html, nothing, type TemplateResult } from "lit-html";
import type { Numeric } from "#core/numbers";
import { icon } from "#screen/icons";
import { type NumberField, numberField } from "#screen/numberField";

export interface QuantityBox extends Pick<NumberField, "onInput" | "cut" | "read" | "isPlain" | "decimals"> {
  label: string;
  value: Numeric;
  onStep?(by: 1 | -1): void;
  onLeave?(): void;
  /** Shows the keys only while the field has the focus, and beside them an OK key that leaves the field. */
  confirms?: boolean;
}

/** A tap on a key must not take the focus from the field. */
const keepFocus = (event: Event) => event.preventDefault();

export function quantityBox({ label, onStep, onLeave, confirms, ...typing }: QuantityBox): TemplateResult {
  const key = (name: string, glyph: string, onClick: () => void) =>
    html`<button type="button" aria-label=${name} @mousedown=${keepFocus} @click=${onClick}>${icon(glyph)}</button>`;
  const leave = ({ currentTarget, relatedTarget }: FocusEvent) => {
    if (!(currentTarget as Element).contains(relatedTarget as Node | null)) onLeave?.();
  };
  return html`<span class="quantity-box ${confirms ? "quantity-confirms" : ""}" @focusout=${leave}>
    ${onStep ? key(`减少${label}`, "minus", () => onStep(-1)) : nothing}
    <input type="text" class="num" inputmode="decimal" enterkeyhint="done" maxlength="12" aria-label=${label}
      ${numberField({ ...typing, hidesZero: true })} @keydown=${({ key }: KeyboardEvent) => key === "Enter" && leaveQuantityBox()} />
    ${onStep ? key(`增加${label}`, "plus", () => onStep(1)) : nothing}
    ${confirms ? key(`确定${label}`, "icon-cart-ok", () => leaveQuantityBox()) : nothing}
  </span>`;
}

/** Takes the focus from the open box unless `tap` is inside it. Some phones leave it there after a tap elsewhere. */
export function leaveQuantityBox(tap?: Event): void {
  const focused = document.activeElement as HTMLElement | null;
  const box = focused?.closest(".quantity-box");
  if (box && !box.contains((tap?.target ?? null) as Node | null)) focused?.blur();
}
