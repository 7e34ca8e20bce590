/** One record of a list or a tree, tapped in a layer over the panel. */
import { TreeList } from "#blocks/choice/treeList";
import type { FilterOption } from "#blocks/filter/field";
import { ALL, LayerField, type LayerFieldSettings } from "#blocks/filter/layerField";
import { listSearch } from "#blocks/search/listSearch";
import { emptytip, type Part, skeletonRows } from "#screen/views";

export interface Listed {
  id: string | number;
  name: string;
}

export interface ChoiceSettings<R> extends LayerFieldSettings {
  load: (keyword: string) => Promise<readonly R[]>;
  /** The value sent for a record; `id` by default. */
  value?: (record: R) => unknown;
  below?: (record: R) => readonly R[] | null | undefined;
  /** The text of the row that empties the item; "全部" by default. */
  allText?: string;
  /** The search box's placeholder; without one there is no box. */
  search?: string;
  /** The records are loaded once while the panel is open, not at every tap. */
  once?: boolean;
}

class OneOfMany<R extends Listed> extends LayerField<ChoiceSettings<R>> {
  readonly type = "select";
  private records?: readonly R[];

  override begin(...given: Parameters<LayerField["begin"]>): void {
    this.records = undefined;
    super.begin(...given);
  }

  protected open(): void {
    const { value = ({ id }: R) => id, below, search: placeholder, once, allText = ALL } = this.settings;
    const take = (name: string, value: string) => this.take([{ name, value }]);
    const tree = new TreeList<R>(this.panel, {
      first: { id: "", name: allText, onClick: () => take(ALL, "") },
      below,
      row: (record) => {
        const id = String(value(record));
        return { id, name: record.name, onClick: () => take(record.name, id) };
      },
    });
    let hasFailed = false;
    const show = async (): Promise<void> => {
      const keyword = search?.keyword ?? "";
      const known = once && !keyword ? this.records : undefined;
      const records = known ?? (await this.panel.attempt(() => this.settings.load(keyword)));
      // Ignore a stale reply: the keyword or the layer may have changed.
      if (keyword !== (search?.keyword ?? "")) return;
      hasFailed = !records;
      if (!records) return this.panel.render();
      if (!keyword) this.records = records;
      tree.show(records, this.chosen?.[0]?.value);
    };
    const search =
      placeholder === undefined ? undefined : listSearch(this.panel, { placeholder, on: "pause" }, show);
    const retry = () => {
      hasFailed = false;
      this.panel.render();
      void show();
    };
    const failed = () => emptytip({ text: "加载失败", action: { text: "重新加载", onClick: retry } });
    const inner = (): Part => {
      if (!tree.records) return [tree.view(), hasFailed ? failed() : skeletonRows()];
      return search?.keyword && tree.records.length === 0 ? emptytip({ text: "没有相应数据!" }) : tree.view();
    };
    this.panel.cover(() => this.layer({ above: search?.view(), inner: inner() }));
    void show();
  }
}

export const choice =
  <R extends Listed>(settings: ChoiceSettings<R>): FilterOption =>
  (panel) =>
    new OneOfMany(panel, settings);
