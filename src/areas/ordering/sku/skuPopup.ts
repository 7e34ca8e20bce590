/** The sheet in which a SKU and its quantity are chosen, to add to the cart, to change a cart line or to buy at once. */
import { html, nothing, type TemplateResult } from "lit-html";
import { type CartItem, generateOrder } from "#areas/ordering/cart/cartCalls";
import { amountOf, priceOf, unitPrice } from "#areas/ordering/prices";
import {
  getDiscountPrice,
  getProduct,
  getSku,
  type Id,
  type ProductRecord,
  type SkuRecord,
} from "#areas/ordering/product";
import { cutToUnit, readQuantity, type Side } from "#areas/ordering/quantity";
import { quantityBox } from "#areas/ordering/quantityBox";
import { addOnce } from "#areas/ordering/sku/adding";
import { flyToCart } from "#areas/ordering/sku/flyToCart";
import { SkuQuantity } from "#areas/ordering/sku/skuQuantity";
import { SpecChoice } from "#areas/ordering/sku/specChoice";
import { openAlbum, productPicture } from "#areas/ordering/views";
import { rowsOf } from "#blocks/list/source";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import { isOn, type Maybe } from "#core/nullable";
import { isNumeric, type Numeric } from "#core/numbers";
import { mayHaveArrived } from "#core/saveReply";
import { reportFailure } from "#core/service";
import { may, money, shop } from "#core/shop";
import { orDash } from "#core/texts";
import { alert, toast } from "#screen/dialogs";
import { amountText, grouped } from "#screen/helpers/amounts";
import { icon } from "#screen/icons";
import { type Layer, openLayer } from "#screen/layer";
import type { Host } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, button, loader, type Part } from "#screen/views";
import { shopSettings } from "#session/shop";

/** The cart line that the popup is opened on. */
export interface SkuPopupOptions {
  skuSpecItems: Maybe<number>[];
  count: Numeric;
  replace(item: CartItem): Promise<void>;
}

export function openSkuPopup(page: Host, productId: Maybe<Id>, line?: SkuPopupOptions): Promise<void> {
  return page.write(async () => {
    await shopSettings();
    if (!may("agentBuyProduct")) return void toast("您没有权限!");
    if (!productId) return alert("无效的商品id，请核对", "提示信息");
    const product = await getProduct(productId);
    let popup: SkuPopup | undefined;
    const layer = openLayer({
      kind: "sheet",
      className: "popup-prodSUK",
      view: () => popup?.view() ?? html``,
    });
    popup = new SkuPopup(layer, product, line);
    layer.renderNow();
  });
}

class SkuPopup {
  private readonly choice: SpecChoice;
  private picture: Maybe<string>;
  /** The SKU of the choice; none while it is incomplete, on its way, or unavailable. */
  private readonly current: LoadedRecord<{ sku: SkuRecord | undefined }>;
  /** Of the SKU that loaded last. Kept while another is chosen, so that it shows again if the user returns to that SKU. */
  private quantity?: SkuQuantity;
  private readonly priceLookup: LoadedRecord<{ price: Numeric }>;
  private hasFailed = false;

  constructor(
    private readonly layer: Layer,
    private readonly product: ProductRecord,
    private readonly line?: SkuPopupOptions,
  ) {
    this.choice = new SpecChoice(product, line?.skuSpecItems);
    this.picture = product.imgUrl;
    this.current = loadedRecord(layer, {
      load: async () =>
        this.choice.isComplete ? { sku: await getSku(product.id, this.choice.ids) } : undefined,
      skeletonOnReload: true,
      onLoad: ({ sku }) => this.take(sku),
      onFailure: (failure) => {
        this.hasFailed = true;
        reportFailure(failure);
      },
    });
    this.priceLookup = loadedRecord(layer, {
      load: async () => {
        const { sku, values } = this.quantity ?? {};
        const count = Number(values?.main);
        return sku && count ? { price: await getDiscountPrice({ skuId: sku.id, count }) } : undefined;
      },
      // Don't show the price of an earlier SKU or quantity with the present one.
      skeletonOnReload: true,
      onFailure: reportFailure,
    });
    this.reloadSpec();
  }

  private reloadSpec(): void {
    this.picture = this.choice.picture ?? this.picture;
    this.hasFailed = false;
    void this.current.load();
  }

  private take(sku?: SkuRecord): void {
    if (!sku) return void toast("此组合不可用", "error");
    const earlier = this.quantity;
    const count = earlier ? (earlier.sku.id === sku.id ? earlier.values.main : 0) : this.line?.count;
    this.quantity = new SkuQuantity(sku, this.product, count);
    void this.priceLookup.load();
  }

  /** The list price until the one for the present quantity has come. */
  private get price(): Maybe<Numeric> {
    return priceOf(this.quantity?.sku, this.priceLookup.value?.price);
  }

  private get chosen(): SkuQuantity | undefined {
    return this.current.value?.sku && this.quantity;
  }

  private get whyNoSku(): string {
    return this.current.isLoading ? "商品信息加载中" : "请选择正确的商品属性";
  }

  /** False if no SKU is chosen yet: the user has been told. */
  private change(action: (quantity: SkuQuantity) => void): boolean {
    const { chosen } = this;
    this.layer.render();
    if (!chosen) {
      void toast(this.choice.isComplete ? this.whyNoSku : "请选择规格属性");
      return false;
    }
    const before = Number(chosen.values.main);
    action(chosen);
    if (Number(chosen.values.main) !== before) void this.priceLookup.load();
    return true;
  }

  /* ---------- The three ways out ---------- */

  private finish(action: (quantity: SkuQuantity) => Promise<void>): void {
    const { chosen } = this;
    if (!chosen || chosen.problem) void toast(chosen?.problem ?? this.whyNoSku);
    else void this.layer.write(() => action(chosen));
  }

  private async add({ item }: SkuQuantity): Promise<void> {
    const sent = shop.FunctionOptions.OPENAUXUNIT ? item : { ...item, iAuxUnitQuantity: undefined };
    const amount = amountOf(this.price, item.iQuantity);
    const added = await addOnce(sent, isNumeric(amount) ? Number(amount) : null);
    if (added) flyToCart(this.layer.el.querySelector("img"));
    if (added && isOn(this.product.hasSpecs)) void toast("加入购物车成功！", "success");
    else this.layer.close();
  }

  /** Closes even without an answer: the line may be replaced already, so the next try has to start from the reloaded cart. */
  private async replace({ item }: SkuQuantity): Promise<void> {
    await this.line?.replace(item).catch((failure: unknown) => {
      if (!mayHaveArrived(failure)) throw failure;
      reportFailure(failure);
    });
    this.layer.close();
  }

  private async buy({ item }: SkuQuantity): Promise<void> {
    await generateOrder(item);
    await openPage("pages/confirmOrder");
  }

  /* ---------- The view ---------- */

  view(): TemplateResult {
    const { product, chosen, quantity } = this;
    return html`
      <header class="sku-head">
        <button type="button" aria-label="查看大图" @click=${() => openAlbum([this.picture])}>
          <img src=${productPicture(this.picture)} alt="" />
        </button>
        <div><h2>${product.cName}</h2><p>${chosen ? `库存：${orDash(chosen.sku.cInventoryDisplay)}` : this.state()}</p></div>
        <button type="button" class="topbar-button" aria-label="关闭" @click=${() => this.layer.close()}>${icon("close")}</button>
      </header>
      <div class="sku-body">${chosen ? this.priceRows(chosen) : nothing}${this.specs()}</div>
      ${quantity ? this.foot(quantity) : nothing}`;
  }

  private state(): Part {
    if (!this.choice.isComplete) return "请选择规格属性";
    if (this.hasFailed) return button({ text: "重试", kind: "plain", onClick: () => this.reloadSpec() });
    return this.current.value ? "此组合不可用" : loader();
  }

  /** The ladder is only information: the price for a quantity comes from the service. */
  private priceRows({ sku, minimum, units }: SkuQuantity): TemplateResult {
    const row = (range: string, price: Maybe<Numeric>) =>
      html`<li><b class="shop-price">${unitPrice(price)}</b><small>${range}</small></li>`;
    return html`<ul class="sku-prices">
      ${row(`${minimum || "大于0"}${units.name("main")} 起订`, this.price)}
      ${rowsOf(sku.lsPriceJustifyItems).map(({ iLowerlimit, iHigherlimit, iPrice }) =>
        row(
          Number(iHigherlimit)
            ? `${grouped(iLowerlimit ?? 0)}-${grouped(iHigherlimit)}`
            : `≥${grouped(iLowerlimit ?? 0)}`,
          iPrice,
        ),
      )}
    </ul>`;
  }

  private specs(): Part {
    const { choice } = this;
    const tap = (id: Maybe<number>) => {
      choice.toggle(id);
      this.reloadSpec();
    };
    return choice.groups.map(
      ({ name, items }) => html`<h3>${name}</h3>
        <div class="sku-tiles" role="group" aria-label=${name}>${items.map(
          ({ id, cSpecItemName }) =>
            html`<button type="button" aria-pressed=${choice.isChosen(id)} ?disabled=${!choice.isEnabled(id)} @click=${() => tap(id)}>${cSpecItemName}</button>`,
        )}</div>`,
    );
  }

  private foot({ units }: SkuQuantity): TemplateResult {
    const values = this.chosen?.values ?? { main: 0, aux: 0 };
    const field = (side: Side, label: string) => html`<div class="sku-quantity">
      <span>${label}（${units.name(side)}）</span>
      ${
        side === "main" && units.ordered === "aux"
          ? html`<output class="num">${values.main}</output>`
          : quantityBox({
              label,
              value: values[side],
              isPlain: true,
              read: readQuantity,
              cut: (text) => cutToUnit(text, units.of(side)),
              onInput: (text) => this.change((quantity) => quantity.type(side, text)),
              onStep: (by) => this.change((quantity) => quantity.step(side, by) || toast("不能为负数")),
            })
      }
    </div>`;
    const isLine = this.line !== undefined;
    const amount = amountOf(this.price, values.main);
    return html`
      ${field("main", "数量")}${units.showsAux ? field("aux", "辅计量") : nothing}
      <p class="sku-total num ${this.priceLookup.value || !Number(values.main) ? "" : "sku-estimate"}" role="status">共 ${Number(values.main)}${units.name("main")} <b class="shop-price">${orDash(amount && amountText(money(amount)))}</b>元</p>
      ${bottomBar([
        { text: "确认修改", hidden: !isLine, onClick: () => this.finish((chosen) => this.replace(chosen)) },
        {
          text: "加入购物车",
          kind: "plain",
          hidden: isLine,
          onClick: () => this.finish((chosen) => this.add(chosen)),
        },
        { text: "立即购买", hidden: isLine, onClick: () => this.finish((chosen) => this.buy(chosen)) },
      ])}`;
  }
}
