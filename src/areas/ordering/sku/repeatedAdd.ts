/** The cart adds up: a SKU whose adding brought no answer may be in it already. Asks before it is added again. */
import { type CartItem, getCartLines } from "#areas/ordering/cart/cartCalls";
import { mayHaveArrived } from "#core/saveReply";
import { ask } from "#screen/dialogs";

class RepeatedAdd {
  private readonly unsure = new Set<string>();

  async isWanted({ iSKUId }: CartItem): Promise<boolean> {
    if (!this.unsure.has(String(iSKUId))) return true;
    const line = (await getCartLines()).find((one) => String(one.iSKUId) === String(iSKUId));
    return !line || ask(`购物车中已有该商品，数量${line.iQuantity ?? 0}。仍要再次加入吗？`);
  }

  async note<T>({ iSKUId }: CartItem, add: () => Promise<T>): Promise<T> {
    try {
      const reply = await add();
      this.unsure.delete(String(iSKUId));
      return reply;
    } catch (failure) {
      if (mayHaveArrived(failure)) this.unsure.add(String(iSKUId));
      throw failure;
    }
  }
}

/** Shared by all popups: the dealer may close one that failed and open the next. */
export const repeatedAdd = new RepeatedAdd();
