/** What the two carts share: loading, edit mode, storing quantities, removal, favourites and ordering. */
import { html, nothing, type TemplateResult } from "lit-html";
import { ref } from "lit-html/directives/ref.js";
import { Cart, type Flag, type Group, type Line, type Product } from "#areas/ordering/cart/cart";
import {
  type CartItem,
  deleteLines,
  generateOrderFromCart,
  moveToFavorites,
  replaceLine,
} from "#areas/ordering/cart/cartCalls";
import { type CartControls, cartList, tickBox, totalsView } from "#areas/ordering/cart/cartViews";
import { allStored, isStoring, storeInBackground } from "#areas/ordering/cart/commits";
import { PromotionHints } from "#areas/ordering/catalogue/promotionViews";
import { leaveQuantityBox } from "#areas/ordering/quantityBox";
import { openSkuPopup } from "#areas/ordering/sku/skuPopup";
import { Gestures } from "#blocks/list/gestures";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { ask, toast } from "#screen/dialogs";
import { report } from "#screen/failures";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, emptytip, navbar, type Part } from "#screen/views";
import { reloadShoppingCartCount } from "#session/shop";

/** Milliseconds from leaving a field to the click of the tap that left it. */
const SAME_TAP = 500;

export interface CartWording {
  nothingChosen: string;
  deleteQuestion: [text: string, title: string];
  order: string;
}

export abstract class CartPage extends Page<{ ref?: string }> implements CartControls {
  protected abstract readonly wording: CartWording;
  abstract readonly ordersGroups: boolean;
  protected abstract fetch(): Promise<Cart>;
  /** Carries the selection over from the cart that was shown to the one that has just loaded. */
  protected abstract takeSelection(earlier: Cart): void;
  /** Stores what the entry shows. Don't await a reload here: it waits until all quantities are stored. */
  protected abstract save(entry: Group | Line): Promise<void>;
  /** The items to order; none if the user has been told why not. */
  protected abstract checkedItems(): CartItem[] | undefined;
  abstract isTicked(product: Product): boolean;

  protected cart = new Cart();
  isEditing = false;
  readonly hints = new PromotionHints(this);
  private gestures?: Gestures;
  /** The typed quantities are being stored for an order. */
  protected isOrdering = false;
  /** The field with the focus holds no quantity. */
  private isRefused = false;
  /** When a refused text was last left. Its field then shows the earlier quantity, which the same tap must not order. */
  private refusedAt = Number.NEGATIVE_INFINITY;

  protected readonly loaded = loadedRecord(this, {
    load: async (): Promise<Cart> => {
      await allStored();
      return this.fetch().catch((failure: unknown) => this.keepShown(failure));
    },
    onLoad: (cart) => {
      const earlier = this.cart;
      if (cart === earlier) return;
      this.cart = cart;
      if (this.isReadOnly) this.isEditing = false;
      this.takeSelection(earlier);
      cart.keepTyped(earlier);
      void reloadShoppingCartCount();
    },
  });

  private keepShown(failure: unknown): Cart {
    if (!this.loaded.value) throw failure;
    report(failure);
    return this.cart;
  }

  protected reload(): Promise<void> {
    return this.loaded.load();
  }

  /** Nothing but packages that are only shown, or nothing at all. */
  private get isReadOnly(): boolean {
    return this.ordersGroups ? this.cart.isEmpty : !this.cart.lines.length;
  }

  /** If the session ends before a typed quantity is stored, the cart waits below the login and keeps it. */
  override get isInUse(): boolean {
    return super.isInUse || this.cart.entries.some(({ isChanged }) => isChanged);
  }

  /* ---------- Selection ---------- */

  get flag(): Flag {
    return this.isEditing ? "echecked" : "checked";
  }

  tick(entries: readonly (Group | Line)[], isOn: boolean): void {
    const isReloading = isStoring() || this.loaded.isLoading;
    for (const entry of entries) {
      entry[this.flag] = isOn;
      entry.wasToggledDuringReload ||= isReloading;
    }
    this.render();
  }

  private get tickableGroups(): Group[] {
    return this.ordersGroups ? this.cart.groupsFor(this.flag) : [];
  }

  private toggleEditing(): void {
    this.isEditing = !this.isEditing;
    for (const entry of this.cart.entries) entry.echecked = false;
    this.render();
  }

  /* ---------- Quantities ---------- */

  /** False for a text that is no quantity: the line keeps the one it has. */
  type(entry: Group | Line, text: string): boolean {
    this.isRefused = !entry.type(text);
    if (!this.isRefused) this.refusedAt = Number.NEGATIVE_INFINITY;
    else if (text) this.refuseText();
    this.render();
    return !this.isRefused;
  }

  protected abstract refuseText(): void;

  step(line: Line, by: 1 | -1): void {
    if (!line.step(by)) void toast("数量不能为负数", "error");
    this.render();
  }

  leave(entry: Group | Line): void {
    const wasRefused = this.isRefused;
    this.isRefused = false;
    // The browser also sends this event for a focused field that is removed from the page.
    if (!this.cart.entries.includes(entry) || this.released) return;
    if (wasRefused) this.refusedAt = performance.now();
    void this.commit(entry);
  }

  /** Resolves with false if the quantity couldn't be stored. */
  private commit(entry: Group | Line): Promise<boolean> {
    if (!entry.isChanged) return Promise.resolve(true);
    entry.storing ??= storeInBackground(() =>
      this.save(entry).finally(() => {
        entry.storing = undefined;
        this.render();
      }),
    );
    this.render();
    return entry.storing;
  }

  changeSku({ record, values }: Line): void {
    const replace = (item: CartItem) =>
      this.change(() => {
        const line = this.cart.lines.find(({ record: { id } }) => id === record.id);
        line?.forgetTyped();
        if (line) line.nextSkuId = item.iSKUId;
        return replaceLine(record.id, item);
      });
    void openSkuPopup(this, record.oSKU?.oProduct?.id ?? record.iProductId, {
      skuSpecItems: rowsOf(record.oSKU?.lsSkuSpecItems).map(({ id }) => id),
      count: values.main,
      replace,
    });
  }

  /* ---------- The bottom bar's steps ---------- */

  private async order(): Promise<void> {
    leaveQuantityBox();
    if (performance.now() - this.refusedAt < SAME_TAP) return this.refuseText();
    // Read before the quantities are stored, as that may reload the cart and change the selection.
    const items = this.checkedItems();
    if (!items) return;
    // Store only the ordered lines: a refused quantity of another line must not hold up the order.
    const changed = this.cart.ordered.filter((entry) => entry.isChanged);
    this.isOrdering = true;
    const saved = await Promise.all(changed.map((entry) => this.commit(entry)));
    this.isOrdering = false;
    if (saved.includes(false)) return;
    await generateOrderFromCart(items);
    await openPage("pages/confirmOrder");
  }

  private async remove(): Promise<void> {
    const ids = this.cart.selected("echecked").map(({ record }) => record.id);
    if (!ids.length) return void toast(this.wording.nothingChosen);
    if (!(await ask(...this.wording.deleteQuestion))) return;
    await this.change(() => deleteLines(ids));
  }

  private async collect(): Promise<void> {
    const skuIds = this.cart.singles("echecked").map(({ record }) => record.iSKUId);
    if (!skuIds.length) return void toast(this.wording.nothingChosen);
    await this.change(() => moveToFavorites(skuIds));
    void toast("收藏成功", "success");
  }

  /** Waits until the typed quantities are stored, as their lines may be removed or replaced by `send`. */
  private async change(send: () => Promise<unknown>): Promise<void> {
    await allStored();
    try {
      await send();
      await this.reload();
    } catch (failure) {
      // Reload after a failure, too: the lines may have been removed or replaced already.
      void this.reload();
      throw failure;
    }
  }

  /* ---------- The view ---------- */

  protected abstract count(): string;

  view(): TemplateResult {
    const edit = {
      text: this.isEditing ? "完成" : "编辑",
      hidden: this.isReadOnly,
      onClick: () => this.toggleEditing(),
    };
    return html`
      ${navbar({ title: `购物车${this.loaded.value ? this.count() : ""}`, back: this.query.ref !== "index", right: [edit] })}
      ${content(html`<div class="paged-list cart" ${ref(this.attach)} @click=${leaveQuantityBox}>
        <div class="list-pull"><span class="loader loader-small"></span></div>
        ${this.loaded.view((cart) => (cart.isEmpty ? emptyCart() : cartList(cart, this)))}
        <div class="list-end"></div>
      </div>`)}
      ${this.isReadOnly ? nothing : this.bar()}`;
  }

  private bar(): Part {
    const { cart, flag, isEditing, tickableGroups: groups } = this;
    const entries = [...groups, ...cart.lines];
    const isAll =
      entries.length > 0 &&
      groups.every((group) => group[flag]) &&
      cart.products.every((one) => this.isTicked(one));
    return bottomBar(
      [
        { text: this.wording.order, hidden: isEditing, onClick: () => this.write(() => this.order()) },
        {
          text: "移入收藏",
          kind: "plain",
          hidden: !isEditing,
          onClick: () => this.write(() => this.collect()),
        },
        { text: "删除", kind: "danger", hidden: !isEditing, onClick: () => this.write(() => this.remove()) },
      ],
      [
        tickBox("全选", isAll, () => this.tick(entries, !isAll), "全选"),
        isEditing ? nothing : totalsView(cart.totals),
      ],
      isEditing ? "" : "shop-bar",
    );
  }

  private readonly attach = (el?: Element): void => {
    this.gestures?.stop();
    if (!el) return;
    requestAnimationFrame(() => {
      if (!el.isConnected) return;
      this.gestures = new Gestures(el as HTMLElement, {
        mayPull: () => true,
        pulled: () => this.reload(),
        atEnd() {},
      });
    });
  };
}

const emptyCart = () =>
  emptytip({
    picture: "empty-cart",
    text: "购物车里空空如也，赶紧去订货吧！",
    action: { text: "去订货", onClick: () => openPage("pages/products", { dataType: "newProduct" }) },
  });
