/** What all rows of a `PickerForm` have in common. */
import { getPath, type Path, setPath } from "#blocks/pickerForm/paths";
import type { Maybe } from "#core/nullable";
import { isBlank } from "#core/texts";
import type { Part } from "#screen/views";

/** A message, or nothing when all is well. Write it as `end < start && "结束日期不能早于开始日期!"`. */
export type Problem = Maybe<string | false>;

/** Where a row's value lives: a path into the record or, for any other shape, a getter and a setter. */
export type Source<R, V = never> = Path<R, V> | Binding<V>;

export interface Binding<V> {
  get(): unknown;
  set(value: V): void;
}

export interface RowSettings<R> {
  /** Marks the row, and refuses a blank value with "<label>不能为空!" or with the given message. */
  required?: boolean | string;
  /** The row's own check; it comes after `required`. */
  error?: Problem;
  readOnly?: boolean;
  placeholder?: string;
  /** A small line below the row. */
  hint?: Part;
  /** Fields that depend on this one: they are set to null when its value changes. */
  clears?: Path<R>[];
  /** Runs after the value has changed. It may change the record or start a `form.lookup`. */
  onChange?: () => void;
}

/** A row, ready to be checked and rendered. */
export interface Row {
  /** The row's path, or its label where it has none. */
  key: string;
  problem: Problem;
  view(id: string): Part;
}

export interface FormState<R> {
  readonly record: R;
  /** The id of the row at which the last check stopped. It shows what is wrong until that is mended. */
  readonly markedRow?: string;
  render(): void;
  repeatFailedLookups(): void;
}

/** One row's access to its value. */
export class Field<R extends object> {
  constructor(
    readonly form: FormState<R>,
    private readonly source: string | Binding<never>,
    readonly label: string,
    readonly settings: RowSettings<R>,
  ) {}

  get key(): string {
    return typeof this.source === "string" ? this.source : this.label;
  }

  get value(): unknown {
    return typeof this.source === "string" ? getPath(this.form.record, this.source) : this.source.get();
  }

  get text(): string {
    return String(this.value ?? "");
  }

  /** `fillOthers` runs after the dependent fields were cleared, so it can preset them. */
  set(value: unknown, fillOthers?: () => void): void {
    const { form, source, settings } = this;
    const hasChanged = JSON.stringify(value) !== JSON.stringify(this.value);
    if (typeof source === "string") setPath(form.record, source, value);
    else source.set(value as never);
    if (hasChanged) clearPaths(form.record, settings.clears ?? []);
    fillOthers?.();
    if (hasChanged) settings.onChange?.();
    else form.repeatFailedLookups();
    form.render();
  }

  get problem(): Problem {
    const { required, error } = this.settings;
    const missing = required === true ? `${this.label}不能为空!` : required;
    return (isBlank(this.value) && missing) || error;
  }

  row(view: Row["view"]): Row {
    return { key: this.key, problem: this.problem, view };
  }
}

export function clearPaths(record: object, paths: readonly string[]): void {
  for (const path of paths) if (getPath(record, path) !== undefined) setPath(record, path, null);
}
