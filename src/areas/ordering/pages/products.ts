/** The products of one kind of list, narrowed by class, keyword and filter, as rows or as cards. */
import { html, nothing, type TemplateResult } from "lit-html";
import { LIST_KINDS, listKind } from "#areas/ordering/catalogue/listKinds";
import { ProductFilter } from "#areas/ordering/catalogue/productFilter";
import { unitPrice } from "#areas/ordering/prices";
import { type Id, listProducts, type ProductRecord } from "#areas/ordering/product";
import { openSkuPopup } from "#areas/ordering/sku/skuPopup";
import { cartButton, thumbnail } from "#areas/ordering/views";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { pagedList } from "#blocks/list/pagedList";
import { longContent } from "#blocks/longContent";
import { searchBar } from "#blocks/search/searchBar";
import { may } from "#core/shop";
import { dictate } from "#phone/dictation";
import { icon } from "#screen/icons";
import { Page } from "#screen/page";
import { pickOne } from "#screen/pickers";
import { openPage } from "#screen/stack";
import { navbar, type RowOptions } from "#screen/views";

interface ProductListQuery {
  /** A class; with it `dataType` is ignored. */
  cid?: Id;
  cName?: string;
  keyword?: string;
  dataType?: string;
  /** "yes" hides the sort row. */
  nosort?: string;
  /** "search": the search box takes the focus. */
  from?: string;
}

const SORTS = { iSales: "销量", fSalePrice: "价格" };
type Sort = keyof typeof SORTS;

export default class ProductsPageController extends Page<ProductListQuery> {
  private kind = listKind(this.query.cid ? undefined : this.query.dataType);
  private keyword?: string = this.query.keyword ?? "";
  private classid?: Id | null = this.query.cid ?? null;
  private sort?: { order: Sort; orderDirection: "ASC" | "DESC" };
  /** The text in the search box. The list uses it only after Enter. */
  private typed = "";
  private showsCards = false;

  private readonly cart = cartButton(this, "pages/cart");
  private readonly choices = new ProductFilter();
  private readonly filter: Filter = listFilter(this, this.choices, () => {
    // The filter's class takes the place of the one in the tag.
    if (this.filter.getFilterData()["classid"]) this.classid = null;
    return this.list.reloadFromTop();
  });
  private readonly empty = { text: "暂无商品", picture: "no-result" };

  private readonly list = pagedList(this, {
    load: () => {
      const { kind, keyword, classid, sort } = this;
      const isSearch = keyword || this.query.dataType === "searchProduct";
      this.empty.text = isSearch ? "没有查找到商品哦~" : "暂无商品";
      const conditions = { keyword, classid, ...sort, ...kind.conditions?.() };
      return listProducts(kind.endpoint, { ...conditions, ...this.filter.getFilterData() });
    },
    row: (product) => this.row(product),
    empty: this.empty,
  });

  view(): TemplateResult {
    const { showsCards } = this;
    const switchView = {
      icon: showsCards ? "list_bullet" : "square_grid_2x2",
      label: showsCards ? "列表显示" : "大图显示",
      hidden: !this.list.rows.length,
      onClick: () => {
        this.showsCards = !showsCards;
        this.render();
      },
    };
    return html`
      ${navbar({ title: this.kind.title ?? "商品", right: [switchView, { ...this.cart(), hidden: !may("agentBuyProduct") }] })}
      ${this.search()}${this.query.nosort === "yes" ? nothing : this.sortRow()}
      ${longContent(this.list.view(), showsCards ? "product-list product-cards" : "product-list")}`;
  }

  private row({ id, cName, cCode, imgUrl, lsProductSkus, oUnit }: ProductRecord): RowOptions {
    const price = html`<b class="shop-price">${unitPrice(lsProductSkus?.[0]?.fSalePrice)}</b>`;
    const picture = thumbnail(imgUrl);
    return {
      media: picture && html`<picture class="fixed-ratio">${picture}</picture>`,
      title: cName,
      lines: [cCode, lsProductSkus?.length ? [price, oUnit?.cName && `/${oUnit.cName}`] : ""],
      onClick: () => id && openPage("pages/productDetail", { pid: id }),
      button: { text: icon("cart_badge_plus"), label: "加入购物车", onClick: () => openSkuPopup(this, id) },
    };
  }

  /* ---------- Search ---------- */

  private search(): TemplateResult {
    const narrowedBy = [this.classid && (this.query.cName ?? "所选分类"), this.keyword]
      .filter(Boolean)
      .join(" ");
    const offerKeyword = ({ target }: Event) => {
      if (target instanceof HTMLInputElement && !this.typed) this.type(this.keyword ?? "");
    };
    return html`<div class="product-search" @click=${offerKeyword}>
      ${narrowedBy ? html`<button type="button" class="product-keyword" aria-label="清除${narrowedBy}" @click=${() => this.widen()}><span>${narrowedBy}</span>${icon("close")}</button>` : nothing}
      ${searchBar({
        text: this.typed,
        placeholder: "搜索商品",
        hasButton: false,
        focus: this.query.from === "search",
        onInput: (text) => this.type(text),
        onSearch: () => this.find(),
      })}
      <button type="button" class="topbar-button" aria-label="语音输入" @click=${() => this.listenToUser()}>${icon("voice")}</button>
    </div>`;
  }

  private type(text: string): void {
    this.typed = text;
    this.render();
  }

  private find(): void {
    const keyword = this.typed.trim();
    this.type("");
    if (!keyword) return;
    this.keyword = keyword;
    void this.list.reloadFromTop();
  }

  private widen(): void {
    this.keyword = undefined;
    this.classid = undefined;
    this.type("");
    void this.list.reloadFromTop();
  }

  private async listenToUser(): Promise<void> {
    const heard = await dictate();
    if (!heard) return;
    this.type(this.typed + heard);
    this.page.container.querySelector("input")?.focus();
  }

  /* ---------- Kind, order and filter ---------- */

  private sortRow(): TemplateResult {
    const { sort } = this;
    const entry = (text: string, glyph: string, isOn: boolean, onClick: () => void) =>
      html`<button type="button" aria-pressed=${isOn} @click=${onClick}>${text}${icon(glyph)}</button>`;
    const arrow = sort?.orderDirection === "ASC" ? "arrow_up" : "arrow_down";
    return html`<div class="product-sorts">
      ${entry(this.kind.label ?? "综合", "icon-dropdown", !sort, () => this.chooseKind())}
      ${(Object.keys(SORTS) as Sort[]).map((order) => {
        const isOn = sort?.order === order;
        return entry(SORTS[order], isOn ? arrow : "arrow_up_arrow_down", isOn, () => this.sortBy(order));
      })}
      ${entry("筛选", "filter", this.filter.isSet, () => {
        this.choices.offer(this.list.rows);
        this.filter.show();
      })}
    </div>`;
  }

  private async chooseKind(): Promise<void> {
    const options = [...LIST_KINDS.values()].flatMap((value) =>
      value.label ? [{ value, text: value.label }] : [],
    );
    const kind = await pickOne(options, { title: "商品范围", value: this.kind });
    if (!kind) return;
    this.kind = kind;
    this.sort = undefined;
    await this.list.reloadFromTop();
  }

  /** Best sellers and low prices come first; another tap reverses that. */
  private sortBy(order: Sort): void {
    const ascends = this.sort?.order === order ? this.sort.orderDirection === "DESC" : order === "fSalePrice";
    this.sort = { order, orderDirection: ascends ? "ASC" : "DESC" };
    void this.list.reloadFromTop();
  }
}
