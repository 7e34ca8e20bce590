/**
 * Starts a bill's approval. A start without an answer may have arrived, so from then on the bill's state decides. A
 * form uses `SaveThenSubmit`, which does this by itself; elsewhere:
 *
 *     private readonly start = new ApprovalStart(async () => (await getClaim(this.id)).state);
 *
 *     if (!(await this.start.hasArrived())) await this.start.send(() => startApproval(claim));
 */
import type { BillState } from "#blocks/approval/controls";
import { constant } from "#core/constant";
import { mayHaveArrived } from "#core/saveReply";
import { ServiceError } from "#core/service";
import { isBlank } from "#core/texts";
import { inform } from "#screen/dialogs";

const UNKNOWN = "网络异常，未能确认单据是否已提交，请稍后重试";
const WITHOUT_CHANGES = "单据此前已提交成功，\n之后如有修改，没有保存";

const isFreeState = (state: BillState): boolean => String(state) === String(constant.APPROVESTATUS.FREE);

export class ApprovalStart {
  /** A start went unanswered. */
  private isUnsure = false;

  /** `readState` reads the bill's state from its service: a value of APPROVESTATUS. */
  constructor(private readonly readState: () => Promise<BillState>) {}

  /**
   * Whether an earlier start without an answer has arrived; rejects if that can't be found out. Ask it before any further
   * write to the bill. The user is told that his later changes aren't in it.
   */
  async hasArrived(): Promise<boolean> {
    const isInApproval = await this.isInApproval();
    if (isInApproval) await inform(WITHOUT_CHANGES);
    return isInApproval;
  }

  /** Resolves once the bill is in approval. */
  async send(start: () => Promise<unknown>): Promise<void> {
    try {
      await start();
    } catch (failure) {
      this.isUnsure ||= mayHaveArrived(failure);
      if (!(await this.isInApproval())) throw failure;
    }
  }

  private async isInApproval(): Promise<boolean> {
    if (!this.isUnsure) return false;
    const unknown = new ServiceError("network", { message: UNKNOWN });
    const state = await this.readState().catch((failure) => {
      throw failure instanceof ServiceError && failure.kind !== "session" ? unknown : failure;
    });
    if (isBlank(state)) throw unknown;
    return !isFreeState(state);
  }
}
