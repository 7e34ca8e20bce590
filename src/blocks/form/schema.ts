/** Types of the server's form templates: parts, their blocks and their fields. */
import { isPresent, type Nullable, withoutNulls } from "#core/nullable";

export type TemplateItemType =
  | "text"
  | "integer"
  | "float"
  | "phone"
  | "map"
  | "label"
  | "date"
  | "datetime"
  | "time"
  | "combo"
  | "refer"
  | "docrefer"
  | "boolean"
  | "image"
  | "textarea"
  | (string & Record<never, never>);

/** Flags and sizes arrive as texts, from some templates as numbers, and flags as `true` and `false`, too. */
type Setting = string | number | boolean | null;

export interface TemplateItem {
  type: TemplateItemType;
  label: string;
  /** The field of the record. */
  key: string;
  required?: Setting;
  /** Most characters of a text, digits before the point of a number, photos of a photo field. */
  maxLength?: Setting;
  /** A hint for the user: the placeholder, or a note beside a photo field's label. */
  busiTip?: string | null;
  /** "0": photos of the field carry no watermark. */
  needWatermark?: Setting;
  /** Decimal places of a "float". */
  precision?: Setting;
  /** "0": read-only. */
  editable?: Setting;

  /** Kind of record that a "refer" field chooses. */
  refkey?: string | null;
  /** Code and name of the archive that a "docrefer" field chooses from. */
  refcode?: string | null;
  refname?: string | null;
  /** "1": the picker allows several choices. */
  multi?: Setting;
  /** Fields of the chosen record that are shown in lines of their own. */
  refrel?: { key: string; showLabel: string }[] | null;
  /** The field of the chosen record that is shown instead of its name. */
  refshowcontent?: string | null;
}

/** "form" holds one record, "table" rows to edit, "list" rows to read. */
export interface TemplateComp {
  type: "form" | "table" | "list" | (string & Record<never, never>);
  objectKey: string;
  items?: TemplateItem[] | null;
}

export interface TemplatePart {
  visible?: unknown;
  comps?: TemplateComp[] | null;
}

export interface TemplateTab extends TemplatePart {
  tabName?: string;
}

export interface TemplateSchema {
  head?: TemplatePart | null;
  tabs?: TemplateTab[] | null;
}

/** The usable part of a schema from the server. Blocks and fields without a key are dropped. */
export const readSchema = ({ head, tabs }: Nullable<TemplateSchema>): TemplateSchema => ({
  ...(head && { head: readPart(head) }),
  ...(tabs && {
    tabs: tabs.filter(isPresent).map((tab) => ({ ...readPart(tab), tabName: tab.tabName ?? "" })),
  }),
});

const readPart = (part: Nullable<TemplatePart>): TemplatePart => ({
  ...part,
  comps: withoutNulls(part.comps)?.flatMap(({ type, objectKey, items }) =>
    type && objectKey ? [{ type, objectKey, items: items?.flatMap(readItem) }] : [],
  ),
});

function readItem({ key, type, label, refrel, ...settings }: Nullable<TemplateItem>): TemplateItem[] {
  if (!key) return [];
  const related = refrel?.flatMap(({ key, showLabel }) => (key ? [{ key, showLabel: showLabel ?? "" }] : []));
  return [{ ...settings, key, type: type ?? "", label: label ?? "", ...(related && { refrel: related }) }];
}

export const itemsOf = (comp: TemplateComp): TemplateItem[] => comp.items ?? [];

/** Undefined if the item has no maximum. */
export const maximum = ({ maxLength }: TemplateItem): number | undefined => Number(maxLength) || undefined;

export const isReference = ({ type }: TemplateItem): boolean => ["refer", "docrefer", "combo"].includes(type);
export const isNumber = ({ type }: TemplateItem): boolean => ["integer", "float", "phone"].includes(type);
/** Shown without the time of day, which the record may hold all the same. */
export const showsDay = ({ type }: TemplateItem): boolean => type === "date" || type === "datetime";
export const isDate = ({ type }: TemplateItem): boolean => ["date", "datetime", "time"].includes(type);

/** The key under which a record holds a reference field's display name. */
export const nameKey = ({ type, key, refshowcontent }: TemplateItem): string =>
  type === "refer" && refshowcontent ? `${key}_${refshowcontent}` : `${key}_Name`;

/** Related fields of the chosen record, each shown on its own line. */
export const relations = ({ type, refrel }: TemplateItem) => (type === "refer" ? (refrel ?? []) : []);

const GOODS = ["terminalGoods", "template_goods", "deal_goods", "allow_goods"];
/** Rows with goods always hold a price, even if it isn't shown. */
export const isGoods = ({ type, refkey }: TemplateItem): boolean =>
  type !== "docrefer" && GOODS.includes(refkey ?? "");
