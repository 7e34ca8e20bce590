/**
 * Adds to the cart, which adds up the quantities of a SKU. If an earlier attempt got no answer, the SKU may be in the
 * cart already, and the dealer is asked first.
 */
import { addToCart, type CartItem, getCartLines } from "#areas/ordering/cart/cartCalls";
import { mayHaveArrived } from "#core/saveReply";
import { ServiceError } from "#core/service";
import { ask } from "#screen/dialogs";

/** The SKUs without an answer. Shared by all popups: the dealer may close one that failed and open the next. */
const unanswered = new Set<string>();

export async function addOnce(item: CartItem, amount: number | null): Promise<unknown> {
  const skuId = String(item.iSKUId);
  if (unanswered.has(skuId) && !(await isWantedAgain(skuId))) throw new ServiceError("declined");
  try {
    const reply = await addToCart(item, amount);
    unanswered.delete(skuId);
    return reply;
  } catch (failure) {
    if (mayHaveArrived(failure)) unanswered.add(skuId);
    throw failure;
  }
}

async function isWantedAgain(skuId: string): Promise<boolean> {
  const line = (await getCartLines()).find(({ iSKUId }) => String(iSKUId) === skuId);
  return !line || ask(`购物车中已有该商品，数量${line.iQuantity ?? 0}。仍要再次加入吗？`);
}
