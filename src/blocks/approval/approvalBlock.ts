/**
 * A bill's approval in the platform's workflow: its trace, and the buttons that submit, approve, reject or withdraw
 * it. Pages get it through `billDetail`, as `this.bill.approval`.
 *
 * After a decision or a withdrawal, a page opened by an approver's link goes to the inbox; the owner's page stays,
 * unless the bill's settings name another page.
 */

import { html } from "lit-html";
import { changeState } from "#blocks/approval/changeState";
import { showApproveCommentPopup } from "#blocks/approval/commentPopup";
import {
  type BillState,
  type Controls,
  controls,
  isFree,
  type PageMode,
  pageMode,
} from "#blocks/approval/controls";
import { type ApproverMode, backToInbox, lookInInbox, showInInbox } from "#blocks/approval/inbox";
import type { ApprovalSettings } from "#blocks/approval/settings";
import { ApprovalTrail } from "#blocks/approval/trail";
import { type Decision, decide, type Submitted, startApproval, wasRefused } from "#blocks/approval/workflow";
import { constant } from "#core/constant";
import type { Maybe } from "#core/nullable";
import { mayHaveArrived } from "#core/saveReply";
import { isRefusal, reportFailure } from "#core/service";
import { isUploadingPhoto } from "#phone/photos/uploadImage";
import { ask, confirmCaution, toast } from "#screen/dialogs";
import type { PageUrl } from "#screen/links";
import type { Host, PageRecord } from "#screen/page";
import { goBack, previousPage, refreshPage } from "#screen/stack";
import { type ActionButton, bottomBar, type Part } from "#screen/views";

export interface ApprovalBill {
  id?: Maybe<string>;
  code?: Maybe<string>;
  state?: BillState;
  /** Activities only: the key of their process. */
  processKey?: Maybe<string>;
  /** The record's own id, where the workflow knows the bill by another one. */
  recordId?: Maybe<string>;
  busiBillParam?: Maybe<string>;
  /** Where the record says so, anybody else is a stranger until the workflow confirms that they submitted it. */
  isCreator?: boolean;
}

export interface ApprovalOptions {
  /** Reloads the bill after its state has changed. */
  reload: () => unknown;
  /** Runs `act` as a write. A bill whose state has changed since it was loaded is shown anew instead. */
  unlessChanged: (act: () => Promise<unknown>) => Promise<void>;
  /** The query for the inbox or the owner's list after a step. */
  returnQuery?: object;
  /** Replaces the return to the inbox after a decision. */
  decided?: () => unknown;
  /** Returns why the bill can't be withdrawn, if it can't; the text is shown and nothing is sent. */
  whyBound?: () => string | undefined;
  /** Replaces the toast when the workflow refuses a withdrawal. */
  withdrawRefused?: () => void;
}

type BillPage = Host & { readonly page: Pick<PageRecord, "addressQuery"> };

const NOTHING: Controls = { decide: false, submit: false, withdraw: "", menu: false };

export class ApprovalBlock {
  readonly mode: PageMode;
  readonly trail: ApprovalTrail;
  /** The task that a decision is about. */
  taskId?: string;
  /** Overrides the mode, for pages that know whether the user has a decision to make. */
  mayDecide?: boolean;
  private readonly link: Partial<ApproverMode>;
  /** A decision went unanswered. */
  private mayBeDecided = false;
  private bill?: ApprovalBill;
  /** The page below this one, which shows the bill's state as well. */
  private opener?: PageUrl;
  /** A step has succeeded, so the buttons no longer apply until the bill is loaded again. */
  private isOver = false;

  constructor(
    private readonly host: BillPage,
    private readonly settings: ApprovalSettings,
    private readonly options: ApprovalOptions,
  ) {
    this.link = host.page.addressQuery;
    this.taskId = host.page.addressQuery["taskId"];
    this.mode = pageMode(this.link);
    this.trail = new ApprovalTrail(host, settings);
  }

  /** Sets the loaded bill, or updates its state. */
  show(bill: ApprovalBill): void {
    this.bill = bill;
    this.isOver = false;
    this.opener = previousPage()?.url;
    const isFree = String(bill.state) === String(constant.APPROVESTATUS.FREE);
    void this.trail.show(this.submitted, this.taskId, isFree);
  }

  private get submitted(): Submitted {
    const { id, processKey } = this.bill!;
    const { process } = this.settings;
    return { id: id ?? "", process: typeof process === "string" ? process : process(processKey ?? "") };
  }

  /* ---------- The view ---------- */

  /** The actions that are available now. */
  get controls(): Controls {
    const { bill, mayDecide } = this;
    if (!bill || this.isOver) return NOTHING;
    const { isMine } = this.trail;
    const isStranger = bill.isCreator === undefined ? isMine === false : !bill.isCreator && !isMine;
    const offered = controls(this.mode, bill.state, this.settings, isStranger);
    const isTaskGone = this.settings.taskMayGo && this.trail.hasLostTask;
    return { ...offered, decide: mayDecide ?? (offered.decide && !isTaskGone) };
  }

  /** The bar below the page, the page's own buttons last. */
  bar(...more: ActionButton[]): Part {
    const { decide: mayDecide, submit, withdraw } = this.controls;
    if (mayDecide) return this.decisionBar();
    const steps: ActionButton[] = [
      {
        text: withdraw,
        kind: "plain",
        className: "J-saleapply-unsubmitbtn toollink-name",
        hidden: !withdraw,
        onClick: () => this.withdrawApproval(),
      },
      {
        text: "提交",
        className: "J-saleapply-submitbtn",
        hidden: !submit,
        onClick: () => this.submitAppro(),
      },
    ];
    return bottomBar([...steps, ...more], undefined, "knowToolbar");
  }

  private decisionBar = (): Part => html`
    <footer class="bottom-bar bottom-btn">
      <button type="button" class="action action-danger bottombtn" taskType="reject"
        @click=${() => this.showApproveCommentPopup("R")}>驳回</button>
      <button type="button" class="action action-main bottombtn" taskType="agree"
        @click=${() => this.showApproveCommentPopup("Y")}>同意</button>
    </footer>`;

  /* ---------- Actions ---------- */

  async submitAppro(): Promise<void> {
    const { startsUnasked, startComment: comment, submittedTo } = this.settings;
    if (!startsUnasked && !(await confirmCaution("确定提交？"))) return;
    // Submitted on another page, the bill may be approved by now, and a second start would begin its approval anew.
    await this.options.unlessChanged(async () => {
      // A bill that shows its attachments may still be getting one.
      if (isUploadingPhoto()) return;
      const { code, busiBillParam } = this.bill!;
      await this.change(() => startApproval({ ...this.submitted, code, comment, busiBillParam }));
      this.endStep();
      void toast("提交成功", submittedTo ? "success" : "tips");
      await this.ownerGoesTo(submittedTo);
    });
  }

  showApproveCommentPopup(decision: Decision): void {
    const { signature = "", rejectedText = "审批成功", keepsFilter, dictates } = this.settings;
    const query = keepsFilter ? { runApprove: "runApprove" } : undefined;
    let isUnclear = false;
    showApproveCommentPopup(this.host, decision, {
      dictates,
      send: async (comment) => {
        try {
          await decide(decision, this.taskId, comment + signature);
        } catch (failure) {
          // The workflow refuses a task that is done, and so perhaps the repetition of a decision that has arrived.
          isUnclear = this.mayBeDecided && isRefusal(failure);
          this.mayBeDecided ||= mayHaveArrived(failure);
          if (isUnclear) return;
          // A bill that was withdrawn and submitted again is another task. Only a new list has that.
          if (isRefusal(failure)) refreshPage("pages/examineSubmit");
          throw failure;
        }
      },
      done: async () => {
        this.endStep();
        if (isUnclear) return lookInInbox("此前的审批");
        await toast(decision === "R" ? rejectedText : "审批成功", "success");
        await (this.options.decided ? this.options.decided() : backToInbox(query));
      },
    });
  }

  /** Withdraws the bill or, on a task that is done, the user's decision. */
  async withdrawApproval(): Promise<void> {
    const { withdrawQuestion, takeBack, withdrawnTo, withdrawnQuietly } = this.settings;
    const reason = this.options.whyBound?.();
    if (reason) return void toast(reason, "error");
    if (!(await (withdrawQuestion ? ask(withdrawQuestion) : confirmCaution("确定收回？")))) return;
    await this.host.write(async () => {
      const { mode, taskId, link, submitted: bill } = this;
      const recordId = this.bill!.recordId ?? bill.id;
      const send = () => takeBack({ bill, mode, dealType: link.orderDealType, taskId, recordId });
      try {
        // An approver who revokes his decision may leave the bill's state as it is.
        await (mode === "done" ? send() : this.change(send));
      } catch (failure) {
        if (mode === "done" && mayHaveArrived(failure)) return lookInInbox("取消审批");
        return this.reportWithdrawal(failure);
      }
      this.endStep();
      if (mode !== "owner" || !withdrawnQuietly) await toast("收回成功", "success");
      await (mode === "owner" ? this.ownerGoesTo(withdrawnTo) : this.backToWaiting());
    });
  }

  private change(send: () => Promise<unknown>): Promise<void> {
    // Only a free bill has been withdrawn: an approver's decision in the meantime changes its state, too.
    return changeState(send, this.options.reload, () => isFree(this.bill?.state, this.settings));
  }

  private reportWithdrawal(failure: unknown): void {
    const { refusal, withdrawFailure = "审批失败:" } = this.settings;
    const hasOneText = refusal === "always" || (refusal === "inbox" && this.mode !== "owner");
    if (!wasRefused(failure)) reportFailure(failure, withdrawFailure);
    else if (this.options.withdrawRefused) this.options.withdrawRefused();
    else if (hasOneText) toast("已审批，不允许收回", "error");
    else reportFailure(failure);
  }

  /** A bill or decision that was taken back is pending again. */
  private backToWaiting(): Promise<boolean> {
    showInInbox({ ...(this.link as ApproverMode), orderDealType: "on" });
    return backToInbox(this.options.returnQuery);
  }

  /** Without a target page, stay and show the bill's new state. */
  private async ownerGoesTo(url?: PageUrl): Promise<void> {
    if (url) await goBack({ url, query: this.options.returnQuery, force: true });
    else {
      if (this.opener) refreshPage(this.opener);
      await this.options.reload();
    }
  }

  private endStep(): void {
    this.isOver = true;
    this.host.render();
  }
}
