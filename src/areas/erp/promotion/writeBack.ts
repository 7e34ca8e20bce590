/** Tells an activity how much of each of its promotion items has been applied for. */
import type { PromotionBillRow } from "#areas/erp/promotion/promotion";
import { textOf } from "#areas/erp/values";
import { mayHaveArrived } from "#core/saveReply";
import { post } from "#core/service";

export class WriteBack {
  /** The quantities that the activity has got, or may have, as JSON. */
  private sent?: string;

  /**
   * Resolves with a problem to tell the user, if there is one. The activity gets the quantities only once, even after a
   * call without an answer or if they have changed since: it may add them to the first ones.
   */
  async send(rows: readonly PromotionBillRow[]): Promise<string | undefined> {
    const quantities = Object.fromEntries(rows.map(({ csrcbid, nnum }) => [textOf(csrcbid), textOf(nnum)]));
    const json = JSON.stringify(quantities);
    if (this.sent) return json === this.sent ? undefined : "活动中记录的仍是修改前的数量，请核对!";
    try {
      await post("reze-act/mer/apply-prom-items/apply-num-writeback", quantities);
      this.sent = json;
      return undefined;
    } catch (failure) {
      if (mayHaveArrived(failure)) this.sent = json;
      return "助促销品数量回写失败!";
    }
  }
}
