/** The pictures and sample goods of the Halbrook pages, and their quantity stepper. */
import { html, type TemplateResult } from "lit-html";
import { FloatCalc, toFixed } from "#core/numbers";
import { amountText, yuan } from "#screen/helpers/amounts";
import { icon, picture } from "#screen/icons";
import { numberField } from "#screen/numberField";
import type { Host } from "#screen/page";
import { fact, formRow, type RowOptions, section } from "#screen/views";

const UNIT_PRICE = 3.95;

export const GOODS: RowOptions[] = ["泉城特曲", "明湖春", "趵突清香", "历山红高粱", "舜耕小坛"].map(
  (brand) => ({ title: `${brand}品鉴装 50ml`, after: yuan(UNIT_PRICE) }),
);

export const banner = (number: 1 | 2 | 3 | 4 | 5): TemplateResult =>
  html`<img class="sample-banner" src=${picture(`img/Halbrook/halbrook_${number}.png`)} alt="" />`;

const wholeNumber = (text: string): number => Math.max(Number.parseInt(text, 10) || 0, 0);

export class Stepper {
  private quantity = 1;
  private isAtLeast = false;

  constructor(private readonly host: Pick<Host, "render">) {}

  private set(quantity: number, isAtLeast = false): void {
    this.quantity = quantity;
    this.isAtLeast = isAtLeast;
    this.host.render();
  }

  view(): TemplateResult {
    const { quantity } = this;
    const less = () => (quantity > 1 ? this.set(quantity - 1) : this.set(quantity, true));
    const field = html`<span class="sample-stepper">
      <button type="button" id="minuHalbrook" aria-label="减少" ?disabled=${this.isAtLeast} @click=${less}>${icon("icon-cart-less")}</button>
      <input type="text" id="quantity" inputmode="numeric" maxlength="6" aria-label="数量"
        ${numberField({ value: this.quantity, onInput: (text) => this.set(Number(text)), read: (text) => String(wholeNumber(text)) })} />
      <button type="button" id="numberAnd" aria-label="增加" @click=${() => this.set(quantity + 1)}>${icon("icon-cart-add")}</button>
    </span>`;
    return section("", [
      formRow({ label: "数量", group: true, field }),
      fact(
        "合计",
        html`￥<b id="total" class="num">${amountText(toFixed(FloatCalc.mult(quantity, UNIT_PRICE), 2))}</b>`,
        "sample-total",
      ),
    ]);
  }
}
