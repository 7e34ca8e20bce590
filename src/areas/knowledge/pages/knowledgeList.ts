/** The newest or the hottest documents, or those of one catalogue. */
import { html } from "lit-html";
import { listByCatalog, listHottest, listNewest } from "#areas/knowledge/knowledge";
import { knowledgeRow } from "#areas/knowledge/knowledgeRow";
import type { KnowledgeRecord } from "#areas/knowledge/record";
import { pagedList } from "#blocks/list/pagedList";
import { type Listing, unpaged } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { samePage } from "#screen/address";
import { type BackRule, Page } from "#screen/page";
import { goBack, previousPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export default class KnowledgeListPage extends Page<
  Nullable<{ type: string; title: string; catalogId: string }>
> {
  static override pageName = "KnowledgeList";

  private readonly list = pagedList(this, { load: () => this.listing(), row: knowledgeRow, end: "loaded" });

  private listing(): Listing<KnowledgeRecord> {
    const { type, catalogId } = this.query;
    if (type === "new") return listNewest();
    if (type === "hot") return listHottest();
    if (type === "catalogknow") return listByCatalog({ "search_EQ_catalog.id": catalogId });
    return unpaged(async () => []);
  }

  override backRule(): BackRule {
    if (!samePage(previousPage()?.url, "pages/knowledgeCatalog")) return {};
    return { button: { action: () => goBack({ url: "pages/knowledgeCatalog", force: true }) } };
  }

  view() {
    return html`${navbar({ title: this.query.title || "知识列表" })}${content(this.list.view())}`;
  }
}
