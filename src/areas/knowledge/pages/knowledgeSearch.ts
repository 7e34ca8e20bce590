import { searchKnowledge } from "#areas/knowledge/knowledge";
import { knowledgeRow } from "#areas/knowledge/knowledgeRow";
import { keywordSearch } from "#blocks/search/keywordSearch";
import { Page } from "#screen/page";

export default class KnowledgeSearchPage extends Page {
  static override pageName = "KnowledgeSearch";

  private readonly search = keywordSearch(this, {
    historyKey: "knowSearchHistory",
    dated: true,
    remembers: "answered",
    placeholder: "搜索知识",
    results: { load: searchKnowledge, row: knowledgeRow, end: "loaded" },
  });

  view() {
    return this.search.pageView("知识搜索");
  }
}
