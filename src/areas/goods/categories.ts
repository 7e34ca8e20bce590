/** The first two levels of goods categories: a tab strip, and the current tab's children below it. */

import { nothing } from "lit-html";
import { allOf, listCategoriesBelow, listTopCategories, type Named } from "#areas/goods/goods";
import { erpMessage } from "#blocks/erpGateway";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import type { RowView } from "#blocks/list/row";
import type { Listing } from "#blocks/list/source";
import type { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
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
  private current = "";
  /** The tabs need loading: at first, and after each pull to refresh. */
  private isStale = true;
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
      onFailure: toastErpMessage,
    });
  }

  strip(): Part {
    if (this.tabs.length === 0) return nothing;
    const tabs = this.tabs.map(({ id, name }) => ({ key: id, text: name }));
    return tabStrip(tabs, this.current, (id) => this.choose(id), "goods-tabs");
  }

  view(): Part {
    return this.below.view();
  }

  private async load(): Promise<Listing<Named>> {
    if (this.isStale) {
      const tabs = await allOf(listTopCategories(this.settings.isPromotion));
      // Another tab may have been tapped while the request was pending.
      if (this.isStale) {
        this.tabs = tabs;
        this.current = tabs[0]?.id ?? "";
        this.isStale = false;
      }
    }
    return this.current ? listCategoriesBelow(this.current) : NOTHING;
  }

  private beginAnew(): void {
    this.isStale = true;
  }

  private choose(id: string): void {
    this.isStale = false;
    this.current = id;
    this.host.render();
    void this.below.restart();
  }
}

const NOTHING: Listing<Named> = { size: 0, fetchPage: async () => ({ rows: [] }) };

/** The ERP system wraps its error messages. The list shows its own failure state. */
function toastErpMessage(failure: ServiceError): void {
  toast(erpMessage(failure.reply), "error");
}
