/** Ends an approved agreement early: stores a request with the reason, then starts the request's own approval. */
import { type Agreement, getStopBill, requestTermination } from "#areas/agreements/agreement";
import { earlyTerminationApproval } from "#areas/agreements/approval";
import { ApprovalStart } from "#blocks/approval/approvalStart";
import { openCommentPopup } from "#blocks/approval/commentPopup";
import { startConfirmed, wasRefused, withdrawBill } from "#blocks/approval/workflow";
import { storeTerminalContext, terminalContext, terminalContextParam } from "#blocks/form/terminalContext";
import { reportFailure } from "#core/service";
import { alert, toast } from "#screen/dialogs";
import type { Host } from "#screen/page";

/**
 * Takes a termination through two steps on the server, first storing a request and then starting
 * its approval, and remembers in `request` how far it came. `begin` first tries to withdraw; a
 * refusal leads to the popup for the reason, whose answer is stored before `startFlow` sends it
 * off. If the start fails, `request` stays set, so the next `begin` goes straight to the start and
 * stores no second request.
 */
const { process, startComment } = earlyTerminationApproval;

export class Termination {
  hasStarted = false;
  /** Stored, but not in approval yet. */
  private request?: { id: string; reason: string };
  /**
   * The callback reads `request` when it is called, not when the field is set up, so a request
   * must be stored before `start` is used.
   */
  private readonly start = new ApprovalStart(async () => (await getStopBill(this.request!.id)).auditStatus);

  constructor(
    private readonly host: Host,
    private readonly reload: () => unknown,
  ) {}

  /** Whether a termination is under way already can only be found out by withdrawing it. */
  begin(agreement: Agreement, taskId?: string): Promise<void> {
    return this.host.write(async () => {
      if (this.request) return this.startFlow(agreement);
      try {
        await withdrawBill({ process, id: agreement.id ?? "" }, { taskId });
      } catch (failure) {
        // A refusal is read as "nothing to withdraw" and turns the call into a new termination;
        // any other failure is reported and ends it.
        return wasRefused(failure) ? this.askForReason(agreement) : reportFailure(failure, "终止失败:");
      }
      void toast("收回成功", "success");
      await this.reload();
    });
  }

  private askForReason(agreement: Agreement): void {
    openCommentPopup(this.host, {
      title: "提前终止协议，将提交审批，请填写终止原因：",
      send: async (reason) => {
        // Assigned only after the service has returned an id. When storing fails, `request` stays
        // unset and the next attempt asks for the reason again.
        this.request = { id: await requestTermination(agreement.id ?? "", reason), reason };
      },
      failed: reportFailure,
      done: () => {
        void toast("终止申请提交成功", "success");
        return this.startFlow(agreement);
      },
    });
  }

  private async startFlow(agreement: Agreement): Promise<void> {
    const { id, reason } = this.request!;
    storeTerminalContext({ ...terminalContext(), originalBillcode: agreement.id });
    try {
      const comment = startComment + reason;
      const submission = {
        process,
        comment,
        id,
        code: agreement.code,
        busiBillParam: terminalContextParam(),
      };
      // If an earlier start turns out to have arrived, nothing is sent again and the code goes on
      // as after a success.
      if (!(await this.start.hasArrived())) await this.start.send(() => startConfirmed(submission));
    } catch (failure) {
      return wasRefused(failure) ? alert("请重试！") : reportFailure(failure);
    }
    this.hasStarted = true;
    void toast("终止协议申请流程发起成功", "success");
    this.host.render();
  }
}
