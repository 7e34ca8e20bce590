/** The cart behind a product's detail. It orders packages too, and selects everything again at each reload. */
import { html } from "lit-html";
import { Cart, Group, type Line, type Product } from "#areas/ordering/cart/cart";
import { type CartItem, getCart, updateGroup, updateLine } from "#areas/ordering/cart/cartCalls";
import { CartPage, type CartWording } from "#areas/ordering/cart/cartPage";
import { saveConfirm, toast } from "#screen/dialogs";

export default class ScartController extends CartPage {
  readonly ordersGroups = true;
  protected readonly wording: CartWording = {
    nothingChosen: "请先选择商品",
    deleteQuestion: ["确认删除此单据", "提示信息"],
    order: "结算",
  };
  override afterFromPageBack(): void {
    void this.reload();
  }

  protected async fetch(): Promise<Cart> {
    return new Cart(await getCart());
  }

  protected takeSelection(earlier: Cart): void {
    this.cart.takeToggled(earlier);
  }

  isTicked({ lines }: Product): boolean {
    return lines.some((line) => line[this.flag]);
  }

  protected count(): string {
    return this.cart.isEmpty ? "" : `(${this.cart.totals.types})`;
  }

  protected refuseText(): void {
    void toast("数量错误", "error");
  }

  protected async save(entry: Group | Line): Promise<void> {
    await entry.store(() => {
      if (entry instanceof Group)
        return updateGroup(entry.lines.map((line) => ({ iAuxUnitQuantity: 0, ...entry.itemOf(line) })));
      const { item, values, units } = entry;
      return updateLine({ ...item, iAuxUnitQuantity: units.ordered === "aux" ? values.aux : undefined });
    });
    void this.reload();
  }

  protected checkedItems(): CartItem[] | undefined {
    const { delisted, settlement } = this.cart;
    if (delisted.length) {
      const text = html`<ul class="shop-notes">${delisted.map(
        ({ name, specs }) =>
          html`<li>${name}${specs.map((texts) => html`<small>${texts.join(" ")}</small>`)}</li>`,
      )}</ul>`;
      saveConfirm({ title: "包含已下架商品", text, button: [{ text: "确认", strong: true }] });
    } else if (!settlement.length) void toast(this.wording.nothingChosen);
    else return settlement;
    return undefined;
  }
}
