/**
 * One record of a form: a form block's values, or one table row. It holds each value as the displayed text, under the
 * field's key; the view only renders it.
 */

import {
  isGoods,
  isReference,
  itemsOf,
  nameKey,
  relations,
  showsDay,
  type TemplateComp,
  type TemplateItem,
} from "#blocks/form/schema";
import { getPath } from "#blocks/pickerForm/paths";
import { format, toDate } from "#core/dates";
import { isOff, isOn, isPresent } from "#core/nullable";
import { FloatCalc } from "#core/numbers";
import { asText, choiceText } from "#core/texts";
import { ImageUploader } from "#phone/photos/imageUploader";

export type Source = Record<string, unknown>;

/** The location fields of a map item; null until a place is picked. */
export const PLACE_FIELDS = [
  "longitude",
  "latitude",
  "name",
  "pname",
  "pcode",
  "cityname",
  "citycode",
  "adname",
  "adcode",
] as const;
export type Place = Record<(typeof PLACE_FIELDS)[number], string | null>;

/** A yes/no item's answer: "1" yes, "0" no, "2" none. */
const answerOf = (flag: unknown): string => (isOn(flag) ? "1" : isOff(flag) ? "0" : "2");

export class FormRecord {
  readonly id: string;
  /** "new", "upd" or "fdel": tells the server what to do with the record. */
  status: string;
  readonly values: Record<string, string> = {};
  readonly photos: Record<string, ImageUploader> = {};
  /** Code and name of the references that were picked in this form, by field. */
  readonly picked: Record<string, { code?: string; name?: string }> = {};
  /** What the chosen records say, by reference and field: two goods may both show their "specification". */
  private readonly related = new Map<string, string>();
  place?: Place;
  /** The validation error, until the user changes that field. */
  problem?: { key: string; text: string };
  /** Incremented by every change that needs a re-render. */
  version = 0;
  /** Fields that the user has typed into; a late reply must not overwrite them. */
  readonly typed = new Set<string>();
  private readonly locked = new Map<string, boolean>();
  /** By field, the yes/no button that the next tap deselects. */
  private readonly armed: Record<string, "0" | "1" | undefined> = {};

  constructor(
    readonly comp: TemplateComp,
    readonly source: Source,
    private readonly onChange: () => void,
    /** The row's number in its table; a form block has none. */
    readonly number?: number,
  ) {
    this.id = asText(source["id"]);
    this.status = rowStatus(number === undefined ? {} : source, this.id);
    for (const item of itemsOf(comp)) this.take(item);
  }

  get removed(): boolean {
    return this.status === "fdel";
  }

  /** The user has entered something: loaded and preset values don't count. */
  get isEntered(): boolean {
    const { comp, id, typed, picked, photos, place, source, values } = this;
    const keys = [...typed, ...Object.keys(picked)];
    const hasAnswer = ({ type, key }: TemplateItem) =>
      type === "boolean" && values[key] !== "2" && values[key] !== answerOf(source[key]);
    return (
      (id ? keys.length > 0 : keys.some((key) => values[key])) ||
      place !== undefined ||
      itemsOf(comp).some(hasAnswer) ||
      Object.values(photos).some(({ imageItems }) => imageItems.some(({ isKept }) => !isKept))
    );
  }

  /** Sets a field; unknown keys are ignored. */
  set(key: string, value: unknown): void {
    if (!(key in this.values)) return;
    this.values[key] = asText(value);
    if (key === "num" || (key === "price" && this.values["num"])) this.updateAmount();
    this.changed();
  }

  /** The "code" of a bill is its own number, not that of a chosen record. */
  isOwnCode(key: string): boolean {
    return key === "code" && this.number === undefined;
  }

  /** Sets what the line of a related field shows below its reference. */
  relate(item: TemplateItem, key: string, value: unknown): void {
    if (!isPresent(value)) return;
    this.related.set(`${item.key} ${key}`, asText(value));
    this.changed();
  }

  relatedText(item: TemplateItem, key: string): string | undefined {
    if (!this.values[item.key]) return undefined;
    return this.related.get(`${item.key} ${key}`) ?? this.values[key];
  }

  /** Makes a field read-only, or editable again, whatever the template says. */
  lock(key: string, isLocked = true): void {
    this.locked.set(key, isLocked);
    this.changed();
  }

  isLocked(key: string, byTemplate = false): boolean {
    return this.locked.get(key) ?? byTemplate;
  }

  /**
   * Handles a tap on "是" ("1") or "否" ("0"). Tapping the same button again deselects it, as does the first tap on a
   * stored "否".
   */
  choose(key: string, answer: "0" | "1"): void {
    const isTakenBack = this.armed[key] === answer;
    this.armed[key] = isTakenBack ? undefined : answer;
    this.values[key] = isTakenBack ? "2" : answer;
    this.changed();
  }

  /** In a row of a table, the amount is price times quantity, if the form has both. */
  updateAmount(): void {
    const { price, num, amount } = this.values;
    if (this.number === undefined || price === undefined || num === undefined || amount === undefined) return;
    this.typed.delete("amount");
    this.values["amount"] = String(FloatCalc.mult(price, num) || 0);
    if (this.values["amount"] !== amount) this.changed();
  }

  /** Clears the field's validation error after it has been edited. */
  clearProblem(key: string): void {
    if (this.problem?.key !== key) return;
    this.problem = undefined;
    this.changed();
  }

  changed(): void {
    this.version++;
    this.onChange();
  }

  private take(item: TemplateItem): void {
    const { type, key } = item;
    const value = this.source[key];
    if (type === "image") {
      const name = `${this.comp.objectKey}_${key}`;
      this.photos[key] = new ImageUploader(name, asText(value), () => {
        this.clearProblem(key);
        this.changed();
      });
    } else if (type === "boolean") {
      this.values[key] = answerOf(value);
      if (this.values[key] === "0") this.armed[key] = "0";
    } else {
      this.values[key] = showsDay(item) ? dayOf(value) : textOf(value);
    }
    for (const name of companions(item)) this.values[name] ??= asText(valueAt(this.source, name));
  }
}

/** Reads a field, following a dotted path into nested records. */
export function valueAt(record: Source, path: string): unknown {
  return path in record ? record[path] : getPath(record, path);
}

/** The extra keys that a reference field fills: its name, related fields and price. */
function companions(item: TemplateItem): string[] {
  if (!isReference(item)) return [];
  return [nameKey(item), ...relations(item).map(({ key }) => key), ...(isGoods(item) ? ["price"] : [])];
}

/** Prepared rows have no id and are new; stored rows without a mark are updated. */
function rowStatus({ persistStatus }: Source, id: string): string {
  const status = asText(persistStatus);
  if (status && status !== "nrm") return status;
  return id ? "upd" : "new";
}

/** A field of an unknown kind may hold records, such as files. The form only says that there are some. */
export const textOf = (value: unknown): string =>
  [value].flat().some((one) => one instanceof Object) ? choiceText(value, "") : asText(value);

/** A date field may hold words such as "未拜访", which are kept. */
export function dayOf(value: unknown): string {
  const written = asText(value);
  return written && (format(toDate(value as string | number), "yyyy-MM-dd") || written);
}
