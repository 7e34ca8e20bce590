/** One terminal, for its salesperson and, with a bill that asks to disable it, for the approver. */
import { html, type TemplateResult } from "lit-html";
import { terminalActions } from "#areas/terminals/actions";
import { disablingApproval, findTask, hasTask } from "#areas/terminals/approval";
import { AttachmentEntry } from "#areas/terminals/attachmentEntry";
import { disableRequestView } from "#areas/terminals/disableRequest";
import { isTerminalModule, terminalModule } from "#areas/terminals/modules";
import { getTerminal, isEnabled, type Terminal } from "#areas/terminals/terminal";
import { terminalView } from "#areas/terminals/terminalView";
import { showWay } from "#areas/terminals/way";
import { type BillDetail, billDetail } from "#blocks/approval/billDetail";
import { asText } from "#core/texts";
import { samePage } from "#screen/address";
import type { PagePath } from "#screen/links";
import { Page } from "#screen/page";
import { goBack } from "#screen/stack";

interface Opening {
  posId?: string;
  /** The terminal's id in the links of messages and of the inbox. */
  busiBillParam?: string;
  code?: string;
  selfPid?: string;
  fromPageUrl?: string;
  fromPageTag?: string;
  /** Opened from a visit. */
  isvisit?: boolean;
  /** "01" after the form has saved the terminal. */
  backtType?: string;
}

const LIST = "pages/posterminal";

/** Back returns to these pages as they were left; from any other page it leads to the list. */
const RETURNED_TO = [
  ...["clienteleSearch", "home", "informationMessDetail", "examineSubmit", "referVisitCustomer"],
  ...["vhactivityposdetail", "vhpatrolReferposdetail", "patrolRefer", "posadjustlist", "posterminal"],
].map((name) => `pages/${name}`);

export default class POSTerminalDetailPage extends Page<Opening> {
  static override pageName = "POSTerminalDetail";

  private readonly bill: BillDetail<Terminal> = billDetail(this, {
    title: "终端详情",
    approval: disablingApproval,
    load: (baseId) => this.load(baseId),
    onLoad: (terminal) => void this.askForTask(terminal),
    approvalBill: ({ id, baseId, code, state }) => ({ id: baseId, code, state, busiBillParam: id }),
    list: LIST,
    actions: (terminal) => {
      const actions = Object.entries(terminalActions(this, terminal, this.bill.record));
      return Object.fromEntries(actions.map(([name, act]) => [name, this.attachments.savedFirst(act)]));
    },
    ownerBack: () => this.ownerBack(),
    returnQuery: { selfPid: this.query.selfPid },
    decided: this.isFrom(LIST) ? () => goBack({ url: LIST, force: true }) : undefined,
  });
  private readonly attachments = new AttachmentEntry(this, () => this.bill.record.load());

  /** The list and the search don't know the task's id, so it is looked up; a failure here needs no toast. */
  override async pageInit(): Promise<void> {
    if (!this.isFrom(LIST, "pages/clienteleSearch")) return;
    const taskId = await findTask(this.query.code ?? "").catch(() => undefined);
    if (taskId) this.bill.approval.taskId = taskId;
  }

  /**
   * The service answers the `baseId` and `state` of the reader's own business unit. The request that a link from the inbox
   * names may be another unit's.
   */
  private async load(baseId: string): Promise<Terminal> {
    const terminal = await getTerminal(this.query.posId || this.query.busiBillParam || "");
    const base = terminal.terminalBases?.find(({ id }) => asText(id) === asText(baseId));
    return base ? { ...terminal, baseId, state: base.state } : terminal;
  }

  private isFrom(...pages: PagePath[]): boolean {
    return pages.some((page) => samePage(this.query.fromPageUrl, page));
  }

  /** An approver can decide here, however the page was opened. */
  private async askForTask(terminal: Terminal): Promise<void> {
    const { approval } = this.bill;
    const mayDecide = await hasTask(terminal);
    // A link from what is done names a task of an earlier request.
    const isTaskKnown = approval.taskId && approval.mode !== "done";
    if (mayDecide && !isTaskKnown) approval.taskId = await findTask(terminal.code ?? "");
    approval.mayDecide = mayDecide;
    this.render();
  }

  view(): TemplateResult {
    return this.bill.view(
      (terminal) => html`
        ${disableRequestView(terminal, this.bill.approval)}
        ${terminalView(terminal, {
          photoTitle: terminalModule(this.query.selfPid).photo,
          showWay: () => showWay({ ...terminal, signAddress: terminal.address }),
        })}
        ${this.attachments.view(terminal, this.bill.hasMenu && isEnabled(terminal))}`,
    );
  }

  private ownerBack(): Promise<unknown> {
    const { fromPageUrl = "", fromPageTag, isvisit, selfPid } = this.query;
    const isOverOpener =
      isvisit ||
      fromPageTag === "customerMap" ||
      isTerminalModule(selfPid) ||
      RETURNED_TO.some((page) => fromPageUrl.includes(page));
    return isOverOpener ? goBack() : goBack({ url: LIST, force: true });
  }
}
