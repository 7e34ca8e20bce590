/** The cards of a cart: packages, and products with their lines. */
import { html, nothing, type TemplateResult } from "lit-html";
import { guard } from "lit-html/directives/guard.js";
import { repeat } from "lit-html/directives/repeat.js";
import {
  type Cart,
  type Flag,
  type Group,
  type Line,
  type Product,
  totalsOf,
} from "#areas/ordering/cart/cart";
import type { PromotionHints } from "#areas/ordering/catalogue/promotionViews";
import { orderAmount, unitPrice } from "#areas/ordering/prices";
import { isDelisted, specTexts } from "#areas/ordering/product";
import { cutToUnit, readQuantity } from "#areas/ordering/quantity";
import { quantityBox } from "#areas/ordering/quantityBox";
import { PROMOTIONS, promotionTag, thumbnail } from "#areas/ordering/views";
import { tick } from "#blocks/list/row";
import { shop } from "#core/shop";
import { SHORT_PROMOTIONS } from "#core/units";
import { grouped } from "#screen/helpers/amounts";
import { icon } from "#screen/icons";
import { type Part, tag } from "#screen/views";

/** What the cards need of their page. */
export interface CartControls {
  readonly flag: Flag;
  readonly isEditing: boolean;
  /** False: packages are only shown. */
  readonly ordersGroups: boolean;
  readonly hints: PromotionHints;
  isTicked(product: Product): boolean;
  tick(entries: readonly (Group | Line)[], isOn: boolean): void;
  type(entry: Group | Line, text: string): boolean;
  step(line: Line, by: 1 | -1): void;
  leave(entry: Group | Line): void;
  changeSku(line: Line): void;
}

export const tickBox = (label: string, isOn: boolean, toggle: () => void, text = ""): TemplateResult =>
  html`<button type="button" class="cart-tick" role="checkbox" aria-label=${label} aria-checked=${isOn} @click=${toggle}>${tick(isOn)}${text}</button>`;

export const totalsView = ({ amount, types, count, auxCount }: Cart["totals"]): TemplateResult => html`
  <p class="shop-total num" role="status">
    <b class="shop-price">${orderAmount(amount)}</b>
    <small>${types}种${count}件${shop.FunctionOptions.OPENAUXUNIT ? `(辅计量:${auxCount})` : ""}</small>
  </p>`;

/** A long cart renders only the card that changed. */
export function cartList(cart: Cart, page: CartControls): TemplateResult {
  const state = (product: Product) => [
    product,
    page.flag,
    page.hints.stateOf(product.id),
    ...product.lines.flatMap((line) => [line.values, line.price, line[page.flag], line.storing]),
  ];
  return html`
    ${repeat(
      cart.groups,
      ({ key }) => key,
      (group) => groupCard(group, page),
    )}
    ${repeat(
      cart.products,
      ({ id }) => id,
      (product) => guard(state(product), () => productCard(product, page)),
    )}`;
}

const productHead = ({ record }: Product, before?: Part) => html`
  <div class="shop-product">
    ${before}${thumbnail(record.imgUrl)}
    <div><h3>${record.cName} ${isDelisted(record) ? tag("已下架", "grey") : nothing}</h3><small>${record.cCode}</small></div>
  </div>`;

const specsOf = ({ record }: Line): string => specTexts(record.oSKU).join(" ");

function groupCard(group: Group, page: CartControls): TemplateResult {
  const { isValid } = group;
  const { cPreName, iPromotionType } = group.record;
  const isOn = group[page.flag];
  const canTick = page.ordersGroups && (isValid || page.isEditing);
  const sets =
    page.ordersGroups && isValid
      ? quantityBox({
          label: "套数",
          value: group.value,
          onInput: (text) => page.type(group, text),
          onLeave: () => page.leave(group),
        })
      : group.value;
  const row = (line: Line) => html`<div class="shop-line">
    <span>${specsOf(line)} ×${grouped(line.values.main)}${line.units.name("main")}${line.units.showsAux ? `(${grouped(line.values.aux)})${line.units.name("aux")}` : ""}</span>
    <b class="num">${orderAmount(line.total)}</b>
  </div>`;
  return html`<section class="block cart-group">
    <header class="shop-product">
      ${canTick ? tickBox(cPreName ?? "", isOn, () => page.tick([group], !isOn)) : nothing}
      <div><h3>${promotionTag(iPromotionType, page.ordersGroups ? SHORT_PROMOTIONS : PROMOTIONS)} ${cPreName} ${isValid ? nothing : tag("已失效", "grey")}</h3></div>
      <span class="cart-sets" ?inert=${Boolean(group.storing)}>${sets} 套</span>
    </header>
    ${group.products.map((product) => [productHead(product), product.lines.map(row)])}
  </section>`;
}

function productCard(product: Product, page: CartControls): TemplateResult {
  const { record, lines, id } = product;
  const isOn = page.isTicked(product);
  return html`<section class="block cart-card">
    ${productHead(
      product,
      tickBox(record.cName ?? "", isOn, () => page.tick(lines, !isOn)),
    )}
    ${page.hints.view(id, lines[0]?.record.lsPromotionFlags, record.oUnit?.cName)}
    ${repeat(
      lines,
      ({ key }) => key,
      (line) => lineRow(line, page, lines.length === 1),
    )}
    ${lines.length > 1 ? subtotal(lines) : nothing}
  </section>`;
}

function subtotal(lines: Line[]): TemplateResult {
  const { count, auxCount } = totalsOf(lines);
  const aux = lines.find(({ units }) => units.showsAux)?.units.name("aux");
  return html`<p class="cart-subtotal num">合计 ${count}${lines[0]?.units.name("main")}${aux ? `（${auxCount}${aux}）` : ""}</p>`;
}

/** A product's only line is ticked by the product's box. */
function lineRow(line: Line, page: CartControls, isOnly: boolean): TemplateResult {
  const { units, values, record } = line;
  const specs = specsOf(line);
  const other = units.ordered === "main" ? "aux" : "main";
  const price = html`<small class="num">${unitPrice(line.price)}/${units.name("main")}</small>`;
  const name =
    page.isEditing && specs
      ? html`<button type="button" class="cart-respec" @click=${() => page.changeSku(line)}>${specs}${icon("icon-dropdown")}</button>`
      : html`<span>${specs || price} ${isDelisted(record.oSKU) ? tag("已下架", "grey") : nothing}</span>`;
  return html`<div class="cart-line ${isOnly ? "cart-only-line" : ""}">
    ${isOnly ? nothing : tickBox(specs || "选择", line[page.flag], () => page.tick([line], !line[page.flag]))}
    <div class="cart-line-body">
      <div>${name}<b class="shop-price">${orderAmount(line.total)}</b></div>
      <div>
        <span class="cart-quantity" ?inert=${Boolean(line.storing)}>
          ${quantityBox({
            label: "数量",
            value: line.value,
            confirms: true,
            read: readQuantity,
            cut: (text) => cutToUnit(text, units.of(units.ordered)),
            onInput: (text) => page.type(line, text),
            onStep: (by) => page.step(line, by),
            onLeave: () => page.leave(line),
          })}
          <small class="num">${units.name(units.ordered)}${units.showsAux ? `(${grouped(values[other])}${units.name(other)})` : ""}</small>
        </span>
        ${specs ? price : nothing}
      </div>
    </div>
  </div>`;
}
