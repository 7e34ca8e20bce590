/** The answer of an option picker. */
import { given, type OptionEntry } from "#blocks/optionPicker/kind";
import { asText } from "#core/texts";
import { fieldsOf } from "#core/utils";

/** One option with all its fields, or several: then the texts are joined by "," and `data` holds the options. */
export interface ReferPickerResult {
  /** The kind of option. */
  type: string;
  /** As the opener gave it. */
  selectedTag?: string;
  id?: string;
  code?: string;
  text?: string;
  /** The same as `text`. */
  name?: string;
  multi?: true;
  data?: OptionEntry[];
  [field: string]: unknown;
}

const TEXTS = ["specification", "model", "basicUnitName", "channelTypeId", "code", "id"];

/** The fields that openers expect as text. One without a value is left out, but a missing name is stored as "". */
export function texts(option: OptionEntry): Record<string, string> {
  const fields = TEXTS.map((field) => [field, option[field]]);
  const found = [...fields, ["extOne", option["ext01"]]].filter(([, value]) => isSet(value));
  return {
    text: asText(option.text),
    ...Object.fromEntries(found.map(([field, value]) => [field, String(value)])),
  };
}

/** Which fields a multiple answer holds: those of each option, and those joined by ",". */
export interface Extent {
  each: readonly string[];
  joined: readonly string[];
}

export const FULL: Extent = {
  each: ["code", "text", "name", "id", "price", "unitId", "unitCode", "unitName", "specification"],
  joined: ["id", "code", "name", "text"],
};
export const BRIEF: Extent = { each: ["code", "text", "id"], joined: ["id", "text"] };

export function several(
  options: readonly OptionEntry[],
  { each, joined }: Extent,
): Partial<ReferPickerResult> {
  const named: OptionEntry[] = options.map((option) => ({ ...option, name: option.text }));
  const part = (option: OptionEntry) => given(fieldsOf(option, each));
  return {
    multi: true,
    data: named.map(part),
    ...Object.fromEntries(joined.map((field) => [field, named.map((option) => option[field]).join(",")])),
  };
}

export const isSet = (value: unknown): boolean => value !== undefined && value !== null && value !== "";
