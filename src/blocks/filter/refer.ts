/**
 * Records of a reference kind, picked from the service's list in a layer over the panel. The list keeps its keyword
 * and its ticks for as long as the panel keeps its items.
 */
import { html, type TemplateResult } from "lit-html";
import { ChoiceList } from "#blocks/choice/choiceList";
import type { FieldSettings, FilterData, FilterOption } from "#blocks/filter/field";
import { LayerField, type LayerFieldSettings } from "#blocks/filter/layerField";
import { DEFAULT, type ReferKind, type ReferRecord, type ReferType } from "#blocks/filter/referKinds";
import { listService } from "#blocks/list/source";
import { type Endpoint, like } from "#core/service";
import { choiceText } from "#core/texts";

export interface ReferSettings extends FieldSettings {
  referType: ReferType;
  /** Several records; else one. */
  multi?: boolean;
  searchable?: boolean;
  /** False: all records at once. */
  pageable?: boolean;
  /** Further parameters of the request. */
  referParam?: Record<string, unknown>;
  /** Overrides the kind's own. */
  referUrl?: Endpoint;
  referTitle?: string;
}

const PAGE = 15;
const WHOLE = 999;

export class FilterRefer extends LayerField<ReferSettings & LayerFieldSettings> {
  readonly type = "refer";
  private list!: ChoiceList<ReferRecord>;

  private get kind(): ReferKind {
    return DEFAULT[this.settings.referType];
  }

  override begin(...given: Parameters<LayerField["begin"]>): void {
    super.begin(...given);
    const { multi, searchable, pageable = true, referParam, referUrl } = this.settings;
    const { url, param, searchKey, searchPlaceholder = "请输入关键字", idKey = "id", row } = this.kind;
    const listRecords = listService<ReferRecord, object>(referUrl ?? url, {
      size: pageable ? PAGE : WHOLE,
    });
    this.list = new ChoiceList<ReferRecord>(this.panel, {
      load: (keyword) => listRecords({ ...param, ...referParam, ...this.search(keyword) }),
      row: (record) => ({ className: "ui-filterRefer-item", ...row(record) }),
      key: (record) => record[idKey],
      chosen: this.chosen?.map(({ name, value, record }) => (record as ReferRecord) ?? { id: value, name }),
      many: multi,
      all: true,
      search: searchable && searchKey ? searchPlaceholder : undefined,
      searchId: "searchInput",
      moreByButton: true,
      later: true,
      done: (records) => this.afterSelect(records),
    });
  }

  protected override get isMulti(): boolean {
    return this.settings.multi === true;
  }

  /** No parameter until something has been picked or cleared. */
  override params(arrays: boolean): Partial<FilterData> {
    return this.chosen || arrays ? super.params(arrays) : { [this.key]: undefined };
  }

  protected open(): void {
    this.panel.cover(() => this.filterReferCompTpl());
    this.list.begin();
  }

  private afterSelect(records: ReferRecord[]): void {
    this.take(
      records.map((record) => ({
        name: choiceText(record.id, record.name),
        value: String(record.id),
        record,
      })),
    );
  }

  /** Leaves without a choice and restores the earlier ticks. */
  private back(): void {
    this.list.giveUp();
    this.panel.uncover();
  }

  private search(keyword: string): Record<string, string> {
    const { searchKey } = this.kind;
    return keyword && searchKey ? { [searchKey]: like(keyword) } : {};
  }

  private filterReferCompTpl(): TemplateResult {
    return this.layer({
      above: this.list.field(),
      inner: html`<div class="ui-filterRefer-list">${this.list.view()}</div>`,
      below: this.list.bar("J-confirm-select"),
      back: () => this.back(),
    });
  }
}

/** The usual settings of a reference with many records. */
export const several = { multi: true, searchable: true };

export const refer =
  (settings: ReferSettings): FilterOption =>
  (panel) =>
    new FilterRefer(panel, { ...settings, title: settings.referTitle ?? DEFAULT[settings.referType].title });
