/**
 * Sends an approver's decisions on one task. One without an answer may have arrived, so from then on it is looked up
 * where the task stands: a decision that has arrived counts as made, and is never sent again.
 */
import type { Decision, TaskStanding } from "#blocks/approval/workflow";
import { mayHaveArrived } from "#core/saveReply";
import { reportFailure, ServiceError } from "#core/service";
import { inform } from "#screen/dialogs";

export interface Attempt {
  decision: Decision;
  /** As it is sent, with its signature. */
  comment: string;
  send: () => Promise<unknown>;
  /** Looks up where the task stands after this attempt. */
  find: () => Promise<TaskStanding>;
}

const UNKNOWN = "网络异常，未能确认审批结果，请稍后重试";
const GONE = "该任务已不在您的待办中，请查看审批流程";
const earlierOne = ({ decision }: Attempt) =>
  `您此前的“${decision === "R" ? "驳回" : "同意"}”已提交成功，\n本次的意见没有提交`;

export class Decisions {
  private unanswered?: Attempt;
  /** The last failure says by itself what happened. */
  private isExplained = false;

  /** `reload` shows the bill as it is now, once the task is gone. */
  constructor(private readonly reload: () => unknown) {}

  /** Resolves with the decision that was made. If that is an earlier one, the user is told. */
  async make(attempt: Attempt): Promise<Decision> {
    this.isExplained = false;
    if (await this.hasArrived(attempt)) return this.unanswered!.decision;
    try {
      await attempt.send();
    } catch (failure) {
      if (!mayHaveArrived(failure)) throw failure;
      this.unanswered = attempt;
      if (!(await this.hasArrived(attempt))) throw failure;
    }
    return attempt.decision;
  }

  /** For the comment popup's `failed`. */
  report(failure: unknown, tell: (failure: unknown, step: string) => unknown = reportFailure): void {
    void tell(failure, this.isExplained ? "" : "审批失败:");
  }

  private async hasArrived(latest: Attempt): Promise<boolean> {
    const { unanswered } = this;
    if (!unanswered) return false;
    const standing = await unanswered.find().catch((failure) => {
      if (failure instanceof ServiceError && failure.kind !== "session") return undefined;
      throw failure;
    });
    if (standing === "open") return false;
    if (standing === "decided") {
      const isSame = latest.decision === unanswered.decision && latest.comment === unanswered.comment;
      if (!isSame) await inform(earlierOne(unanswered));
      return true;
    }
    this.isExplained = true;
    if (!standing) throw new ServiceError("network", { message: UNKNOWN });
    void this.reload();
    throw new ServiceError("business", { message: GONE });
  }
}
