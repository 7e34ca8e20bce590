/**
 * Who started a bill, and the way it has gone since. The page has two places for that: who started the bill reads
 * its way first, everybody else the bill.
 */
import { nothing } from "lit-html";
import type { ApprovalSettings } from "#blocks/approval/settings";
import { prepareTrace, type TraceStep, traceView } from "#blocks/approval/trace";
import { getTrace, isMySubmission, type Submitted } from "#blocks/approval/workflow";
import { reportFailure } from "#core/service";
import type { Host } from "#screen/page";
import { loader, type Part, section } from "#screen/views";

export class ApprovalTrail {
  /** Unknown until the workflow has answered. */
  isMine?: boolean;
  steps: readonly TraceStep[] = [];
  private isTracing = false;
  /** Answers about a bill that has been loaded anew since are dropped. */
  private bill?: Submitted;

  constructor(
    private readonly host: Host,
    private readonly settings: ApprovalSettings,
  ) {}

  /** A bill that `isNobodys` is everybody's to read before its way. */
  async show(bill: Submitted, taskId?: string, isNobodys = false): Promise<void> {
    this.clear();
    this.bill = bill;
    if (isNobodys) {
      this.isMine = false;
      await this.getShenpi(bill, taskId);
    } else if (this.settings.tracesAtOnce)
      await Promise.all([this.ISStartPerr(bill), this.getShenpi(bill, taskId)]);
    else if (await this.ISStartPerr(bill)) await this.getShenpi(bill, taskId);
  }

  clear(): void {
    Object.assign(this, { bill: undefined, isMine: undefined, steps: [], isTracing: false });
    this.host.draw();
  }

  /** Asks whether the user started the bill; answers false when that can't be told. */
  private async ISStartPerr(bill: Submitted): Promise<boolean> {
    try {
      const isMine = await isMySubmission(bill);
      if (bill !== this.bill) return false;
      this.isMine = isMine;
      this.host.draw();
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
    this.host.draw();
    const rows = (await getTrace(bill, taskId).catch(() => [])) ?? [];
    if (bill !== this.bill) return;
    this.isTracing = false;
    this.steps = prepareTrace(rows, showsStartComment && startComment);
    this.host.draw();
  }

  above = (): Part => (this.isMine === true ? this.view("appUp") : nothing);
  below = (): Part => (this.isMine === false ? this.view("appFlow") : nothing);

  private view(className: string): Part {
    if (!this.isTracing && this.steps.length === 0) return nothing;
    return section("审批流程", this.isTracing ? loader() : traceView(this.steps), undefined, className);
  }
}
