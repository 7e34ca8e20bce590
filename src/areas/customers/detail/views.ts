/** The pieces that the details of customers, prospects and applications are made of. */
import { html, nothing } from "lit-html";
import { addressOf, type CustomerRecord } from "#areas/customers/customer";
import { pictureName, toPictures } from "#areas/customers/customerPhotos";
import { rowsOf } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";
import { isBlank } from "#core/texts";
import { openPhotos } from "#phone/photos/photoStrip";
import { cardEmptytip, starShow } from "#screen/helpers";
import { icon } from "#screen/icons";
import { emptytip, listRow, type Part, type RowOptions, rows, section, tag } from "#screen/views";

export const phoneLink = (phone: Maybe<string>): Part =>
  isBlank(phone) ? "" : html`<a class="external" href="tel:${phone}">${phone}</a>`;

/** A page's whole list, or the empty state. */
export function rowsOrEmpty<R>(records: Maybe<readonly R[]>, row: (record: R) => RowOptions): Part {
  const shown = rowsOf(records);
  return shown.length ? rows(shown.map((record) => listRow(row(record)))) : emptytip();
}

/** A card's list, or the card's empty state. */
export const cardRows = <R>(records: readonly R[], row: (record: R) => RowOptions): Part =>
  records.length ? rows(records.map((record) => listRow(row(record)))) : cardEmptytip();

/** For a card's heading: leads to the full list. */
export const allLink = (what: string, count: number | undefined, open: () => void): Part =>
  count === 0
    ? "0"
    : html`<button type="button" class="customer-all" aria-label="全部${count ? ` ${count} 条` : ""}${what}" @click=${open}>全部 ${count}${icon("forward")}</button>`;

interface HeadSettings {
  /** At the right of the name; the channel by default. */
  after?: Part;
  line?: Part;
  /** Adds the address as a row that leads to the map. */
  onAddress?: () => void;
}

export function headCard(record: CustomerRecord, { after, line, onAddress }: HeadSettings = {}): Part {
  const stars = starShow(record.customerLevelStar);
  const head = listRow({
    className: "customer-head",
    title: record.name,
    after: after ?? (record.channelTypeName && tag(record.channelTypeName)),
    lines: [record.code, line],
    footer: stars.length ? html`<span role="img" aria-label="${stars.length}星">${stars}</span>` : "",
  });
  const address = listRow({
    className: "customer-address",
    media: icon("place"),
    title: addressOf(record),
    onClick: onAddress,
  });
  return section("", rows([head, onAddress ? address : nothing]));
}

/** Each picture above the name of its kind. */
export function picturesCard({ customerAttachs }: CustomerRecord): Part {
  const tiles = toPictures(customerAttachs).map(
    ({ displayUrl, picType }) => html`<figure>
      <div class="know-imgitem"><img src=${displayUrl} alt=${pictureName(picType)} loading="lazy" role="button" @click=${openPhotos} /></div>
      <figcaption>${pictureName(picType)}</figcaption>
    </figure>`,
  );
  return section(
    "附件",
    tiles.length ? html`<div class="customer-pictures know-imglist">${tiles}</div>` : cardEmptytip(),
  );
}
