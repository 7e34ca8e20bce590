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
import type { PageRecord } from "#screen/page";
import { currentPage } from "#screen/stack";

export const maySubmit = (): boolean => may("agentOrderSubmit") && may("agentBuyProduct");
export const maySave = (): boolean =>
  maySubmit() && !appContext.corpUser && String(appContext.userType) !== "2";

/** Places a page's order. */
export class Placing {
  /** Shows the success. Set once the order is placed: from then on the page only shows this. */
  outcome?: () => void;

  constructor(private readonly page: PageRecord<object>) {}

  /** Checks and sends the order that `complete` builds, and tells the user what came of it. Run it in a write. */
  async place(action: Action, loaded: LoadedOrder, complete: () => NewOrder, opener?: string): Promise<void> {
    if (!(await passesStock(loaded.cloneOrder, action)) || !(await passesCredit(loaded))) return;
    const order = complete();
    if (!hasReceiver(order)) return void toast("请输入收货人信息");
    try {
      const placed = await sendOrder(action, order);
      cleanUpAfter(opener);
      this.outcome = () => void showSuccess(action, order, placed);
      // A page that is covered shows it when the user returns.
      if (currentPage() === this.page) this.outcome();
    } catch (failure) {
      if (!isRefusal(failure)) throw failure;
      showRefusal(failure.text, opener);
    }
  }
}
