/** The search of the information tab. No service offers it yet. */
import { html } from "lit-html";
import { keywordSearch } from "#blocks/search/keywordSearch";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export default class InformationSearchPage extends Page {
  static override pageName = "InforamtionSearch";

  private readonly search = keywordSearch(this, {
    historyKey: "inforamtionSearchHistory",
    dated: true,
    remembers: "never",
    open: () => toast("敬请期待", "tips"),
    onEnter: () => openPage("pages/knowledgeList"),
  });

  view() {
    return html`${navbar({ title: "搜索" })}${this.search.bar()}${content(this.search.view())}`;
  }
}
