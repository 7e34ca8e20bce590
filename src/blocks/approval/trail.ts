/**
 * Who started a bill, and the way it has gone since. The page has two places for that: who started the bill reads
 * its way first, everybody else the bill.
 */
import { nothing } from "lit-html";
import type { ApprovalSettings } from "#blocks/approval/settings";
import { prepareTrace, type TraceStep, traceView } from "#blocks/approval/trace";
import { getTrace, isMySubmission, type Submitted } from "#blocks/approval/workflow";
import { reportFailure } from "#core/service";
import { appUser } from "#core/user";
import type { Host } from "#screen/page";
import { loader, type Part, section } from "#screen/views";

export class ApprovalTrail {
  /** Unknown until the workflow has answered, and of a bill that nobody has started. */
  isMine?: boolean;
  steps: readonly TraceStep[] = [];
  private isNobodys = false;
  private isTracing = false;
  /** Answers about a bill that has been loaded anew since are dropped. */
  private bill?: Submitted;

  constructor(
    private readonly host: Host,
    private readonly settings: ApprovalSettings,
  ) {}

  async show(bill: Submitted, taskId: string | undefined, isFree: boolean): Promise<void> {
    const { whileFree, tracesAtOnce } = this.settings;
    Object.assign(this, { bill, isMine: undefined, steps: [], isTracing: false });
    this.isNobodys = isFree && whileFree === "unasked";
    this.host.render();
    if (isFree && whileFree === "untraced") return;
    if (this.isNobodys) await this.getShenpi(bill, taskId);
    else if (tracesAtOnce) await Promise.all([this.ISStartPerr(bill), this.getShenpi(bill, taskId)]);
    else if (await this.ISStartPerr(bill)) await this.getShenpi(bill, taskId);
  }

  /** The user's own step has been dropped: there is nothing left to decide. */
  get hasLostTask(): boolean {
    const [newest] = this.steps;
    return newest?.deleteReason === "deleted" && newest.assignee === appUser().name;
  }

  /** Asks whether the user started the bill; answers false when that can't be told. */
  private async ISStartPerr(bill: Submitted): Promise<boolean> {
    try {
      const isMine = await isMySubmission(bill);
      if (bill !== this.bill) return false;
      this.isMine = isMine;
      this.host.render();
      return true;
    } catch (failure) {
      reportFailure(failure);
      return false;
    }
  }

  /** A trace that doesn't come is no reason to disturb anybody. */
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
  below = (): Part => (this.isMine === false || this.isNobodys ? this.view("appFlow") : nothing);

  private view(className: string): Part {
    if (!this.isTracing && this.steps.length === 0) return nothing;
    return section("审批流程", this.isTracing ? loader() : traceView(this.steps), undefined, className);
  }
}
