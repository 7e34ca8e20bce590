/** The approval of a bill in the ERP system: its trail, and the buttons that fit its status and the link it was opened by. */
import { nothing } from "lit-html";
import { type ErpApprovalAction, NO_DECISION, sendAction, tellFailure } from "#areas/erp/actions";
import { type ErpBill, type ErpBillKind, keyOf } from "#areas/erp/kind";
import { statusName } from "#areas/erp/status";
import { type ErpApprovalTrail, getTrail, trailView, withInitiator } from "#areas/erp/trail";
import type { Approval } from "#blocks/approval/billDetail";
import { changeState } from "#blocks/approval/changeState";
import { showApproveCommentPopup } from "#blocks/approval/commentPopup";
import { type ApproverMode, backToInbox, lookInInbox } from "#blocks/approval/inbox";
import { PELLORIN } from "#blocks/approval/settings";
import type { Decision } from "#blocks/approval/workflow";
import { rowsOf } from "#blocks/list/source";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import { mayHaveArrived } from "#core/saveReply";
import { reportFailure } from "#core/service";
import { appUser } from "#core/user";
import { fieldsOf } from "#core/utils";
import { ask, toast } from "#screen/dialogs";
import type { Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { type ActionButton, bottomBar, type Part, section } from "#screen/views";

/** Without `orderTaskType` the page is the owner's. */
export type BillDetailLink = Partial<ApproverMode> & { billId?: string };

export interface ErpApprovalSettings {
  /** Whether a bill that isn't free can be taken back; always by default. */
  offersTakeBack?: (status: string, link: BillDetailLink) => boolean;
  /** Taking back is refused once the trail has more rows. */
  maxTrailRows?: number;
  dictates?: boolean;
  /** The kind of the toast after a decision. */
  decidedToast?: "success" | "tips";
}

export class ErpApproval<Bill extends ErpBill> implements Approval {
  private bill?: Bill;
  private readonly steps: LoadedRecord<ErpApprovalTrail[]>;

  constructor(
    private readonly host: Page<BillDetailLink>,
    private readonly kind: ErpBillKind<Bill>,
    private readonly settings: ErpApprovalSettings & { reload: () => Promise<void> },
  ) {
    this.steps = loadedRecord(host, {
      load: () => getTrail(this.key, this.bill?.[this.kind.trailTypeField]),
      skeletonOnReload: true,
      lines: 2,
    });
  }

  show(bill: Bill): void {
    this.bill = bill;
    if (!this.isFree) void this.steps.load();
    this.host.render();
  }

  get controls() {
    return { menu: this.isFree && !this.host.query.orderTaskType };
  }

  readonly trail = {
    above: (): Part => (this.isTrailAbove ? this.trailView() : nothing),
    below: (): Part => (this.isTrailAbove ? nothing : this.trailView()),
  };

  bar(): Part {
    return bottomBar(this.buttons());
  }

  private get key(): string {
    return keyOf(this.kind, this.bill) || (this.host.query.billId ?? "");
  }

  private get status(): string {
    return statusName(this.kind.indentType, this.bill?.fstatusflag);
  }

  private get isFree(): boolean {
    return this.status === "自由";
  }

  private get isTrailAbove(): boolean {
    const sender = this.steps.value?.[0]?.sendername;
    return this.host.query.orderTaskType === "SEND" || (Boolean(sender) && sender === appUser().name);
  }

  private trailView(): Part {
    if (!this.bill || this.isFree || this.steps.value?.length === 0) return nothing;
    return section(
      "审批流程",
      this.steps.view((rows) => trailView(withInitiator(rows, this.kind.startNote))),
    );
  }

  private buttons(): ActionButton[] {
    const link = this.host.query;
    if (link.orderTaskType && link.orderTaskType !== "CHECK") return [];
    if (link.orderTaskType && link.orderDealType === "on")
      return [
        { text: "驳回", kind: "danger", onClick: () => this.decide("R") },
        { text: "同意", onClick: () => this.decide("Y") },
      ];
    if (this.isFree) return [{ text: "提交", onClick: () => this.submit() }];
    if (this.settings.offersTakeBack?.(this.status, link) === false) return [];
    return [
      { text: link.orderTaskType ? "取消审批" : "收回", kind: "plain", onClick: () => this.takeBack() },
    ];
  }

  private send(action: ErpApprovalAction): Promise<unknown> {
    return sendAction(this.kind, this.key, action);
  }

  /**
   * The owner may have withdrawn the bill, changed it and submitted it again. A decision names only the bill, so it
   * would hold for figures that the approver hasn't seen.
   */
  private async isCurrent(): Promise<boolean> {
    // Outside the write: if a read in a write gets no answer, the page reloads, here with new figures behind the popup.
    const latest = await this.host.runOwned(() => this.kind.load(this.key));
    const valuesOf = (part: object) => String(Object.values(fieldsOf(part, this.kind.decidedOn)));
    // The rows may come in another order.
    const decidedOn = (bill: Bill) => String([bill, ...rowsOf(bill.bvos)].map(valuesOf).sort());
    // If the bill has been deleted, the ERP system refuses the decision itself.
    if (!latest || decidedOn(latest) === decidedOn(this.bill!)) return true;
    await this.settings.reload();
    void toast("单据已在别处修改，请核对后再操作", "tips");
    return false;
  }

  private change(action: ErpApprovalAction): Promise<void> {
    // Only a free bill has been withdrawn: an approver's decision in the meantime changes its status, too.
    return changeState(
      () => this.send(action),
      this.settings.reload,
      () => this.isFree,
    );
  }

  private submit(): Promise<void> {
    return this.host.write(async () => {
      try {
        await this.change({ actiontype: "SAVE" });
      } catch (failure) {
        return reportFailure(failure, "提交失败:");
      }
      void toast("提交成功", "success");
      await goBack({ url: this.kind.pages.list, force: true });
    });
  }

  private takeBack(): Promise<void> {
    const action = { actiontype: "UNSAVE", ...NO_DECISION } as const;
    const isApprover = Boolean(this.host.query.orderTaskType);
    return this.host.write(async () => {
      if (!(await this.mayTakeBack()) || !(await ask(`确认收回您提交的${this.kind.name}？`, "温馨提示")))
        return;
      try {
        // An approver who revokes his decision may leave the bill's status as it is.
        await (isApprover ? this.send(action) : this.change(action));
      } catch (failure) {
        if (isApprover && mayHaveArrived(failure)) return lookInInbox("取消审批", "ERP");
        return void tellFailure(failure, "收回失败:");
      }
      void toast("收回成功", "success");
      await this.settings.reload();
    });
  }

  private async mayTakeBack(): Promise<boolean> {
    const { maxTrailRows } = this.settings;
    if (maxTrailRows === undefined) return true;
    if (!this.steps.value) await this.steps.load();
    const rows = this.steps.value;
    if (rows && rows.length <= maxTrailRows) return true;
    void toast(rows ? "下一节点已审批无法收回!" : "审批流程加载失败，请重试", "tips");
    return false;
  }

  private decide(approveresult: Decision): void {
    const { dictates, decidedToast = "tips" } = this.settings;
    let isUnclear = false;
    showApproveCommentPopup(this.host, approveresult, {
      dictates,
      isCurrent: () => this.isCurrent(),
      send: async (note) => {
        try {
          await this.send({ actiontype: "APPROVE", approveresult, checknote: note + PELLORIN });
        } catch (failure) {
          // A decision without an answer may have arrived, and sending it again might decide the bill's next step.
          isUnclear = mayHaveArrived(failure);
          if (!isUnclear) throw failure;
        }
      },
      failed: (failure) => void tellFailure(failure, "审批失败:"),
      done: async () => {
        if (isUnclear) return lookInInbox("此前的审批", "ERP");
        await toast("审批成功:", decidedToast);
        await backToInbox();
      },
    });
  }
}
