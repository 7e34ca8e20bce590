/** A keyword search for goods, with history; the goods list shows the results. */
import type { TemplateResult } from "lit-html";
import { type GoodsAnswer, type GoodsOpening, passedOn } from "#areas/pickers/goods/opening";
import { PickerPage } from "#blocks/optionPicker/pick";
import { keywordSearch } from "#blocks/search/keywordSearch";
import { openPage } from "#screen/stack";

export default class GoodsSearch extends PickerPage<GoodsOpening, GoodsAnswer> {
  static override pageName = "GoodsSearch";

  private readonly search = keywordSearch(this, {
    historyKey: "goodsSearchHistory",
    dated: true,
    exact: true,
    placeholder: "请输入商品名称",
    inputId: "searchInput",
    buttonId: "execSearchBtn",
    open: (keyword) => {
      const results = { ...passedOn(this.query), fromSearch: "true", keyword, from: "search" };
      void openPage("pages/selectGoods", results);
    },
  });

  view(): TemplateResult {
    return this.search.pageView("搜索商品");
  }
}
