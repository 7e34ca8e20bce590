/** The card about a tapped marker. */
import { html, type TemplateResult } from "lit-html";
import type { Maybe } from "#core/nullable";
import { orNone } from "#core/texts";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import { listRow, rows } from "#screen/views";

export interface MapCard {
  name: Maybe<string>;
  addr: Maybe<string>;
  phone: Maybe<string>;
  /** "拜访" unless given. */
  visitText?: string;
  /** Shows a notice; a toast unless given. */
  tell?: (text: string) => unknown;
  visit: () => void;
  navigate: () => void;
  openDetail: () => void;
}

export function mapCard(card: MapCard): TemplateResult {
  const { name, addr, phone, visitText = "拜访", tell = toast, visit, navigate, openDetail } = card;
  const address = html`<span class="map-address-span">${icon("icon-customer_locationx")}${orNone(addr)}</span>`;
  return html`<section class="map-card">
    ${rows(listRow({ title: name, lines: [address], onClick: openDetail }))}
    <div class="map-card-actions">
      ${
        phone
          ? html`<a class="external" href="tel:${phone}">${icon("call")}电话</a>`
          : html`<button type="button" @click=${() => tell("没有电话号码")}>${icon("call")}电话</button>`
      }
      <button type="button" @click=${navigate}>${icon("navigate")}到这去</button>
      <button type="button" @click=${visit}>${icon("date")}${visitText}</button>
    </div>
  </section>`;
}
