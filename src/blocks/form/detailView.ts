/** Renders a record read-only: labels with values, then the photos. */
import { html, nothing, type TemplateResult } from "lit-html";
import type { FormBlock } from "#blocks/form/model";
import type { FormRecord } from "#blocks/form/record";
import { isReference, itemsOf, nameKey, relations, type TemplateItem } from "#blocks/form/schema";
import { photoField } from "#phone/photos/photoField";
import { radioContentFmt } from "#screen/helpers";
import type { Part } from "#screen/views";

export function readFields({ comp }: FormBlock, record: FormRecord): TemplateResult {
  const items = itemsOf(comp);
  const isPhoto = ({ type }: TemplateItem) => type === "image";
  return html`
    <div class="form-facts">${items.filter((item) => !isPhoto(item)).map((item) => facts(record, item))}</div>
    ${items.filter(isPhoto).map((item) => photos(record, item))}`;
}

function facts(record: FormRecord, item: TemplateItem): Part {
  const { comp } = record;
  return [
    fact(`${comp.objectKey}_${item.key}`, item.label, displayText(record, item)),
    ...relations(item).map(({ key, showLabel }) =>
      fact(`${comp.objectKey}_${key}`, showLabel, record.relatedText(item, key)),
    ),
  ];
}

/** The text to show for a value; ids and yes/no codes become names. */
export function displayText({ values }: FormRecord, item: TemplateItem): string | undefined {
  if (isReference(item)) return values[nameKey(item)];
  const value = values[item.key];
  return item.type === "boolean" ? radioContentFmt(value) : value;
}

const fact = (name: string, label: string, value: Part) => html`
  <div class="fact" data-key=${name}>
    <span class="fact-label item-title">${label}</span><span class="fact-value item-after">${value}</span>
  </div>`;

const photos = ({ comp, photos }: FormRecord, { key, label, busiTip }: TemplateItem) => html`
  <div class="form-photos" data-key="${comp.objectKey}_${key}">
    <div class="item-title">${label}${busiTip ? html`<small>(${busiTip})</small>` : nothing}</div>
    ${photoField({ photos: photos[key]!, title: label, readOnly: true })}
  </div>`;
