/** The first two levels of the goods categories: a strip of tabs, and below it what the current one holds. */
import { nothing } from "lit-html";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import type { RowView } from "#blocks/list/row";
import type { Listing } from "#blocks/list/source";
import { notices } from "#core/notices";
import { ServiceError } from "#core/service";
import { parseJSON } from "#core/storage";
import { allOf, listCategoriesBelow, listTopCategories, type Named } from "#goods/goods";
import type { Host } from "#screen/page";
import { type Part, tabStrip } from "#screen/views";

export interface CategorySettings {
  /** Only promotional goods, or only the others. */
  isPromotion?: boolean;
  row: (category: Named) => RowView;
  rowsDependOn?: () => readonly unknown[];
  canPull?: boolean;
  className?: string;
}

export class Categories {
  private tabs: readonly Named[] = [];
  private current?: string;
  private readonly below: PagedList<Named>;

  constructor(
    private readonly host: Host,
    private readonly settings: CategorySettings,
  ) {
    const { row, rowsDependOn, canPull, className } = settings;
    this.below = pagedList<Named>(host, {
      load: () => this.load(),
      row,
      rowsDependOn,
      className,
      pull: canPull === true && (() => this.beginAnew()),
      onFailure: speakForERP,
    });
  }

  strip(): Part {
    if (this.tabs.length === 0) return nothing;
    const tabs = this.tabs.map(({ id, name }) => ({ key: id, text: name }));
    return tabStrip(tabs, this.current ?? "", (id) => this.choose(id), "goods-tabs");
  }

  view(): Part {
    return this.below.view();
  }

  private async load(): Promise<Listing<Named>> {
    if (this.current === undefined) {
      this.tabs = await allOf(listTopCategories(this.settings.isPromotion));
      // One of the earlier tabs may have been tapped meanwhile.
      this.current ??= this.tabs[0]?.id;
    }
    return this.current === undefined ? NOTHING : listCategoriesBelow(this.current);
  }

  private choose(id: string): void {
    this.current = id;
    this.host.draw();
    void this.below.reload();
  }

  private beginAnew(): void {
    this.current = undefined;
  }
}

const NOTHING: Listing<Named> = { size: 0, fetchPage: async () => ({ rows: [] }) };

/** The categories come from the ERP system, which wraps its words. The list itself shows that something is missing. */
function speakForERP(failure: unknown): void {
  if (!(failure instanceof ServiceError)) throw failure;
  const { respmsg } = failure.reply as { respmsg?: string };
  notices.toast(parseJSON<{ msg?: string }>(respmsg ?? null)?.msg ?? "", "error");
}
