/** The kinds of row that a `PickerForm` offers, and their settings. Every row takes `RowSettings` too. */
import {
  type Binding,
  Field,
  type FormState,
  type Row,
  type RowSettings,
  type Source,
} from "#blocks/pickerForm/field";
import { getPath, type Path, setPath } from "#blocks/pickerForm/paths";
import { type PhotoSettings, photosView } from "#blocks/pickerForm/photos";
import {
  type ChoiceSettings,
  choiceView,
  frame,
  inputView,
  type NumberSettings,
  numberView,
  pillsView,
  switchView,
  type TextareaSettings,
  type TextSettings,
  textareaView,
} from "#blocks/pickerForm/rowViews";
import type { Maybe } from "#core/nullable";
import { choiceText } from "#core/texts";
import { isNoNumber } from "#screen/numberField";
import { type DateOptions, type Option, pickDate, pickDay, pickOne } from "#screen/pickers";
import type { Part } from "#screen/views";

interface DateSettings extends ChoiceSettings {
  /** Picks with wheels instead of the month calendar: `{}`, or `{ mode: "datetime" }`. */
  wheels?: DateOptions;
}

interface PickerSettings<R, Answer> extends ChoiceSettings {
  /** Opens the picker. Without an answer the row stays as it is. */
  pick: () => Promise<Maybe<Answer>>;
  /** The value to store; the answer's `id` by default. */
  value?: (answer: Answer) => unknown;
  /** The field that stores the answer's `text` (or `name`); the row shows it. */
  name?: Path<R, string>;
  /** What the row shows instead, where no single field holds that. */
  text?: Part;
  /** Copies more of the answer into the record. */
  onPick?: (answer: Answer) => void;
  /** Shown under the row, such as the list of what was picked. */
  below?: Part;
}

type Settings<R, More = unknown> = RowSettings<R> & More;

export class Rows<R extends object> {
  constructor(private readonly form: FormState<R>) {}

  text(source: Source<R, string>, label: string, settings: Settings<R, TextSettings> = {}): Row {
    const field = this.field(source, label, settings);
    return field.row((id) => inputView(field, id, settings));
  }

  /** Stores a text, and refuses to save one that is no number. */
  number(source: Source<R, string>, label: string, settings: Settings<R, NumberSettings> = {}): Row {
    const { value } = this.field(source, label, settings);
    const error = settings.error || (isNoNumber(value) && `${label}不是数值`);
    const field = this.field(source, label, { ...settings, error });
    return field.row((id) => numberView(field, id, settings));
  }

  /** Several lines, with a dictation button. */
  textarea(source: Source<R, string>, label: string, settings: Settings<R, TextareaSettings> = {}): Row {
    const field = this.field(source, label, settings);
    return field.row((id) => textareaView(field, id, settings));
  }

  /** Stores "yyyy-MM-dd", or what the wheels' mode gives. */
  date(source: Source<R, string>, label: string, settings: Settings<R, DateSettings> = {}): Row {
    const field = this.field(source, label, settings);
    const choose = async () => {
      const start = { title: label, value: field.text || undefined };
      const day = await (settings.wheels ? pickDate({ ...start, ...settings.wheels }) : pickDay(start));
      if (day) field.set(day);
    };
    return field.row((id) => choiceView(field, id, field.text, choose, settings));
  }

  /** A value that is chosen on another page or in a sheet. */
  picker<Answer>(source: Source<R>, label: string, settings: Settings<R, PickerSettings<R, Answer>>): Row {
    const field = this.field(source, label, settings);
    const { record } = this.form;
    const { pick, value, name, text, onPick, below } = settings;
    const choose = async () => {
      const answer = await pick();
      if (answer === undefined || answer === null) return;
      const option: { id?: unknown; text?: unknown; name?: unknown } = answer;
      field.set(value ? value(answer) : option.id, () => {
        if (name) setPath(record, name, option.text ?? option.name);
        onPick?.(answer);
      });
    };
    const shown =
      "text" in settings ? text : name ? choiceText(field.value, getPath(record, name)) : field.text;
    return field.row((id) => [choiceView(field, id, shown, choose, settings), below]);
  }

  /** One of a fixed list: up to three stand in the row, more open a sheet. 1 and "1" are the same option. */
  options<V>(
    source: Path<R> | Binding<V>,
    label: string,
    options: readonly Option<V>[],
    settings: Settings<R> = {},
  ): Row {
    const field = this.field(source, label, settings);
    const chosen = options.find(({ value }) => String(value) === field.text);
    const choose = async () => {
      const value = await pickOne(options, { title: label, value: chosen?.value });
      if (value !== undefined) field.set(value);
    };
    return field.row((id) =>
      options.length > 3
        ? choiceView(field, id, chosen?.text, choose, {})
        : pillsView(field, id, "radio", options, [chosen?.value], (value) => field.set(value)),
    );
  }

  /** Any number of a list; stores the list of chosen values. Stored values that aren't offered are kept. */
  chips<V>(
    source: Path<R> | Binding<V[]>,
    label: string,
    options: readonly Option<V>[],
    settings: Settings<R> = {},
  ): Row {
    const field = this.field(source, label, settings);
    const chosen = (field.value ?? []) as V[];
    const toggle = (value: V) =>
      field.set(chosen.includes(value) ? chosen.filter((one) => one !== value) : [...chosen, value]);
    return field.row((id) => pillsView(field, id, "checkbox", options, chosen, toggle));
  }

  /** Stores 1 and 0 unless `values` names others, on first. */
  switch(
    source: Path<R> | Binding<unknown>,
    label: string,
    settings: Settings<R, { values?: [on: unknown, off: unknown] }> = {},
  ): Row {
    const field = this.field(source, label, settings);
    const [on, off] = settings.values ?? [1, 0];
    const isOn = [String(on), "true"].includes(field.text);
    return field.row((id) => switchView(field, id, isOn, () => field.set(isOn ? off : on)));
  }

  /** Photos from the camera or the album, uploaded at once; stores a list of paths, or of `item`s. */
  photos<Item = string>(
    source: Path<R> | Binding<Item[]>,
    label: string,
    settings: Settings<R, PhotoSettings<Item>> = {},
  ): Row {
    const field = this.field(source, label, settings);
    return field.row((id) => photosView(field, id, settings));
  }

  /** Shows a value that the user can't change, stored or computed. */
  readOnly(
    label: string,
    value: Part,
    settings: Pick<RowSettings<R>, "required" | "error" | "hint"> = {},
  ): Row {
    const field = this.field({ get: () => value, set() {} }, label, { ...settings, readOnly: true });
    return field.row((id) => frame(field, id, { field: value }));
  }

  /** Any other markup, under a label unless that is "". Its checks go into `error`; `required` is only the mark. */
  custom(label: string, view: Part, settings: Pick<RowSettings<R>, "required" | "error" | "hint"> = {}): Row {
    const field = this.field({ get: () => true, set() {} }, label, settings);
    return field.row((id) => (label ? frame(field, id, { field: view, wide: true, group: true }) : view));
  }

  private field(source: string | Binding<never>, label: string, settings: RowSettings<R>): Field<R> {
    return new Field(this.form, source, label, settings);
  }
}
