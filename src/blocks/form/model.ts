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
  /** A head that the template hides is neither rendered nor saved. */
  hidden?: boolean;
}

/** What belongs to one comp of the template: one record of a "form", any number of a "table" or "list". */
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
  private readonly isEdited: boolean;
  /** The comp types that are rendered. */
  private readonly types: string[];

  constructor(
    schema: TemplateSchema,
    source: Source,
    private readonly onChange: () => void,
    settings: Partial<Pick<TemplateOptions, "showTabsContent" | "templateType">> = {},
  ) {
    const { showTabsContent, templateType = "mob-edit" } = settings;
    this.isEdited = templateType === "mob-edit";
    const isList = templateType === "mob-list" || templateType === "mob-search";
    this.types = isList ? ["list"] : ["form", "table", "list"];
    const tabs: TemplateTab[] = showTabsContent === false ? [] : (schema.tabs ?? []);
    this.parts = [
      { ...this.part(schema.head ?? {}, source), hidden: !schema.head?.visible },
      ...tabs.map((tab) => this.part(tab, source)),
    ];
  }

  /** All blocks in rendering order. */
  get blocks(): FormBlock[] {
    return this.parts.filter(({ hidden }) => !hidden).flatMap(({ blocks }) => blocks);
  }

  get fields(): FormField[] {
    return this.blocks.flatMap(({ comp, records }) =>
      records.flatMap((record) => itemsOf(comp).map((item) => ({ record, item }))),
    );
  }

  block(objectKey: string): FormBlock | undefined {
    return this.blocks.find(({ comp }) => comp.objectKey === objectKey);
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
    const number = Math.max(0, ...table.records.map((row) => row.number ?? 0)) + 1;
    const row = new FormRecord(table.comp, source, this.onChange, number);
    table.records.push(row);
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

  private part({ comps, tabName = "" }: TemplatePart & TemplateTab, source: Source): FormPart {
    const known = (comps ?? []).filter(({ type }) => this.types.includes(type));
    return { title: tabName, blocks: known.map((comp) => this.make(comp, source)) };
  }

  private make(comp: TemplateComp, source: Source): FormBlock {
    if (comp.type === "form") return { comp, records: [new FormRecord(comp, source, this.onChange)] };
    const block: FormBlock = { comp, records: [] };
    for (const row of rowsOf(source[`${comp.objectKey}List`] as Source[])) this.addRow(block, row);
    // An editable table starts with one empty row.
    if (comp.type === "table" && this.isEdited && block.records.every(({ removed }) => removed))
      this.addRow(block);
    return block;
  }
}
