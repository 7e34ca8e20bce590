/** The cart tab. It orders single lines, asks the price for each new quantity, and keeps its selection. */
import { Cart, Group, type Line, type Product } from "#areas/ordering/cart/cart";
import { type CartItem, getCart, updateLine } from "#areas/ordering/cart/cartCalls";
import { CartPage, type CartWording } from "#areas/ordering/cart/cartPage";
import { getDiscountPrice } from "#areas/ordering/product";
import { isSessionEnd } from "#core/service";
import { isMasked } from "#core/shop";
import { toast } from "#screen/dialogs";

export default class CartPageController extends CartPage {
  readonly ordersGroups = false;
  protected readonly wording: CartWording = {
    nothingChosen: "请先选择商品.",
    deleteQuestion: ["确认删除此单据？", ""],
    order: "去下单",
  };
  private hasLoaded = false;

  override afterFromPageBack(): void {
    if (this.hasLoaded) void this.reload();
  }

  /** Loads the packages each time: the service with the plain list of lines doesn't tell which of them are packaged. */
  protected async fetch(): Promise<Cart> {
    const { cartgroups, carts } = await getCart();
    const cart = new Cart({ cartgroups, carts: carts?.filter((line) => line?.iProductId) });
    cart.products.sort((a, b) => Number(a.id) - Number(b.id));
    for (const group of cart.groups) group.checked = false;
    return cart;
  }

  protected takeSelection(earlier: Cart): void {
    if (this.hasLoaded) this.cart.takeSelection(earlier);
    this.hasLoaded = true;
  }

  isTicked({ lines }: Product): boolean {
    return lines.every((line) => line[this.flag]);
  }

  protected count(): string {
    return `(${this.cart.lines.length})`;
  }

  protected async save(line: Group | Line): Promise<void> {
    if (line instanceof Group) return;
    const item = asSent(line, Number(line.record.iAuxUnitQuantity) > 0);
    const price = await this.priceFor(item);
    await line.store(() => updateLine(item));
    if (price !== undefined && !isMasked(line.price)) line.price = price;
    // If the cart was loaded before the quantity was stored, it shows the old one.
    if (this.loaded.isLoading || !this.cart.lines.includes(line)) void this.reload();
  }

  /** If the price can't be looked up, the quantity isn't stored, except for an order, which is priced anew. */
  private async priceFor({ iSKUId: skuId, iQuantity: count, iAuxUnitQuantity: aux }: CartItem) {
    return getDiscountPrice({ skuId, count, aux }).catch((failure: unknown) => {
      if (isSessionEnd(failure) || !this.isOrdering) throw failure;
      return undefined;
    });
  }

  protected refuseText(): void {
    void toast("商品数量输入有误,请重新输入.");
  }

  protected checkedItems(): CartItem[] | undefined {
    const items = this.cart.singles("checked").map((line) => ({ id: line.record.id, ...asSent(line) }));
    if (items.some(({ iQuantity }) => !(Number(iQuantity) > 0))) this.refuseText();
    else if (!items.length) void toast("您还没有选择商品.");
    else return items;
    return undefined;
  }
}

/** The quantities as texts. An auxiliary quantity that the dealer doesn't see is sent only with `keepsAux`. */
function asSent({ item, units }: Line, keepsAux = false): CartItem {
  const { iAuxUnitQuantity, iQuantity, ...sku } = item;
  const main = { ...sku, iQuantity: String(iQuantity) };
  return iAuxUnitQuantity && (units.showsAux || keepsAux)
    ? { ...main, iAuxUnitQuantity: String(iAuxUnitQuantity) }
    : main;
}
