/** The goods that an activity allows and those of earlier activities, in two tabs, with a search over all goods. */

import type { PagedList } from "#blocks/list/pagedList";
import type { OptionEntry, OptionRequest } from "#blocks/optionPicker/kind";
import { searchBar } from "#blocks/search/searchBar";
import { get, like } from "#core/service";
import { toast } from "#screen/dialogs";
import type { Host } from "#screen/page";
import { navbar, type Part, tabStrip } from "#screen/views";

type List = "0" | "1";
const TABS: { key: List; text: string }[] = [
  { key: "0", text: "允销商品" },
  { key: "1", text: "历史商品" },
];

export class AllowedGoods {
  /** Which of the two lists is shown. */
  dr: List = "0";
  /** Only the first list has an empty state. */
  hasSwitched = false;
  private text = "";
  private keyword = "";

  constructor(
    private readonly host: Host,
    private readonly list: PagedList<OptionEntry>,
  ) {}

  head(): Part {
    const search = searchBar({
      text: this.text,
      placeholder: "请输入搜索内容",
      onInput: (text) => this.type(text),
      onSearch: () => this.search(),
    });
    return [
      navbar({ title: "", center: tabStrip(TABS, this.dr, (list) => this.choose(list)) }),
      this.dr === "0" ? search : "",
    ];
  }

  /** The search results; undefined while one of the lists is shown. */
  get found(): OptionRequest | undefined {
    const params = { page: 0, size: 1000, search_LIKE_description: like(this.keyword) };
    const fetch = () => get("HTTP_ACTIVITY_PRODUCT_INFO_REF", params);
    return this.keyword ? { fetch, whenEmpty: "confirmable" } : undefined;
  }

  forgetKeyword(): void {
    this.keyword = "";
  }

  private choose(list: List): void {
    this.dr = list;
    this.hasSwitched = true;
    this.keyword = "";
    void this.list.restart();
  }

  private type(text: string): void {
    this.text = text;
    this.host.render();
  }

  private search(): void {
    if (!this.text) {
      toast("请输入搜索内容", "tips");
      return;
    }
    this.keyword = this.text;
    void this.list.reloadFromTop();
  }
}
