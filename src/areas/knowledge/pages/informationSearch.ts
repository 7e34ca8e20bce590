import { keywordSearch } from "#blocks/search/keywordSearch";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";

export default class InformationSearchPage extends Page {
  static override pageName = "InforamtionSearch";

  private readonly search = keywordSearch(this, {
    historyKey: "inforamtionSearchHistory",
    dated: true,
    remembers: "never",
    open: () => toast("敬请期待", "tips"),
  });

  view() {
    return this.search.pageView("搜索");
  }
}
