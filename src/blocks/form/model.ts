/**
 * The form's data model: the template's parts with their records and rows. Reading, validation and picker results work
 * on it; the view renders it.
 */

import { FormRecord, type Source } from "#blocks/form/record";
import {
  itemsOf,
  type TemplateComp,
  type TemplateItem,
  type TemplatePart,
  type TemplateSchema,
  type TemplateTab,
} from "#blocks/form/schema";
import type { TemplateOptions } from "#blocks/form/templates";
import { rowsOf } from "#blocks/list/source";
import { toast } from "#screen/dialogs";

/** The head, or one tab. */
export interface FormPart {
  /** The tab's name; the head has none. */
  title: string;
  blocks: FormBlock[];
  /** The template hides the head. */
  hidden?: boolean;
}

/** What a comp of the template shows: one record of a "form", any number of a "table" or "list". */
export interface FormBlock {
  comp: TemplateComp;
  records: FormRecord[];
}

/** A field of the form in one of its records. */
export interface FormField {
  record: FormRecord;
  item: TemplateItem;
}

export class FormModel {
  readonly parts: FormPart[];
  /** Comps with one object key are sections of the same records. Here each object has the fields of all its sections. */
  private readonly objects: FormBlock[] = [];

  constructor(
    schema: TemplateSchema,
    source: Source,
    private readonly onChange: () => void,
    { showTabsContent, templateType = "mob-edit" }: Partial<TemplateOptions> = {},
  ) {
    const isList = templateType === "mob-list" || templateType === "mob-search";
    const types = isList ? ["list"] : ["form", "table", "list"];
    const { head, tabs } = schema;
    const parts: TemplateTab[] = [
      head?.visible ? head : withoutFields(head),
      ...(showTabsContent === false ? [] : (tabs ?? [])),
    ];
    const sections = parts.map(({ comps }) => (comps ?? []).filter(({ type }) => types.includes(type)));
    for (const comp of sections.flat()) this.addSection(comp);
    for (const object of this.objects) this.fill(object, source, templateType === "mob-edit");
    this.parts = parts.map(({ tabName = "" }, index) => ({
      title: tabName,
      blocks: sections[index]!.map((comp) => ({ comp, records: this.object(comp)!.records })),
      hidden: index === 0 && !head?.visible,
    }));
  }

  /** All blocks in rendering order. */
  get blocks(): FormBlock[] {
    return this.parts.flatMap(({ blocks }) => blocks);
  }

  get fields(): FormField[] {
    return this.blocks.flatMap(({ comp, records }) =>
      records.flatMap((record) => itemsOf(comp).map((item) => ({ record, item }))),
    );
  }

  block(objectKey: string): FormBlock | undefined {
    return this.objects.find(({ comp }) => comp.objectKey === objectKey);
  }

  /** The value of a field by its full name, "<objectKey>_<key>"; of a table, that of the first row. */
  value(name: string): string | undefined {
    for (const { comp, records } of this.blocks) {
      const key = name.startsWith(`${comp.objectKey}_`) && name.slice(comp.objectKey.length + 1);
      if (key && records[0] && key in records[0].values) return records[0].values[key];
    }
    return undefined;
  }

  addRow(table: FormBlock, source: Source = {}): FormRecord {
    const { comp, records } = this.object(table.comp)!;
    const number = Math.max(0, ...records.map((row) => row.number ?? 0)) + 1;
    const row = new FormRecord(comp, source, this.onChange, number);
    records.push(row);
    this.onChange();
    return row;
  }

  /** A stored row is kept and marked for deletion; a newly added one is dropped. */
  removeRow(table: FormBlock, row: FormRecord): void {
    if (table.records.filter(({ removed }) => !removed).length <= 1) {
      toast("至少要保留一组必填表单！", "tips");
      return;
    }
    if (row.id) row.status = "fdel";
    else table.records.splice(table.records.indexOf(row), 1);
    this.onChange();
  }

  private object({ type, objectKey }: TemplateComp): FormBlock | undefined {
    return this.objects.find(({ comp }) => comp.type === type && comp.objectKey === objectKey);
  }

  /** A field that stands in several sections is one field. */
  private addSection(comp: TemplateComp): void {
    const known = this.object(comp);
    if (!known) return void this.objects.push({ comp, records: [] });
    const items = itemsOf(known.comp);
    const added = itemsOf(comp).filter(({ key }) => items.every((item) => item.key !== key));
    known.comp = { ...known.comp, items: [...items, ...added] };
  }

  private fill(object: FormBlock, source: Source, isEdited: boolean): void {
    const { comp, records } = object;
    if (comp.type === "form") return void records.push(new FormRecord(comp, source, this.onChange));
    for (const row of rowsOf(source[`${comp.objectKey}List`] as Source[])) this.addRow(object, row);
    // An editable table starts with one empty row.
    if (comp.type === "table" && isEdited && records.every(({ removed }) => removed)) this.addRow(object);
  }
}

/** A hidden head only tells whether its record is stored. */
const withoutFields = (head?: TemplatePart | null): TemplatePart => ({
  comps: head?.comps?.filter(({ type }) => type === "form").map((comp) => ({ ...comp, items: [] })),
});
