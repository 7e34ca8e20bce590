/** Renders a record's editable fields: single lines first, then photos, then text areas. */

import { html, nothing, type TemplateResult } from "lit-html";
import { keyed } from "lit-html/directives/keyed.js";
import { live } from "lit-html/directives/live.js";
import { ref } from "lit-html/directives/ref.js";
import type { FormBlock } from "#blocks/form/model";
import type { FormRecord } from "#blocks/form/record";
import {
  isDate,
  isNumber,
  isReference,
  itemsOf,
  maximum,
  nameKey,
  relations,
  type TemplateItem,
} from "#blocks/form/schema";
import type { TemplateForm } from "#blocks/form/templateForm";
import { isOff, isOn } from "#core/nullable";
import { choiceText } from "#core/texts";
import { dictate } from "#phone/dictation";
import { photoField } from "#phone/photos/photoField";
import { icon } from "#screen/icons";
import { numberField } from "#screen/numberField";
import { type DateMode, pickDate } from "#screen/pickers";
import type { Part } from "#screen/views";
import { requiredStar } from "#screen/views";

/** One field with everything needed to render it and handle its input. */
interface Cell {
  form: TemplateForm;
  block: FormBlock;
  record: FormRecord;
  item: TemplateItem;
  /** "<objectKey>_<key>" */
  name: string;
  fixed: boolean;
}

const LONG = ["image", "textarea"];
const LONGEST_TEXT = 200;
const PHONE_DIGITS = 11;

export function editFields(form: TemplateForm, block: FormBlock, record: FormRecord): TemplateResult {
  const cells = itemsOf(block.comp).map(
    (item): Cell => ({
      form,
      block,
      record,
      item,
      name: `${record.comp.objectKey}_${item.key}`,
      fixed: record.isLocked(item.key, isOff(item.editable)),
    }),
  );
  const ofType = (type: string) => cells.filter(({ item }) => item.type === type);
  const lines = cells.filter(({ item }) => !LONG.includes(item.type));
  return html`${lines.map(line)}${ofType("image").map(photos)}${ofType("textarea").map(longText)}`;
}

function line(cell: Cell): Part {
  const { item } = cell;
  if (isReference(item)) return reference(cell);
  if (item.type === "boolean") return yesOrNo(cell);
  if (isDate(item)) return date(cell);
  if (isNumber(item)) return number(cell);
  if (item.type === "map") return place(cell);
  return item.type === "text" && !cell.fixed ? words(cell) : fixedText(cell);
}

/* ---------- Parts of a row ---------- */

const label = ({ item }: Cell) =>
  html`<span class="form-label item-title">${item.label}${requiredStar(isOn(item.required))}</span>`;

const fault = ({ record, item }: Cell) =>
  record.problem?.key === item.key
    ? // Keyed by check, so that a second tap on the save button scrolls there again.
      keyed(
        record.problem,
        html`<small class="form-error" role="alert" ${ref(scrollToError)}>${record.problem.text}</small>`,
      )
    : nothing;

/** Waits a frame, because the element must be in the document before it can be scrolled to. */
function scrollToError(element?: Element): void {
  if (element) requestAnimationFrame(() => element.scrollIntoView({ block: "center", behavior: "smooth" }));
}

const hint = ({ item, fixed }: Cell, usual: string): string => item.busiTip || (fixed ? "" : usual);

const rowClass = ({ fixed }: Cell): string => (fixed ? "form-row form-row-off" : "form-row");

const onInput =
  ({ form, record, item }: Cell) =>
  (event: Event) =>
    form.typed(record, item, (event.target as HTMLInputElement).value);

/* ---------- Input rows ---------- */

const words = (cell: Cell) => html`
  <label class="form-row" data-key=${cell.name}>${label(cell)}
    <input class="form-field" name=${cell.name} maxlength=${maximum(cell.item) ?? nothing} placeholder=${hint(cell, "请输入")}
      .value=${live(cell.record.values[cell.item.key])} @input=${onInput(cell)} />${fault(cell)}
  </label>`;

const number = (cell: Cell) => {
  const { form, item, name, record, fixed } = cell;
  const isPhone = item.type === "phone";
  const decimals = item.type === "float" ? Number(item.precision) || 0 : 0;
  const typing = numberField({
    value: record.values[item.key],
    onInput: (text) => form.typed(record, item, text),
    decimals,
    digits: isPhone ? PHONE_DIGITS : maximum(item),
    isPlain: true,
    // A phone number may begin with 0.
    ...(isPhone && { read: (text) => text }),
  });
  return html`
    <label class=${rowClass(cell)} data-key=${name}>${label(cell)}
      <input class="form-field num ui-input-decimal" name=${name} inputmode=${decimals ? "decimal" : "numeric"}
        placeholder=${hint(cell, "请输入") || "—"} ?readonly=${fixed} ${typing} />${fault(cell)}
    </label>`;
};

const fixedText = (cell: Cell) => {
  const value = cell.record.values[cell.item.key];
  return html`
    <div class="form-row form-row-off" data-key=${cell.name}>${label(cell)}
      <output class="form-field ${value ? "" : "form-empty"}" name=${cell.name}>${value || (cell.item.type === "text" ? cell.item.busiTip : "")}</output>
      ${fault(cell)}
    </div>`;
};

const place = (cell: Cell) => html`
  <div class=${rowClass(cell)} data-key=${cell.name}>${label(cell)}
    <input class="form-field" name=${cell.name} maxlength=${maximum(cell.item) ?? nothing} placeholder=${hint(cell, "请输入") || "—"} ?readonly=${cell.fixed}
      .value=${live(cell.record.values[cell.item.key])} @input=${onInput(cell)} />
    ${cell.fixed ? nothing : html`<button type="button" class="form-button templepart" aria-label="在地图上选择" @click=${() => cell.form.pick(cell)}>${icon("icon-customer_detailed_ad")}</button>`}
    ${fault(cell)}
  </div>`;

/* ---------- Picker rows ---------- */

interface Choice {
  /** What has been chosen, "" for nothing yet. */
  text: string | undefined;
  /** The name of the field that shows it. */
  field: string;
  className?: string;
  onTap?: () => void;
}

const choice = (cell: Cell, { text, field, className = "", onTap }: Choice) => html`
  <div class="form-row ${onTap ? "form-row-choice" : "form-row-off"} ${className}" data-key=${cell.name}
    role=${onTap ? "button" : nothing} tabindex=${onTap ? 0 : nothing} @click=${onTap} @keydown=${onEnter}>
    ${label(cell)}
    <output class="form-field ${text ? "" : "form-empty"}" name=${field}>${text || hint(cell, "请选择")}</output>
    ${onTap ? html`<span class="row-arrow">${icon("forward")}</span>` : nothing}${fault(cell)}
  </div>`;

const onEnter = (event: KeyboardEvent) => {
  if (event.key === "Enter") (event.currentTarget as HTMLElement).click();
};

function date(cell: Cell) {
  const { form, record, item, name, fixed } = cell;
  const pick = async () => {
    const picked = await pickDate({ mode: item.type as DateMode, title: item.label });
    if (picked !== undefined) form.chosen(record, item, picked);
  };
  return choice(cell, {
    text: record.values[item.key],
    field: name,
    className: name,
    onTap: fixed ? undefined : pick,
  });
}

function reference(cell: Cell): Part {
  const { form, record, item } = cell;
  const objectKey = record.comp.objectKey;
  const field = nameKey(item);
  const kind = item.type === "docrefer" ? item.type : `${item.refkey ?? ""}${item.type}`;
  return [
    choice(cell, {
      text: choiceText(record.values[item.key], record.values[field]),
      field: `${objectKey}_${field}`,
      className: `templeRefer ${kind}`,
      onTap: record.isLocked(item.key) ? undefined : () => form.pick(cell),
    }),
    ...relations(item).map(
      ({ key, showLabel }) => html`
        <div class="form-row form-row-off" data-key="${objectKey}_${key}">
          <span class="form-label item-title">${showLabel}</span>
          <output class="form-field" name="${objectKey}_${key}">${record.relatedText(item, key)}</output>
        </div>`,
    ),
  ];
}

function yesOrNo(cell: Cell) {
  const { form, record, item, name } = cell;
  // Every row has a pair of its own.
  const group = record.number === undefined ? name : `${name}-${record.number}`;
  const button = (answer: "0" | "1", word: string, text: string) => html`
    <label class="radio-${word}">
      <input type="radio" class="tel-${word}" name=${group} .checked=${live(record.values[item.key] === answer)}
        ?disabled=${record.isLocked(item.key)}
        @click=${() => form.answered(record, item, answer)} /><span class="radio-label-${word}">${text}</span>
    </label>`;
  return html`<div class="form-row" data-key=${name}>${label(cell)}
    <span class="form-field testradio">${button("1", "yes", "是")}${button("0", "no", "否")}</span>
  </div>`;
}

/* ---------- Special fields ---------- */

const photos = (cell: Cell) => {
  const { record, item } = cell;
  return html`<div class="form-row form-row-wide" data-key=${cell.name}>
    ${label(cell)}${item.busiTip ? html`<small class="form-hint">${item.busiTip}</small>` : nothing}
    ${photoField({
      photos: record.photos[item.key]!,
      // Optional photos are reviewed against their hint, so the watermark includes it.
      title: isOn(item.required) ? item.label : `${item.label}\u00a0${item.busiTip ?? ""}`.trim(),
      maximum: maximum(item),
      needWatermark: !isOff(item.needWatermark),
      readOnly: record.isLocked(item.key),
    })}
    ${fault(cell)}
  </div>`;
};

function longText(cell: Cell) {
  const { form, record, item, name, fixed } = cell;
  const speak = async ({ currentTarget }: Event) => {
    const box = (currentTarget as HTMLElement).previousElementSibling as HTMLTextAreaElement;
    const words = await dictate({ continuous: true, askPermission: true });
    if (!words) return;
    const former = record.values[item.key] ?? "";
    form.chosen(record, item, (former + words).slice(0, Math.max(LONGEST_TEXT, former.length)));
    box.focus();
  };
  return html`<div class="form-row form-row-wide" data-key=${name}>${label(cell)}
    <span class="form-speech">
      <textarea class="${name}" name=${name} rows="3" maxlength=${LONGEST_TEXT} placeholder=${hint(cell, "最多输入两百字")} ?readonly=${fixed}
        aria-label=${item.label} .value=${live(record.values[item.key])} @input=${onInput(cell)}></textarea>
      ${fixed ? nothing : html`<button type="button" class="form-button knowledge-remark-icon" data-field=${name} aria-label="语音输入" @click=${speak}>${icon("icon-speechx-resourcesupport")}</button>`}
    </span>
    ${fault(cell)}
  </div>`;
}
