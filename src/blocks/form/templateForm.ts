/**
 * A form that the server lays out, embedded in a page:
 *
 *     private readonly form = new TemplateForm(this, {
 *       busiObject: "visitMaterial", templateType: "mob-edit",
 *       organizationId: currentOrganization().organizationId, ...terminalTemplate(),
 *       tables: { visitMaterialDetail: { list: "details", keys: "goodsId" } },
 *     });
 *     private readonly card = loadedRecord(this, {
 *       load: () => getCard(this.query.cardId),
 *       onLoad: (card) => void this.form.show(card),
 *     });
 *     private readonly saving = new Saving<Card>({ read: getCard });
 *
 *     // … in the view:
 *     content(this.card.view(() => this.form.view()))
 *     // … and to save:
 *     this.write(async () => {
 *       const values = this.form.read();
 *       if (!values) return;
 *       await this.saving.send(this.form.merge(values), updateCard);
 *       this.form.saved();
 *       await goBack();
 *     })
 *
 * With the type "mob-detail" the same lines show the record to read. Every value lives in the form's model; pages
 * reach it through `record`, `rows` and `onChange`, never through the markup.
 */

import type { TemplateResult } from "lit-html";
import type { Choice } from "#blocks/form/answers";
import { fillIn, type PickTarget } from "#blocks/form/answers";
import { firstProblem, namelessRow, type Problem } from "#blocks/form/check";
import { type FormTables, mergeForm } from "#blocks/form/merge";
import { type FormBlock, FormModel } from "#blocks/form/model";
import { fetchNames } from "#blocks/form/names";
import { Packs } from "#blocks/form/packs";
import type { FormRecord, Source } from "#blocks/form/record";
import { pickerOf } from "#blocks/form/references";
import { isGoods, isNumber, itemsOf, type TemplateItem } from "#blocks/form/schema";
import { findTemplate, type Template, type TemplateOptions } from "#blocks/form/templates";
import { readForm, type TemplateFormValue } from "#blocks/form/values";
import { formView } from "#blocks/form/view";
import { Retry } from "#blocks/list/retry";
import { pick } from "#blocks/optionPicker/pick";
import { reportFailure } from "#core/service";
import { isUploadingPhoto } from "#phone/photos/uploadImage";
import { toast } from "#screen/dialogs";
import { unchecked } from "#screen/links";
import type { BackRule, Host } from "#screen/page";

export interface FormSettings extends TemplateOptions {
  tables?: FormTables;
  /** The user has changed a field, by hand or through a picker. */
  onChange?: (change: FieldChange) => void;
  /** The names of the record's references have arrived. */
  onNames?: () => void;
  /** The fields are there, after a retry too: the place for presets and locks. */
  onShow?: () => void;
}

export interface FieldChange {
  /** "<objectKey>_<key>" */
  name: string;
  key: string;
  record: FormRecord;
}

/** The host page; its query is passed on to the pickers. */
export interface FormHost extends Host {
  readonly query?: object;
  /** Makes the page confirm leaving while the form is editable and unsaved. */
  addBackDefaults?: (rule: () => BackRule) => void;
}

export class TemplateForm {
  state: "waiting" | "ready" | "missing" | "failed" = "waiting";
  template?: Template;
  model?: FormModel;
  /** The active tab; 0 is the head. */
  tab = 0;
  /** Tabs are rendered lazily, when first opened. */
  readonly seenTabs = new Set([0]);
  readonly retry: Retry;
  private shown: Source = {};
  private packs?: Packs;
  private problem?: Problem;

  private isEditing = false;

  constructor(
    readonly host: FormHost,
    readonly settings: FormSettings,
  ) {
    host.addBackDefaults?.(() => ({ ask: this.isEditing }));
    this.retry = new Retry(host, () => void this.show(this.shown));
  }

  get readOnly(): boolean {
    return this.settings.templateType !== "mob-edit";
  }

  /** A template without a single field is as bad as none. */
  get hasFields(): boolean {
    return this.model?.blocks.some(({ comp }) => itemsOf(comp).length > 0) === true;
  }

  /** Finds the template and shows the record in it; false when there is none. The record itself is never changed. */
  async show(record: object = {}): Promise<boolean> {
    const shown = { ...record } as Source;
    this.shown = shown;
    for (const [objectKey, { list }] of Object.entries(this.settings.tables ?? {}))
      shown[`${objectKey}List`] = shown[list] ?? [];
    try {
      this.template ??= await findTemplate(this.settings);
    } catch (failure) {
      if (this.isOutdated(shown)) return false;
      reportFailure(failure);
      return this.settle("failed");
    }
    if (this.isOutdated(shown)) return false;
    if (!this.template) {
      toast("模板检查参数错误，请检查", "error");
      return this.settle("missing");
    }
    this.model = new FormModel(this.template.schema, shown, () => this.host.render(), this.settings);
    this.packs = new Packs(this.model);
    fetchNames(this.model, this.readOnly).then(this.settings.onNames, reportFailure);
    this.settings.onShow?.();
    return this.settle("ready");
  }

  /** True if `show` has been called again since, or the page is gone. */
  private isOutdated(shown: Source): boolean {
    return this.shown !== shown || this.host.released;
  }

  view(): TemplateResult {
    return formView(this);
  }

  /* ---------- Saving ---------- */

  /** False while a photo isn't uploaded; failed ones are sent again. `read` asks this by itself. */
  isAllUploadSuccess(): boolean {
    const shown = (this.model?.fields ?? []).filter(({ record }) => !record.removed);
    const photos = shown.flatMap(({ record }) => Object.values(record.photos));
    return photos.filter((field) => !field.isAllUploadSuccess()).length === 0;
  }

  /** The form's values, or false after a toast saying what is wrong. A temporary save skips the template's checks. */
  read({ temporary = false } = {}): TemplateFormValue | false {
    if (!this.model || !this.hasFields) {
      toast("模板错误，请检查", "error");
      return false;
    }
    if (this.packs?.isConverting) {
      toast("请等待数量换算完成后重试", "error");
      return false;
    }
    const isUploaded = this.isAllUploadSuccess();
    if (!this.check(temporary)) return false;
    if (!isUploaded) {
      toast("请等待图片上传完成后重试", "error");
      return false;
    }
    if (isUploadingPhoto()) return false;
    for (const { record, item } of this.model.fields) {
      record.photos[item.key]?.saving();
      // A temporary save doesn't check numbers.
      if (isNumber(item) && record.values[item.key] === ".") record.set(item.key, "");
    }
    return readForm(this.model);
  }

  /** Validates the form; shows the first error and scrolls to it. */
  check(temporary = false): boolean {
    this.problem?.record.clearProblem(this.problem.item.key);
    this.problem = this.model && this.findProblem(this.model, temporary);
    if (!this.problem) return true;
    const { record, item, part, fault, text } = this.problem;
    toast(text, "error");
    record.problem = { key: item.key, text: fault };
    record.changed();
    this.showTab(part);
    return false;
  }

  private findProblem(model: FormModel, temporary: boolean): Problem | undefined {
    const { templateId } = this.template!;
    const invalid = temporary ? undefined : firstProblem(model, templateId);
    return invalid ?? namelessRow(model, templateId, this.settings.tables);
  }

  /**
   * The record to send: a copy of the shown (or given) record with the form's values. An unchanged date keeps its
   * original value, which may be a number.
   */
  merge<T extends object = Source>(values: TemplateFormValue, record: T = this.shown as T): T {
    return mergeForm(this.model, values, record, this.settings);
  }

  /** Call after a successful save; deletes the files of removed photos. */
  saved(): void {
    this.isEditing = false;
    for (const { record, item } of this.model?.fields ?? []) record.photos[item.key]?.saved();
  }

  /* ---------- What pages do with single fields ---------- */

  /** The record of a form block, by its object key. */
  record(objectKey: string): FormRecord | undefined {
    return this.model?.block(objectKey)?.records[0];
  }

  /** The rows of a table, in the order in which `read` gives them; `removed` tells those that the user took out. */
  rows(objectKey: string): FormRecord[] {
    return this.model?.block(objectKey)?.records ?? [];
  }

  /** A field's label. */
  label(objectKey: string, key: string): string {
    return this.model?.block(objectKey)?.comp.items?.find((item) => item.key === key)?.label ?? "";
  }

  /** Fills a reference field as if the choice came from its picker. */
  answer(objectKey: string, key: string, choice: Choice): boolean {
    const block = this.model?.block(objectKey);
    const record = block?.records[0];
    const item = block?.comp.items?.find((one) => one.key === key);
    return (
      Boolean(block && record && item) && this.fill({ block: block!, record: record!, item: item! }, [choice])
    );
  }

  /* ---------- View callbacks ---------- */

  /** Handles a keystroke. The input already shows it, so only dependent fields cause a re-render. */
  typed(record: FormRecord, item: TemplateItem, text: string): void {
    const { key } = item;
    record.typed.add(key);
    record.values[key] = text;
    record.clearProblem(key);
    if (isNumber(item)) {
      if (key === "num" || key === "price") record.updateAmount();
      void this.packs?.convert(record, key);
    }
    this.changed(record, item);
  }

  /** A value chosen from wheels or buttons. */
  chosen(record: FormRecord, item: TemplateItem, value: string): void {
    record.typed.add(item.key);
    record.set(item.key, value);
    record.clearProblem(item.key);
    this.changed(record, item);
  }

  answered(record: FormRecord, item: TemplateItem, answer: "0" | "1"): void {
    record.choose(item.key, answer);
    this.changed(record, item);
  }

  /** Opens the picker of a reference or map field and applies its result. */
  async pick(target: PickTarget): Promise<void> {
    const picker = pickerOf(target.item, this.host.query ?? {});
    if (!picker) return;
    const answer = await pick(unchecked(picker.address), picker.query);
    if (answer) this.fill(target, (answer["multi"] ? answer["data"] : [answer]) as Choice[], picker.kind);
  }

  addRow(block: FormBlock): void {
    this.model?.addRow(block);
  }

  removeRow(block: FormBlock, record: FormRecord): void {
    this.model?.removeRow(block, record);
  }

  showTab(index: number): void {
    this.tab = index;
    this.seenTabs.add(index);
    this.host.render();
  }

  private fill(target: PickTarget, choices: Choice[], kind = ""): boolean {
    const { record, item } = target;
    const former = record.values[item.key];
    const filled = fillIn(target, kind, choices, () => this.addRow(target.block));
    if (former && former !== record.values[item.key] && isGoods(item)) this.packs?.convertAnew(record);
    for (const taker of filled ?? []) this.changed(taker, item);
    return filled !== undefined;
  }

  private changed(record: FormRecord, { key }: TemplateItem): void {
    this.settings.onChange?.({ name: `${record.comp.objectKey}_${key}`, key, record });
  }

  private settle(state: TemplateForm["state"]): boolean {
    this.state = state;
    if (!this.readOnly) this.isEditing = state === "ready";
    this.host.render();
    return state === "ready";
  }
}
