/** One product with its pictures, promotions and description, and the way into the SKU popup. */
import { html, nothing, type TemplateResult } from "lit-html";
import { getCombinationOffers } from "#areas/ordering/cart/cartCalls";
import { carousel, combinationRows, offerView, parameters } from "#areas/ordering/catalogue/detailViews";
import { describePromotions, type ProductPromotions } from "#areas/ordering/catalogue/promotions";
import { getPromotions, promotionRow } from "#areas/ordering/catalogue/promotionViews";
import { priceOf, unitPrice } from "#areas/ordering/prices";
import {
  getDiscountPrice,
  getProduct,
  type Id,
  type ProductRecord,
  setFavorite,
  specGroups,
} from "#areas/ordering/product";
import { quantityBox } from "#areas/ordering/quantityBox";
import { openSkuPopup } from "#areas/ordering/sku/skuPopup";
import { cartButton } from "#areas/ordering/views";
import { article } from "#blocks/article";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { coverBar, longContent } from "#blocks/longContent";
import { isOn } from "#core/nullable";
import { isDecimal } from "#core/numbers";
import { reportFailure } from "#core/service";
import { shop } from "#core/shop";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import { Page } from "#screen/page";
import { bottomBar, emptytip, listRow, navbar, type Part, rows, section, tabStrip } from "#screen/views";
import { showTab } from "#session/tabs";

const FOLDED_PROMOTIONS = 4;
const TABS = [
  { key: "description", text: "商品详情" },
  { key: "parameters", text: "商品参数" },
];

export default class ProductDetailController extends Page<{ pid: Id }> {
  private readonly cart = cartButton(this, "pages/scart");
  private readonly product = loadedRecord(this, {
    load: () => getProduct(this.query.pid),
    onLoad: () => void this.offers.load(),
  });
  private readonly promotions = loadedRecord(this, { load: () => getPromotions(this.query.pid), lines: 1 });
  private readonly offers = loadedRecord(this, {
    load: () => getCombinationOffers(this.query.pid),
    onFailure: reportFailure,
  });

  /** Only looks up a price: the quantity to order is entered in the popup. */
  private count = "1";
  private readonly priceLookup = loadedRecord(this, {
    load: async () => {
      const [sku, ...others] = rowsOf(this.product.value?.lsProductSkus);
      if (!sku || others.length || !isDecimal(this.count)) return undefined;
      return { price: await getDiscountPrice({ skuId: sku.id, count: Number(this.count) }) };
    },
    skeletonOnReload: true,
    onFailure: reportFailure,
  });

  private tab = "description";
  private showsAllPromotions = false;

  view(): TemplateResult {
    const product = this.product.value;
    const home = { icon: "house", label: "首页", onClick: () => showTab("view-3") };
    return html`
      <div class=${product ? "product-bar" : ""}>${navbar({ title: "商品详情", right: [home, this.cart()] })}</div>
      ${longContent(
        this.product.view((loaded) => this.details(loaded)),
        "product-detail",
        (scroller) => this.noteScroll(scroller),
      )}
      ${product ? this.bar(product) : nothing}`;
  }

  /** The bar turns opaque as the pictures scroll away. */
  private noteScroll(scroller: HTMLElement): void {
    const { container } = this.page;
    const pictures = scroller.firstElementChild?.clientHeight ?? 0;
    coverBar(container, scroller, pictures - (container.firstElementChild?.clientHeight ?? 0));
  }

  private details(product: ProductRecord): Part {
    const sku = product.lsProductSkus?.[0];
    const oldPrice = shop.FunctionOptions.SHOWPRODUCTORIGINALPRICE && sku?.fMarkPrice;
    const description = product.oProductSub?.cDescription;
    const showTabOf = (tab: string) => {
      this.tab = tab;
      this.render();
    };
    return [
      carousel(product),
      html`<section class="block product-summary">
        <p><b class="shop-price" id="spanPrice">${sku ? unitPrice(priceOf(sku, this.priceLookup.value?.price)) : nothing}</b>
          ${oldPrice ? html`<del class="num">${unitPrice(oldPrice)}</del>` : nothing}</p>
        <h2>${product.cName}</h2><small>${product.cCode}</small>
      </section>`,
      this.promotions.view((promotions) => this.promotionList(promotions, product)),
      section("", this.entries(product)),
      offerView(this.offers.value ?? [], this.query.pid),
      section("", [
        tabStrip(TABS, this.tab, showTabOf),
        this.tab === "parameters" ? parameters(product) : description ? article(description) : emptytip(),
      ]),
    ];
  }

  private promotionList(promotions: ProductPromotions, { id, cName, oUnit }: ProductRecord): Part {
    const described = describePromotions(promotions, { id, name: cName, unit: oUnit?.cName ?? "" });
    const all = [...described.map(promotionRow), ...combinationRows(promotions)];
    if (!all.length) return nothing;
    const toggle = () => {
      this.showsAllPromotions = !this.showsAllPromotions;
      this.render();
    };
    return section("促销", [
      html`<ul class="promotions">${this.showsAllPromotions ? all : all.slice(0, FOLDED_PROMOTIONS)}</ul>`,
      all.length > FOLDED_PROMOTIONS
        ? html`<button type="button" class="shop-more" @click=${toggle}>${this.showsAllPromotions ? "收起更多" : "展开更多"}</button>`
        : nothing,
    ]);
  }

  private entries({ id, lsSpecs, lsAttachments, oUnit }: ProductRecord): Part {
    const files = rowsOf(lsAttachments).map((file) => file.cOriginalName ?? file.cFileName);
    const box = quantityBox({
      label: "数量",
      value: this.count,
      onInput: (text) => {
        this.count = text;
      },
      onStep: (by) => this.step(by),
      onLeave: () => this.priceLookup.load(),
    });
    return [
      rows([
        listRow({
          title: "规格",
          after: specGroups(lsSpecs)
            .map(({ name }) => name)
            .join("、"),
          onClick: () => openSkuPopup(this, id),
        }),
        listRow({
          title: "附件",
          after: `${files.length}个`,
          lines: files,
          arrow: false,
          onClick: () => files.length || toast("暂无相关附件信息"),
        }),
      ]),
      html`<div class="sku-quantity"><span>数量${oUnit?.cName ? `（${oUnit.cName}）` : ""}</span>${box}</div>`,
    ];
  }

  private step(by: 1 | -1): void {
    const count = Math.max(Number.parseInt(this.count, 10) || 0, 0) + by;
    if (count < 1) return;
    this.count = String(count);
    void this.priceLookup.load();
  }

  private bar(product: ProductRecord): Part {
    const { id } = product;
    const isFavorite = isOn(product.bFavorited);
    const toggle = () =>
      this.write(async () => {
        await setFavorite(String(id), !isFavorite);
        product.bFavorited = !isFavorite;
      });
    return bottomBar(
      [{ text: "加入购物车", onClick: () => openSkuPopup(this, id) }],
      html`<button type="button" class="product-collect" aria-pressed=${isFavorite} @click=${toggle}>
        ${icon(isFavorite ? "collected" : "collect")}${isFavorite ? "已收藏" : "收藏"}
      </button>`,
    );
  }
}
