/**
 * The approval of a bill on its page: its trail, and the buttons that submit it, decide on it or take it back.
 *
 *     approval = new ApprovalBlock(this, approvalSettings.customerTransfer, { reload: () => this.load() });
 *     // … when the bill has come:
 *     this.approval.show(bill);
 *     // … in the view:
 *     navbar({ title, right: [this.approval.menuButton(() => this.openMenu())] })
 *     content([this.approval.trail.above(), facts, this.approval.trail.below()])
 *     this.approval.bar()
 *
 * Opened from the inbox, the page ends there after a decision or a withdrawal; opened as the owner's it stays.
 * Where the way back from a bill leads to the inbox, `showListOf` of `inbox` turns it to the right list.
 */

import { html } from "lit-html";
import { showApproveCommentPopup } from "#blocks/approval/commentPopup";
import { type BillState, type Controls, controls, type PageMode, pageMode } from "#blocks/approval/controls";
import { type ApproverMode, backToInbox, showInInbox } from "#blocks/approval/inbox";
import type { ApprovalSettings } from "#blocks/approval/settings";
import { ApprovalTrail } from "#blocks/approval/trail";
import { type Decision, decide, type Submitted, startApproval, wasRefused } from "#blocks/approval/workflow";
import { constant } from "#core/constant";
import { reportFailure } from "#core/service";
import { ask, confirmCaution, toast } from "#screen/dialogs";
import type { PageUrl } from "#screen/links";
import type { Host, PageRecord } from "#screen/page";
import { goBack, previousPage, refreshPage } from "#screen/stack";
import { type ActionButton, type BarButton, bottomBar, type Part } from "#screen/views";

export interface ApprovalBill {
  id: string;
  code?: string;
  state: BillState;
  /** Of activities: the key of their process. */
  processKey?: string;
  /** The id that the bill's area knows it by, where that is another one. */
  recordId?: string;
  busiBillParam?: string;
}

export interface ApprovalOptions {
  /** Loads the bill anew: its state has changed. */
  reload: () => unknown;
  /** Goes with the user to the inbox or to the owner's list. */
  returnQuery?: object;
  /** In place of the return to the inbox after a decision. */
  decided?: () => void;
  /** Why the bill can't be withdrawn, where its page knows: then nobody is asked. */
  whyBound?: () => string | undefined;
  /** In place of a toast: the workflow doesn't give the bill back any more. */
  withdrawRefused?: () => void;
}

type BillPage = Host & { readonly page: Pick<PageRecord, "addressQuery"> };

const NOTHING: Controls = { decide: false, submit: false, withdraw: "", menu: false };

export class ApprovalBlock {
  readonly mode: PageMode;
  readonly trail: ApprovalTrail;
  /** The task that a decision is about. */
  taskId?: string;
  /** Set by pages that know better than the mode whether the user has something to decide. */
  mayDecide?: boolean;
  private readonly link: Partial<ApproverMode>;
  private bill?: ApprovalBill;
  /** The page below this one, which shows the bill's state as well. */
  private opener?: PageUrl;
  /** A step is under way, and a second tap does nothing. */
  private isBusy = false;
  /** The last step is done; the page goes as soon as the user has read so. */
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

  /** Takes the loaded bill, or the same bill in its new state. */
  show(bill: ApprovalBill): void {
    this.bill = bill;
    this.isOver = false;
    this.opener = previousPage()?.url;
    const isFree = String(bill.state) === String(constant.APPROVESTATUS.FREE);
    void this.trail.show(this.submitted, this.taskId, isFree);
  }

  private get submitted(): Submitted {
    const { id, processKey = "" } = this.bill!;
    const { process } = this.settings;
    return { id, process: typeof process === "string" ? process : process(processKey) };
  }

  /* ---------- The view ---------- */

  /** What the page offers now. */
  get controls(): Controls {
    const { bill, mayDecide } = this;
    if (!bill || this.isOver) return NOTHING;
    const offered = controls(this.mode, bill.state, this.settings, this.trail.isMine === false);
    const isTaskGone = this.settings.taskMayGo && this.trail.hasLostTask;
    return { ...offered, decide: mayDecide ?? (offered.decide && !isTaskGone) };
  }

  /** For the top bar: what the owner can do besides. */
  menuButton = (onClick: () => void): BarButton => ({
    icon: "more",
    label: "更多操作",
    className: "added_button ui-bill-moreoperation",
    hidden: !this.controls.menu,
    onClick,
  });

  /** The bar below the page, the page's own buttons last. */
  bar(...more: ActionButton[]): Part {
    const { decide: mayDecide, submit, withdraw } = this.controls;
    if (mayDecide) return this.decisionBar();
    const busy = this.isBusy;
    const steps: ActionButton[] = [
      {
        text: withdraw,
        kind: "plain",
        className: "J-saleapply-unsubmitbtn toollink-name",
        hidden: !withdraw,
        busy,
        onClick: () => this.withdrawApproval(),
      },
      {
        text: "提交",
        className: "J-saleapply-submitbtn",
        hidden: !submit,
        busy,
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

  /* ---------- The steps ---------- */

  async submitAppro(): Promise<void> {
    const { startsUnasked, startComment: comment, submittedTo } = this.settings;
    if (!startsUnasked && !(await confirmCaution("确定提交？"))) return;
    await this.once(async () => {
      const { code, busiBillParam } = this.bill!;
      await startApproval({ ...this.submitted, code, comment, busiBillParam });
      toast("提交成功", submittedTo ? "success" : "tips");
      await this.ownerGoesTo(submittedTo);
    }, reportFailure);
  }

  showApproveCommentPopup(decision: Decision): void {
    const send = (comment: string) => this.runApproveAction(decision, comment);
    showApproveCommentPopup(decision, { send, dictates: this.settings.dictates });
  }

  async runApproveAction(decision: Decision, comment: string): Promise<void> {
    const { signature = "", rejectedText = "审批成功", keepsFilter } = this.settings;
    await decide(decision, this.taskId, comment + signature);
    const query = keepsFilter ? { runApprove: "runApprove" } : undefined;
    const leave = this.options.decided ?? (() => backToInbox(query));
    this.finish(decision === "R" ? rejectedText : "审批成功", leave);
  }

  /** Takes the bill out of its approval or, where the user has decided on it, takes the decision back. */
  async withdrawApproval(): Promise<void> {
    const { withdrawQuestion, takeBack, withdrawnTo, withdrawnQuietly } = this.settings;
    const reason = this.options.whyBound?.();
    if (reason) return void toast(reason, "error");
    if (!(await (withdrawQuestion ? ask(withdrawQuestion) : confirmCaution("确定收回？")))) return;
    await this.once(
      async () => {
        const { mode, taskId, link, submitted: bill } = this;
        const recordId = this.bill!.recordId ?? bill.id;
        await takeBack({ bill, mode, half: link.orderDealType, taskId, recordId });
        if (mode !== "owner") this.finish("收回成功", () => this.backToWaiting());
        else if (withdrawnQuietly) await this.ownerGoesTo(withdrawnTo);
        else this.finish("收回成功", () => this.ownerGoesTo(withdrawnTo));
      },
      (failure) => this.reportWithdrawal(failure),
    );
  }

  private reportWithdrawal(failure: unknown): void {
    const { refusal, withdrawFailure = "审批失败:" } = this.settings;
    const hasOneText = refusal === "always" || (refusal === "inbox" && this.mode !== "owner");
    if (!wasRefused(failure)) reportFailure(failure, withdrawFailure);
    else if (this.options.withdrawRefused) this.options.withdrawRefused();
    else if (hasOneText) toast("已审批，不允许收回", "error");
    else reportFailure(failure);
  }

  /** What has been taken back waits again. */
  private backToWaiting(): Promise<boolean> {
    showInInbox({ ...(this.link as ApproverMode), orderDealType: "on" });
    return backToInbox(this.options.returnQuery);
  }

  /** Without a page to go to, the user stays and sees the bill in its new state. */
  private async ownerGoesTo(url?: PageUrl): Promise<void> {
    if (url) await goBack({ url, query: this.options.returnQuery, force: true });
    else {
      this.refreshOpener();
      await this.options.reload();
    }
  }

  private refreshOpener(): void {
    if (this.opener) refreshPage(this.opener);
  }

  private async once(step: () => Promise<void>, failed: (failure: unknown) => void): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    this.host.render();
    await step().catch(failed);
    this.isBusy = false;
    this.host.render();
  }

  /** Tells the success; the page goes when that has been read. Who has left it by then is left in peace. */
  private finish(text: string, leave: () => unknown): void {
    this.isOver = true;
    this.host.render();
    toast(text, "success", () => {
      if (this.host.released) this.refreshOpener();
      else leave();
    });
  }
}
