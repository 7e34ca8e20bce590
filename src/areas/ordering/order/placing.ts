/** Saving and submitting an order: the same steps for a new one and for one that was saved earlier. */
import { passesCredit, passesStock } from "#areas/ordering/order/checks";
import type { LoadedOrder, NewOrder } from "#areas/ordering/order/order";
import { type Action, type PlacedOrder, sendOrder } from "#areas/ordering/order/orderCalls";
import { cleanUpAfter, showRefusal, showSuccess } from "#areas/ordering/order/outcome";
import { getStoredOrder, type StoredOrder } from "#areas/ordering/order/storedOrders";
import { hasReceiver } from "#areas/ordering/order/submission";
import { ApprovalStart } from "#blocks/approval/approvalStart";
import { appContext } from "#core/config";
import { constant } from "#core/constant";
import { isRefusal } from "#core/service";
import { may } from "#core/shop";
import { toast } from "#screen/dialogs";
import type { PageRecord } from "#screen/page";
import { currentPage } from "#screen/stack";

export const maySubmit = (): boolean => may("agentOrderSubmit") && may("agentBuyProduct");
export const maySave = (): boolean => maySubmit() && !appContext.corpUser && appContext.userType !== 2;

/** Places a page's order. A submit without an answer may have arrived, so from then on the stored order decides. */
export class Placing {
  /** Shows the success. Set once the order is placed: from then on the page only shows this. */
  outcome?: () => void;
  private orderNo?: string;
  private stored?: StoredOrder;
  private readonly submission = new ApprovalStart(() => this.readState());

  /** `isCurrent` is asked right before the order is sent. If it resolves with false, it has told the user why. */
  constructor(
    private readonly page: PageRecord<object>,
    private readonly isCurrent = async (_order: NewOrder): Promise<boolean> => true,
  ) {}

  /** Checks and sends the order that `complete` builds, and tells the user what came of it. Run it in a write. */
  async place(action: Action, loaded: LoadedOrder, complete: () => NewOrder, opener?: string): Promise<void> {
    this.orderNo = loaded.cloneOrder.cOrderNo ?? undefined;
    if (await this.submission.hasArrived()) return this.succeed("SUBMIT", this.stored ?? {}, opener);
    if (!(await passesStock(loaded.cloneOrder, action)) || !(await passesCredit(loaded))) return;
    const order = complete();
    if (!hasReceiver(order)) return void toast("请输入收货人信息");
    if (!(await this.isCurrent(loaded.cloneOrder))) return;
    try {
      this.succeed(action, order, opener, await this.send(action, order));
    } catch (failure) {
      if (!isRefusal(failure)) throw failure;
      showRefusal(failure.text, opener);
    }
  }

  /** Resolves with nothing if the order was submitted although no answer came. */
  private async send(action: Action, order: NewOrder): Promise<PlacedOrder | undefined> {
    if (action === "SAVE") return sendOrder(action, order);
    let placed: PlacedOrder | undefined;
    await this.submission.send(async () => {
      placed = await sendOrder(action, order);
    });
    return placed;
  }

  private async readState() {
    const { FREE, APPROVING } = constant.APPROVESTATUS;
    try {
      this.stored = (await getStoredOrder(this.orderNo ?? "")).cloneOrder;
      return this.stored.cStatus === "saved" ? FREE : APPROVING;
    } catch (failure) {
      // There is no such order yet.
      if (isRefusal(failure)) return FREE;
      throw failure;
    }
  }

  private succeed(action: Action, order: NewOrder, opener?: string, placed?: PlacedOrder): void {
    cleanUpAfter(opener);
    const { cOrderNo, fPayMoney } = order;
    this.outcome = () => void showSuccess(action, order, placed ?? { cOrderNo: cOrderNo ?? "", fPayMoney });
    // A page that is covered shows it when the user returns.
    if (currentPage() === this.page) this.outcome();
  }
}
