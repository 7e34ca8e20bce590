/** What form templates are put together from, as the template designer writes them. */
export interface Item {
  type: string;
  key: string;
  label: string;
  [setting: string]: unknown;
}

type Settings = Record<string, unknown>;

const usual = {
  required: "0",
  maxLength: "",
  busiTip: "",
  editable: "1",
  precision: "0",
  multi: "0",
  visible: "1",
};

const item =
  (type: string) =>
  (key: string, label: string, settings: Settings = {}): Item => ({
    ...usual,
    type,
    key,
    label,
    ...settings,
  });

export const text = item("text");
export const integer = item("integer");
export const float = item("float");
export const phone = item("phone");
export const label = item("label");
export const date = item("date");
export const yesNo = item("boolean");
export const photos = item("image");
export const longText = item("textarea");

/** A field that chooses a record of the given kind. */
export const refer = (refkey: string, key: string, label: string, settings: Settings = {}): Item =>
  item("refer")(key, label, { refkey, ...settings });
/** A field that chooses from an archive of the company. */
export const archive = (
  refcode: string,
  refname: string,
  key: string,
  label: string,
  settings: Settings = {},
): Item => item("docrefer")(key, label, { refcode, refname, ...settings });

export const must = { required: "1" };
export const fixed = { editable: "0" };

const comp = (type: string, objectKey: string, items: Item[]) => ({
  type,
  objectKey,
  items: items.map((one, order) => ({ ...one, order })),
});

export interface Template {
  busiObject: string;
  templateName: string;
  /** The business unit that it was made for; without one it serves all others. */
  organizationId?: string;
  templateId: string;
  publishTime: string;
  schema: object;
}

interface Wanted extends Partial<Template> {
  busiObject: string;
  templateName: string;
  head: Item[];
  /** By the tab's name: the object key and the fields of its table. */
  tables?: Record<string, [objectKey: string, items: Item[]]>;
}

export function template({ busiObject, head, tables = {}, ...rest }: Wanted): Template {
  const tabs = Object.entries(tables).map(([tabName, [objectKey, items]], order) => ({
    tabName,
    visible: "1",
    order,
    comps: [comp("table", objectKey, items)],
  }));
  return {
    busiObject,
    templateId: `template-${busiObject}`,
    publishTime: "2026-01-05 10:00:00",
    ...rest,
    schema: { head: { visible: true, comps: [comp("form", busiObject, head)] }, tabs },
  };
}
