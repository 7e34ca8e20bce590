/** The markup of a `PickerForm`'s rows, with the same styles as the forms that the server lays out. */
import { html, nothing } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { caretToEnd } from "#blocks/caret";
import type { Field, Problem } from "#blocks/pickerForm/field";
import { dictate } from "#phone/dictation";
import { moveEnd } from "#phone/keyboard";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import { type NumberField, numberField } from "#screen/numberField";
import type { Option } from "#screen/pickers";
import { type FormRowOptions, formRow, type Part, switchField } from "#screen/views";

export interface TextSettings {
  maxLength?: number;
  keyboard?: "tel" | "email" | "numeric" | "decimal";
  /** For a text that may need a second line, such as an address. */
  grows?: boolean;
  /** The user has changed the text and left the field. */
  onCommit?: () => void;
  /** An icon button beside the input, such as a map or a search. */
  button?: { icon: string; label: string; onClick: () => void };
}

export interface NumberSettings
  extends Pick<NumberField, "decimals" | "digits" | "cut" | "read" | "onCommit"> {
  unit?: string;
  /** Often negative, so the keyboard must have a minus sign, which some number pads lack. */
  hasMinus?: boolean;
}

export interface TextareaSettings {
  maxLength?: number;
  /** On by default. */
  dictation?: boolean;
  /** False: dictation starts without asking for the microphone first. */
  asksPermission?: boolean;
}

export interface ChoiceSettings {
  /** Shown instead of the picker while something else comes first: `!bill.channelId && "请先选择渠道"`. */
  blocked?: Problem;
}

export function frame<R extends object>(
  field: Field<R>,
  id: string,
  row: Omit<FormRowOptions, "label">,
): Part {
  const { required, hint, readOnly } = field.settings;
  const error = id === field.form.markedRow && field.problem;
  return formRow({
    id,
    label: field.label,
    required: Boolean(required),
    hint,
    error,
    disabled: readOnly,
    ...row,
  });
}

const placeholder = <R extends object>({ settings }: Field<R>, usual: string): string =>
  settings.readOnly ? "" : (settings.placeholder ?? usual);

const onInput =
  <R extends object>(field: Field<R>) =>
  ({ target }: Event) =>
    field.set((target as HTMLInputElement).value);

const iconButton = ({ icon: glyph, label, onClick }: NonNullable<TextSettings["button"]>) =>
  html`<button type="button" class="form-button" aria-label=${label} @click=${onClick}>${icon(glyph)}</button>`;

export function inputView<R extends object>(
  field: Field<R>,
  id: string,
  { maxLength, keyboard, grows, button, onCommit }: TextSettings,
): Part {
  const { readOnly } = field.settings;
  const [text, hint, limit] = [live(field.text), placeholder(field, "请输入"), maxLength ?? nothing];
  // Enter, or a pasted text, could break the line in a box.
  const onType = ({ target }: Event) => field.set((target as HTMLInputElement).value.replace(/\n/g, ""));
  const input = grows
    ? html`<textarea rows=${Math.ceil(field.text.length / 10) || 1} name=${field.key} aria-label=${field.label}
        maxlength=${limit} ?readonly=${readOnly} placeholder=${hint}
        .value=${text} @input=${onType} @change=${() => onCommit?.()} @click=${caretToEnd}></textarea>`
    : html`<input name=${field.key} aria-label=${field.label} maxlength=${limit} inputmode=${keyboard ?? nothing} ?readonly=${readOnly}
        placeholder=${hint} .value=${text} @input=${onType} @change=${() => onCommit?.()} @click=${caretToEnd} />`;
  return frame(field, id, {
    field: html`<span class="form-inline">
      ${input}
      ${button && !readOnly ? iconButton(button) : nothing}
    </span>`,
  });
}

export function numberView<R extends object>(
  field: Field<R>,
  id: string,
  { unit, hasMinus, ...settings }: NumberSettings,
): Part {
  const onInput = (text: string) => field.set(text);
  const keyboard = settings.decimals === 0 ? "numeric" : "decimal";
  return frame(field, id, {
    field: html`<span class="form-inline">
      <input class="num" name=${field.key} aria-label=${field.label} inputmode=${hasMinus ? "text" : keyboard}
        ?readonly=${field.settings.readOnly} placeholder=${placeholder(field, "请输入")}
        ${numberField({ ...settings, value: field.value, onInput })} />
      ${unit ? html`<span class="form-unit">${unit}</span>` : nothing}
    </span>`,
  });
}

export function textareaView<R extends object>(
  field: Field<R>,
  id: string,
  { maxLength, dictation = true, asksPermission = true }: TextareaSettings,
): Part {
  const { readOnly } = field.settings;
  const speak = async () => {
    const words = await dictate({ continuous: true, askPermission: asksPermission });
    if (!words) return;
    field.set((field.text + words).slice(0, maxLength));
    const box = document.getElementById(id)?.querySelector("textarea");
    if (box) moveEnd(box);
  };
  return frame(field, id, {
    wide: true,
    field: html`<span class="form-speech">
      <textarea name=${field.key} aria-label=${field.label} rows="3" maxlength=${maxLength ?? nothing} ?readonly=${readOnly}
        placeholder=${placeholder(field, "请输入")} .value=${live(field.text)} @input=${onInput(field)}></textarea>
      ${dictation && !readOnly ? iconButton({ icon: "icon-speechx-resourcesupport", label: "语音输入", onClick: speak }) : nothing}
    </span>`,
  });
}

export const choiceView = <R extends object>(
  field: Field<R>,
  id: string,
  text: Part,
  choose: () => void,
  { blocked }: ChoiceSettings,
): Part =>
  frame(field, id, {
    field: text,
    placeholder: placeholder(field, "请选择"),
    onClick: () => (blocked ? toast(blocked, "tips") : choose()),
  });

export const switchView = <R extends object>(
  field: Field<R>,
  id: string,
  isOn: boolean,
  turn: () => void,
): Part => {
  const isFixed = field.settings.readOnly;
  return frame(field, id, {
    field: switchField({ label: field.label, isOn, isFixed, turn: () => isFixed || turn() }),
  });
};

/** Radio buttons stand beside the label, check boxes below it. */
export function pillsView<R extends object, V>(
  field: Field<R>,
  id: string,
  type: "radio" | "checkbox",
  options: readonly Option<V>[],
  chosen: readonly unknown[],
  choose: (value: V) => void,
): Part {
  const pill = ({ value, text }: Option<V>) => html`
    <label><input type=${type} name=${id} .checked=${live(chosen.includes(value))} ?disabled=${field.settings.readOnly}
      @change=${() => choose(value)} /><span>${text}</span></label>`;
  return frame(field, id, {
    group: true,
    wide: type === "checkbox",
    field: options.length
      ? html`<span class="testradio form-pills">${options.map(pill)}</span>`
      : html`<span class="form-empty">暂无可选项</span>`,
  });
}
