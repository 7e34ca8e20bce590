/**
 * Loads whether the user submitted a bill, and its approval trace. The submitter sees the trace above the bill,
 * everybody else below it, and so does everybody if the first request fails. Neither failure is shown.
 */
import { nothing } from "lit-html";
import type { ApprovalSettings } from "#blocks/approval/settings";
import { prepareTrace, type TraceStep, traceView } from "#blocks/approval/trace";
import { getTrace, isMySubmission, type Submitted } from "#blocks/approval/workflow";
import { ServiceError } from "#core/service";
import { appUser } from "#core/user";
import { report } from "#screen/failures";
import type { Host } from "#screen/page";
import { loader, type Part, section } from "#screen/views";

export class ApprovalTrail {
  /** Undefined until the workflow has replied, after a failure, and for a bill that was never submitted. */
  isMine?: boolean;
  private isUnknown = false;
  steps: readonly TraceStep[] = [];
  private isUnsubmitted = false;
  private isTracing = false;
  /** Replies for an earlier load are stale and get dropped. */
  private bill?: Submitted;

  constructor(
    private readonly host: Host,
    private readonly settings: ApprovalSettings,
  ) {}

  async show(bill: Submitted, taskId: string | undefined, isFree: boolean): Promise<void> {
    const { whileFree, tracesAtOnce } = this.settings;
    Object.assign(this, { bill, isMine: undefined, isUnknown: false, steps: [], isTracing: false });
    this.isUnsubmitted = isFree && whileFree === "unasked";
    this.host.render();
    if (isFree && whileFree === "untraced") return;
    if (this.isUnsubmitted) await this.getShenpi(bill, taskId);
    else if (tracesAtOnce) await Promise.all([this.ISStartPerr(bill), this.getShenpi(bill, taskId)]);
    else if (await this.ISStartPerr(bill)) await this.getShenpi(bill, taskId);
  }

  /** The user's own task was deleted, so there is nothing to decide. */
  get hasLostTask(): boolean {
    const [newest] = this.steps;
    return newest?.deleteReason === "deleted" && newest.assignee === appUser().name;
  }

  /** Asks whether the user started the bill; resolves with false if the request fails. */
  private async ISStartPerr(bill: Submitted): Promise<boolean> {
    try {
      const isMine = await isMySubmission(bill);
      if (bill !== this.bill) return false;
      this.isMine = isMine;
      this.host.render();
      return true;
    } catch (failure) {
      if (!(failure instanceof ServiceError)) report(failure);
      if (bill !== this.bill) return false;
      this.isUnknown = true;
      this.host.render();
      return false;
    }
  }

  /** A failed trace is left out without a toast. */
  private async getShenpi(bill: Submitted, taskId?: string): Promise<void> {
    const { showsStartComment, startComment } = this.settings;
    this.isTracing = true;
    this.host.render();
    const rows = await getTrace(bill, taskId).catch(() => []);
    if (bill !== this.bill) return;
    this.isTracing = false;
    this.steps = prepareTrace(rows, showsStartComment && startComment);
    this.host.render();
  }

  above = (): Part => (this.isMine === true ? this.view("appUp") : nothing);
  below = (): Part =>
    this.isMine === false || this.isUnsubmitted || this.isUnknown ? this.view("appFlow") : nothing;

  private view(className: string): Part {
    if (!this.isTracing && this.steps.length === 0) return nothing;
    return section("审批流程", this.isTracing ? loader() : traceView(this.steps), undefined, className);
  }
}
