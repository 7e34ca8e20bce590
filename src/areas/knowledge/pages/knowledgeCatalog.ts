/** The catalogues of one store: the first level as tabs, the second as rows. */
import { html } from "lit-html";
import { findById, getCatalogs, type KnowledgeCatalogNode, type SubCatalog } from "#areas/knowledge/catalog";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { cache } from "#core/cache";
import type { Nullable } from "#core/nullable";
import { icon } from "#screen/icons";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, emptytip, listRow, navbar, rows, tabStrip } from "#screen/views";

type Store = Nullable<{ storeId: string; storeName: string }>;
type PageState = Store & { selectedTab?: string };

const STATE_KEY = "knowCatalogPageState";

export default class KnowledgeCatalogPage extends Page<Store> {
  static override pageName = "KnowledgeCatalog";

  /** Opened without a store, the page shows what it showed last. */
  private readonly state: PageState = {
    ...(this.query.storeId ? this.query : cache.get<PageState>(STATE_KEY)),
  };
  private readonly catalogs = loadedRecord(this, {
    load: async () => (this.state.storeId ? getCatalogs(this.state.storeId) : undefined),
  });

  override pageInit(): void {
    cache.set(STATE_KEY, this.state);
  }

  private select(tab: string): void {
    this.state.selectedTab = tab;
    this.render();
  }

  view() {
    const tree = this.catalogs.value ?? [];
    const shown = findById(tree, this.state.selectedTab) ?? tree[0];
    const tabs = tree.map(({ id, name }) => ({ key: String(id), text: name }));
    return html`
      ${navbar({ title: this.state.storeName || "知识目录" })}
      ${shown && tabStrip(tabs, String(shown.id), (tab) => this.select(tab))}
      ${content(this.catalogs.view(() => subCatalogs(shown)))}`;
  }
}

function subCatalogs(catalog?: KnowledgeCatalogNode) {
  const items = rowsOf(catalog?.subCatalog);
  return items.length ? rows(items.map(subCatalogRow), "know-entries") : emptytip();
}

const subCatalogRow = ({ id, name }: SubCatalog) =>
  listRow({
    media: icon("folder"),
    title: name,
    onClick: () => openPage("pages/knowledgeList", { type: "catalogknow", title: name, catalogId: id }),
  });
