/** The knowledge tab: the stores, and the newest, hottest and last read documents. */
import { html, nothing } from "lit-html";
import { getStores, type KnowledgeStore } from "#areas/knowledge/catalog";
import { getPreview, PREVIEW_SIZE } from "#areas/knowledge/knowledge";
import { knowledgeRow } from "#areas/knowledge/knowledgeRow";
import { getLookHistory, isBackFromDetail } from "#areas/knowledge/lookHistory";
import type { KnowledgeRecord } from "#areas/knowledge/record";
import { loadedRecord } from "#blocks/loadedRecord";
import { cardEmptytip, knowStoreImg } from "#screen/helpers";
import { icon } from "#screen/icons";
import { Page } from "#screen/page";
import { openPage, previousPage } from "#screen/stack";
import { content, listRow, navbar, type Part, rows, section } from "#screen/views";

export default class KnowledgeIndexPage extends Page {
  static override pageName = "KnowledgeIndex";

  /** Opened over another page, it needs a back button. */
  private isTab = true;
  private hotPage = 0;
  /** As the first reply reported it. */
  private hotTotalPage?: number;

  private readonly stores = loadedRecord(this, { load: getStores, lines: 2 });
  private readonly newest = loadedRecord(this, {
    load: () => getPreview("HTTP_KNOWLEDGE_NEWLIST"),
    lines: 3,
  });
  private readonly hottest = loadedRecord(this, {
    load: () => getPreview("HTTP_KNOWLEDGE_HOTLIST", this.hotPage),
    onLoad: ({ totalPages }) => {
      this.hotTotalPage ??= totalPages;
    },
    lines: 3,
  });
  private readonly recent = loadedRecord(this, { load: getLookHistory, lines: 1 });

  override preprocess(): void {
    this.isTab = !previousPage();
  }

  override afterFromPageBack(): void {
    if (isBackFromDetail(this.page)) void this.recent.load();
  }

  private nextHottest(): void {
    const isLast = this.hotPage + 1 >= (this.hotTotalPage ?? Number.POSITIVE_INFINITY);
    this.hotPage = isLast ? 0 : this.hotPage + 1;
    void this.hottest.load();
  }

  view() {
    const write = () => openPage("pages/knowledgeReport", { fromPageUrl: this.page.url });
    const right = [
      { icon: "search", label: "搜索", onClick: () => openPage("pages/knowledgeSearch") },
      { icon: "edit", label: "上报知识", id: "reportKnow", onClick: write },
      { icon: "person_crop_circle", label: "知识中心", onClick: () => openPage("pages/knowledgeCenter") },
    ];
    return html`
      ${navbar({ title: "知识库", back: !this.isTab, right })}
      ${content(this.sections(), "know-home")}`;
  }

  private sections(): Part {
    const toList = (type: string, title: string) =>
      more(title, () => openPage("pages/knowledgeList", { type, title }));
    const change = html`<button type="button" class="know-link" @click=${() => this.nextHottest()}>${icon("refresh")}换一批</button>`;
    return [
      section(nothing, this.stores.view(storeTiles)),
      section(
        "最新发布",
        this.newest.view(({ rows }) => preview(rows)),
        toList("new", "最新发布"),
      ),
      section(
        "热搜榜",
        this.hottest.view(({ rows }) => preview(rows)),
        [change, toList("hot", "热搜榜")],
      ),
      section(
        "最近浏览",
        this.recent.view(preview),
        more("最近浏览", () => openPage("pages/knowledgeHistory")),
      ),
    ];
  }
}

const more = (title: string, open: () => void) =>
  html`<button type="button" class="know-link" aria-label="更多${title}" @click=${open}>更多${icon("forward")}</button>`;

const preview = (documents: KnowledgeRecord[]) =>
  documents.length ? rows(documents.slice(0, PREVIEW_SIZE).map(knowledgeRow).map(listRow)) : cardEmptytip();

const storeTiles = (stores: KnowledgeStore[]) =>
  stores.length ? html`<div class="module-grid know-stores">${stores.map(storeTile)}</div>` : cardEmptytip();

const storeTile = ({ id, name, picUrl }: KnowledgeStore) => html`
  <button type="button" class="home-modules" @click=${() => openPage("pages/knowledgeCatalog", { storeId: id, storeName: name })}>
    <img src=${knowStoreImg(picUrl)} alt="" />${name}
  </button>`;
