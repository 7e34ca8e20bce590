/** One article's stock as a card of a list. */
import { html, nothing, type TemplateResult } from "lit-html";
import { type Available, availableOf, type OnHand, type Stock } from "#areas/erp/inquiries/stock";
import { line } from "#areas/erp/values";
import { chosenGoods } from "#areas/goods/goods";
import type { Maybe } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { isDecimal } from "#core/numbers";
import { orNone } from "#core/texts";
import { storedPhotos } from "#phone/photos/stored";
import { figure, knowItemImg } from "#screen/helpers";
import { openWerper } from "#screen/viewer";
import { button, type Part } from "#screen/views";

/** With `apply`, each available quantity gets a button. */
export function stockCard(stock: Stock, onHand: OnHand[], apply?: (from: Available) => void): TemplateResult {
  const quantity = (value: Maybe<Numeric>) =>
    html`<span><b class="num">${figure(value)}</b> ${isDecimal(value) ? stock.material_unit : nothing}</span>`;
  const onHandLine = (row: OnHand) =>
    html`<li><span>${row.stordoc_name}<small>${orNone(row.orgname)}</small></span>${quantity(row.nonhandnum)}</li>`;
  const availableLine = (row: Available) =>
    html`<li><span>${orNone(row.orgname)}</span>${quantity(row.natpnum)}
      ${apply && button({ text: "申请", kind: "plain", className: "goodApplyId", onClick: () => apply(row) })}</li>`;
  return html`<div class="stock-card">
    <div class="stock-goods">
      ${goodsPicture(stock)}
      <span><b>${stock.material_name}</b><small>${line(stock.material_code, stock.material_type, stock.material_spec)}</small></span>
    </div>
    ${group("现存量", onHand.map(onHandLine))}${group("可用量", availableOf(stock).map(availableLine))}
  </div>`;
}

const group = (title: string, lines: Part[]): Part =>
  lines.length ? html`<h2>${title}</h2><ul>${lines}</ul>` : nothing;

/** The reply has no pictures; the goods picker has left them with its choice. */
function goodsPicture({ material_code }: Stock): Part {
  const photos = storedPhotos(chosenGoods().find(({ id }) => id === material_code)?.imgUrl);
  if (!photos[0]) return html`<img src=${knowItemImg(null)} alt="" />`;
  const enlarge = ({ currentTarget }: Event) =>
    openWerper(photos.map(({ src }) => ({ src, el: currentTarget as HTMLElement })));
  return html`<img src=${photos[0].src} alt="商品图片" role="button" loading="lazy" @click=${enlarge} />`;
}
