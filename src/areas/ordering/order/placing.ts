/** Saving and submitting an order: the same steps for a new one and for one that was saved earlier. */
import { passesCredit, passesStock } from "#areas/ordering/order/checks";
import type { LoadedOrder, NewOrder } from "#areas/ordering/order/order";
import { type Action, sendOrder } from "#areas/ordering/order/orderCalls";
import { cleanUpAfter, showRefusal, showSuccess } from "#areas/ordering/order/outcome";
import { hasReceiver } from "#areas/ordering/order/submission";
import { appContext } from "#core/config";
import { isRefusal } from "#core/service";
import { may } from "#core/shop";
import { toast } from "#screen/dialogs";

export const maySubmit = (): boolean => may("agentOrderSubmit") && may("agentBuyProduct");
export const maySave = (): boolean => maySubmit() && !appContext.corpUser && appContext.userType !== 2;

/**
 * Checks and sends the order that `complete` builds. Run it in a write. Resolves with what shows the success, for the
 * page to call, or with nothing if the order wasn't placed and the user knows why.
 */
export async function placeOrder(
  action: Action,
  loaded: LoadedOrder,
  complete: () => NewOrder,
  opener?: string,
): Promise<(() => void) | undefined> {
  if (!(await passesStock(loaded.cloneOrder, action)) || !(await passesCredit(loaded))) return undefined;
  const order = complete();
  if (!hasReceiver(order)) return void toast("请输入收货人信息");
  try {
    const placed = await sendOrder(action, order);
    cleanUpAfter(opener);
    return () => showSuccess(action, order, placed);
  } catch (failure) {
    if (!isRefusal(failure)) throw failure;
    return void showRefusal(failure.text, opener);
  }
}
