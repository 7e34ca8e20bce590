/** One terminal agreement with its approval or, from the inbox, the request to end one early. */
import { html, nothing, type TemplateResult } from "lit-html";
import {
  type Agreement,
  deleteAgreement,
  getAgreement,
  getStopBill,
  isCleared,
  type RejectRequest,
  requestRejection,
} from "#areas/agreements/agreement";
import { AGREEMENT_TABLES, HEAD } from "#areas/agreements/agreementBody";
import { agreementApproval, earlyTerminationApproval } from "#areas/agreements/approval";
import { storeContextOf } from "#areas/agreements/openAgreement";
import { Termination } from "#areas/agreements/termination";
import { hasOpenTask } from "#areas/terminals/approval";
import { type BillDetail, billDetail } from "#blocks/approval/billDetail";
import { openCommentPopup } from "#blocks/approval/commentPopup";
import { TemplateForm } from "#blocks/form/templateForm";
import {
  storeTerminalContext,
  type TerminalContext,
  terminalContext,
  terminalTemplate,
} from "#blocks/form/terminalContext";
import { settings } from "#core/config";
import type { Maybe } from "#core/nullable";
import { currentOrganization } from "#core/user";
import { ask, toast } from "#screen/dialogs";
import { minutefmt } from "#screen/helpers/dates";
import { Page } from "#screen/page";
import { goBack, openPage, refreshPage } from "#screen/stack";
import type { Part } from "#screen/views";

interface Opening {
  posId?: Maybe<string>;
  code?: Maybe<string>;
  selfPid?: string;
  fromPageUrl?: string;
  /** From the inbox: the process of the card and, for a request to end an agreement, its id and task. */
  billType?: string;
  currentbussinessNo?: string;
  currenttaskId?: string;
}

const STATE_TEXTS = ["自由态", "审核中", "审核通过", "审核不通过"];
const EFFECT_TEXTS = ["待生效", "有效", "终止中", "已终止"];

const stateOf = ({ auditStatus }: Agreement): string => String(auditStatus);

/** The template shows these two fields as they come. */
const withTexts = (agreement: Agreement): object => ({
  ...agreement,
  state: agreement.auditStatus,
  auditStatus: STATE_TEXTS[Number.parseInt(stateOf(agreement), 10)] ?? "-",
  ext17: EFFECT_TEXTS[Number.parseInt(agreement.ext17 ?? "0", 10)] ?? agreement.ext17,
});

export default class POSAdjustDetailPage extends Page<Opening> {
  static override pageName = "POSAdjustDetail";

  private readonly isStopBill = this.query.billType === earlyTerminationApproval.process;
  /** Made once the terminal's context is known, which chooses the template. */
  private form?: TemplateForm;
  private context?: TerminalContext;
  private rejectRequest?: Maybe<RejectRequest>;
  private readonly termination = new Termination(this, () => this.refresh());

  private readonly bill: BillDetail<Agreement> = billDetail(this, {
    title: this.isStopBill ? "协议终止申请单" : "终端协议申请单",
    approval: this.isStopBill ? earlyTerminationApproval : agreementApproval,
    ownerId: this.query.posId ?? "",
    load: () => this.load(),
    onLoad: (agreement) => this.show(agreement),
    approvalBill: ({ code, auditStatus }) => ({ id: this.billId, code, state: auditStatus }),
    list: "pages/posadjustlist",
    returnQuery: { selfPid: this.query.selfPid },
    approverBack: "plain",
    edit: (agreement) =>
      this.openForm(agreement, { fromPageUrl: "pages/posadjustdetail", selfPid: this.query.selfPid }),
    delete: {
      confirm: (agreement) => this.confirmDeletion(agreement),
      send: deleteAgreement,
      back: () => this.backToLists(),
    },
    // A request to end the agreement is no agreement: its id would edit and delete the wrong record.
    hasMenu: (_, offered) => offered && !this.isStopBill,
    whyBound: () => {
      const { auditStatus, ext17 } = this.bill.record.value ?? {};
      return String(auditStatus) === "2" && String(ext17) === "1" ? "协议已终审，不可取消审批!" : undefined;
    },
    withdrawRefused: () => this.askForRejection(),
  });

  private get billId(): string {
    return this.isStopBill ? (this.query.currentbussinessNo ?? "") : this.bill.id;
  }

  override pageInit(): void {
    if (this.isStopBill) this.bill.approval.taskId = this.query.currenttaskId ?? this.bill.approval.taskId;
  }

  /** Another agreement that was opened over this page has stored the context of its own terminal. */
  override afterFromPageBack(): void {
    if (this.context) storeTerminalContext(this.context);
  }

  override async refresh(): Promise<void> {
    // The service may have dropped an agreement whose resubmission failed. This page then holds its last copy.
    if (!isCleared(this.bill.record.value ?? {})) await this.bill.record.load();
  }

  private async load(): Promise<Agreement> {
    const agreement = await (this.isStopBill ? getStopBill : getAgreement)(this.billId);
    if (Object.keys(terminalContext()).length === 0) await storeContextOf(agreement);
    this.context ??= terminalContext();
    return agreement;
  }

  private show(agreement: Agreement): void {
    this.form ??= new TemplateForm(this, {
      busiObject: HEAD,
      templateType: "mob-detail",
      ...terminalTemplate(),
      organizationId: currentOrganization().organizationId,
      tables: AGREEMENT_TABLES,
    });
    this.rejectRequest = this.isStopBill ? undefined : agreement;
    void this.form.show(withTexts(agreement));
    void this.checkOpenTask();
  }

  /** A link from an old message may lead to a task that is done. */
  private async checkOpenTask(): Promise<void> {
    if (await hasOpenTask(this.billId).catch(() => true)) return;
    this.bill.approval.mayDecide = false;
    this.render();
  }

  view(): TemplateResult {
    const { record, approval } = this.bill;
    const agreement = record.value ?? {};
    return this.bill.view(
      () => [this.rejectRequestView(), this.form?.view()],
      { text: "重新提交", hidden: !this.mayResubmit(agreement), onClick: () => this.resubmit(agreement) },
      {
        text: "提前终止",
        kind: "danger",
        hidden: !this.mayEnd(agreement),
        onClick: () => this.termination.begin(agreement, approval.taskId),
      },
    );
  }

  private rejectRequestView(): Part {
    const { applyReject, rejectPerson, rejectTime } = this.rejectRequest ?? {};
    if (!applyReject) return nothing;
    return html`<div class="reject-request">
      <p>申请驳回人：${rejectPerson}</p>
      <p>申请驳回时间：${minutefmt(rejectTime)}</p>
      <p>申请驳回原因：${applyReject}</p>
    </div>`;
  }

  private mayResubmit(agreement: Agreement): boolean {
    const { isMine, steps } = this.bill.approval.trail;
    return !this.isStopBill && isMine === true && steps.length > 0 && ["1", "3"].includes(stateOf(agreement));
  }

  private mayEnd(agreement: Agreement): boolean {
    const isEnding = this.termination.hasStarted || [2, 3].includes(Number(agreement.effectiveStatus));
    const isApprover = ["pending", "done"].includes(this.bill.approval.mode);
    return !this.isStopBill && !isApprover && !isEnding && stateOf(agreement) === "2";
  }

  /**
   * Resubmitting drops the old agreement, so first check that it hasn't been approved meanwhile. One that has been dropped
   * already can no longer be loaded.
   */
  private resubmit(shown: Agreement): Promise<void> {
    const open = (agreement: Agreement) =>
      this.openForm(agreement, {
        fromPageUrl: "pages/submit_posadjustdetail",
        selfPid: agreement.ext27 === settings.groupPurchaseChannelId ? "217" : "202",
        processInstanceIds: [this.bill.approval.trail.steps.at(-1)?.processInstanceId],
      });
    return isCleared(shown) ? open(shown) : this.bill.withLatest(shown, open);
  }

  private openForm(
    editDTO: Agreement,
    query: { fromPageUrl: string; selfPid?: string; processInstanceIds?: Maybe<string>[] },
  ): Promise<void> {
    return openPage("pages/posadjustgrade", {
      ...query,
      editDTO,
      editFlag: true,
      organzationId: editDTO.organizationId,
      terminalStoreId: editDTO.terminalid,
      canalTypeId: editDTO.ext27,
    });
  }

  private async confirmDeletion(agreement: Agreement): Promise<boolean> {
    if (stateOf(agreement) === "0") return ask("确认删除该协议吗？", "温馨提示");
    void toast("该协议不是自由态，无法删除", "error");
    return false;
  }

  private backToLists(): Promise<boolean> {
    for (const list of ["pages/posadjustlist", "pages/clienteleSearch", "pages/examineSubmit"] as const)
      refreshPage(list);
    return goBack();
  }

  private askForRejection(): void {
    openCommentPopup(this, {
      title: "当前协议已无法收回，可在下方填写详细原因，申请审批人驳回此协议。",
      send: async (reason) => {
        const saved = await requestRejection(
          this.bill.id,
          reason,
          this.bill.record.value?.applicantName ?? "",
        );
        this.rejectRequest = saved?.rejectTime && saved.rejectPerson ? saved : undefined;
      },
      done: () => {
        void toast("申请驳回提交成功", "success");
        this.render();
      },
    });
  }
}
