/** The older dealer home: advertisements, notices and links to the products. */

import { html, type TemplateResult } from "lit-html";
import { isTurnedAway } from "#areas/dealer/access";
import { openChatInterface } from "#areas/dealer/chatInterface";
import { type AdImage, getAdImages, getNotices, getProducts, type Product } from "#areas/dealer/dealer";
import { offerGuide, openLinkedBill } from "#areas/dealer/opening";
import { productGrid } from "#areas/dealer/productGrid";
import { Ticker } from "#areas/dealer/ticker";
import { type Slide, Slider } from "#areas/home/slider";
import { loadedRecord } from "#blocks/loadedRecord";
import { coverBar, longContent } from "#blocks/longContent";
import { cache } from "#core/cache";
import { appContext } from "#core/config";
import { reportFailure } from "#core/service";
import { getUrlParam } from "#core/urlParams";
import { samePage } from "#screen/address";
import { shopImgUri } from "#screen/helpers";
import { icon } from "#screen/icons";
import type { PageUrl } from "#screen/links";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { button, emptytip, section } from "#screen/views";
import { clicked } from "#session/links";
import { ruleTabs } from "#session/tabs";

const BAR_HEIGHT = 48;

export default class AbandonPage extends Page {
  static override pageName = "home";

  private readonly shop = loadedRecord(this, {
    load: async () => {
      const images = await getAdImages();
      ruleTabs({});
      return {
        images: images ?? [],
        products: await getProducts("HTTP_PRODUCT_GETMUPPRODUCTS").catch(
          (failure) => void reportFailure(failure),
        ),
      };
    },
    onLoad: ({ images }) => this.begin(images),
  });
  private slider?: Slider;
  private readonly ticker = new Ticker(this);
  private recommended: Product[] = [];
  private hasNotices = false;
  private hasMessages = false;

  override async preprocess(): Promise<void> {
    // Switch tabs only after this tab has finished showing the page.
    await Promise.resolve();
    if (isTurnedAway()) await new Promise(() => {});
  }

  override afterFromPageBack(): void {
    if (samePage(this.page.fromPage?.url, "pages/chooseClient")) cache.del("sanOrderProcuts");
  }

  pageGetScanData(keyword: string): void {
    void openPage("pages/products", { keyword, nosort: "yes", dataType: "searchProduct" });
  }

  private begin(images: readonly AdImage[]): void {
    // The slider needs at least three slides, so two are duplicated.
    const slides = (images.length === 2 ? [...images, ...images] : images).map(slideOf);
    if (slides.length) this.slider = new Slider(this, slides);
    offerGuide();
    void this.recommend();
    void this.announce().catch(reportFailure);
    this.listen(document, "messageCount", (event) => {
      this.hasMessages = (event as CustomEvent<number>).detail > 0;
      this.render();
    });
    document.dispatchEvent(new Event("messageChange"));
    openLinkedBill();
    void openChatInterface();
  }

  private async recommend(): Promise<void> {
    this.recommended = await getProducts("HTTP_PRODUCT_GETRECOMMENDEDPRODUCTS").catch(without);
    this.render();
  }

  private async announce(): Promise<void> {
    const notices = await getNotices();
    this.hasNotices = Number(notices?.totalCount) > 0;
    this.ticker.show(notices?.data ?? [], notices?.totalCount ?? 0);
  }

  /** The top bar becomes more opaque as the slides scroll under it. */
  private noteScroll(scroller: HTMLElement): void {
    const slides = this.slider ? (scroller.firstElementChild?.clientHeight ?? 0) : 0;
    coverBar(this.page.container, scroller, slides - BAR_HEIGHT);
  }

  view(): TemplateResult {
    const shop = this.shop.view(({ products }) => [
      this.slider?.view("dealer-slides"),
      this.news(),
      shortcuts(),
      this.recommended.length ? section("推荐商品", productGrid(this.recommended)) : "",
      section("商品", productsOrNote(products), more("pages/products", { dataType: "allProduct" })),
    ]);
    return html`${this.bar()}${longContent(shop, "dealer-home", (scroller) => this.noteScroll(scroller))}`;
  }

  private bar() {
    const [sign, label, page] = appContext.corpUser
      ? (["person_2", "选择客户", "pages/chooseClient"] as const)
      : (["bell", "消息", "pages/information"] as const);
    return html`
      <header class="dealer-bar">
        <button type="button" class="topbar-button" aria-label=${label} @click=${() => openPage(page)}>
          ${icon(sign)}${this.hasMessages ? html`<i class="dealer-mark" id="spanMsgMark"></i>` : ""}
        </button>
        <button type="button" class="search-link" @click=${() => openPage("pages/products", { from: "search" })}>
          ${icon("search")}搜索商品
        </button>
        <button type="button" class="topbar-button" aria-label="扫码" @click=${() => openPage("pages/barCode")}>${icon("scan")}</button>
      </header>`;
  }

  private news() {
    return html`<section class="block dealer-news">
      ${icon("speaker_2")}${this.ticker.view()}${this.hasNotices ? more("pages/informationNotice") : ""}
    </section>`;
  }
}

const more = (page: PageUrl, query?: object) =>
  html`<button type="button" class="dealer-more" @click=${() => openPage(page, query)}>更多</button>`;

/** `products` is undefined after a failed request. */
const productsOrNote = (products?: Product[]) =>
  products?.length ? productGrid(products) : emptytip(products ? {} : { text: "加载失败" });

const shortcuts = () => {
  const orders = () => {
    cache.del("orderListSearchParams");
    void openPage("pages/ordersList");
  };
  return button({ text: "我的订单", kind: "plain", className: "dealer-orders", onClick: orders });
};

/** A section that fails to load is left out; the rest of the page still works. */
function without(failure: unknown): Product[] {
  reportFailure(failure);
  return [];
}

const slideOf = ({ cAdImageUrl, cLink, cRedirectUrl }: AdImage): Slide => ({
  image: shopImgUri(cAdImageUrl),
  link: cLink ?? undefined,
  open: () => cRedirectUrl && follow(cRedirectUrl),
});

/** Shop URLs map to pages of the app; anything else is external. */
function follow(address: string): void {
  const id = getUrlParam("id", address);
  if (id && address.includes("agentpage/products/list?")) void openPage("pages/products", { cid: id });
  else if (id && address.includes("agentpage/products/index?"))
    void openPage("pages/productDetail", { pid: id });
  else void clicked(address, true, "default");
}
