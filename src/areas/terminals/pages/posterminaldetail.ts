/** One terminal, for its salesperson and, with a bill that asks to disable it, for the approver. */
import { html, type TemplateResult } from "lit-html";
import { openTerminalMenu } from "#areas/terminals/actions";
import { disablingApproval, findTask, hasTask } from "#areas/terminals/approval";
import { AttachmentEntry } from "#areas/terminals/attachmentEntry";
import { isTerminalModule, terminalModule } from "#areas/terminals/modules";
import { getTerminal, isEnabled, type Terminal } from "#areas/terminals/terminal";
import { terminalView } from "#areas/terminals/terminalView";
import { showWay } from "#areas/terminals/way";
import { ApprovalBlock } from "#blocks/approval/approvalBlock";
import { showListOf } from "#blocks/approval/inbox";
import { Retry } from "#blocks/list/retry";
import { reportFailure } from "#core/service";
import { samePage } from "#screen/address";
import { Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { content, navbar, skeletonRows } from "#screen/views";

interface Opening {
  posId?: string;
  code?: string;
  selfPid?: string;
  fromPageUrl?: string;
  fromPageTag?: string;
  /** Opened from a visit. */
  isvisit?: boolean;
}

const LIST = "pages/posterminal";

/** These want the user back as they were left; everybody else comes out at the list. */
const RETURNED_TO = [
  ...["clienteleSearch", "home", "informationMessDetail", "examineSubmit", "referVisitCustomer"],
  ...["vhactivityposdetail", "vhpatrolReferposdetail", "patrolRefer", "posadjustlist"],
].map((name) => `pages/${name}`);

export default class POSTerminalDetailPage extends Page<Opening> {
  static override pageName = "POSTerminalDetail";

  private terminal?: Terminal;
  private hasFailed = false;
  private readonly retry = new Retry(this, () => void this.pageGetDetail());
  private readonly attachments = new AttachmentEntry(this, () => this.pageGetDetail());
  private readonly approval = new ApprovalBlock(this, disablingApproval, {
    reload: () => this.pageGetDetail(),
    returnQuery: { selfPid: this.query.selfPid },
    ...(this.isFrom(LIST) && { decided: () => goBack({ url: LIST, force: true }) }),
  });

  override async pageInit(): Promise<void> {
    if (this.isFrom(LIST, "pages/clienteleSearch")) void this.findTask();
    await this.pageGetDetail();
  }

  override afterFromPageBack(): void {
    if (this.terminal) this.attachments.take(this.terminal, this.handedBack);
  }

  private isFrom(...pages: string[]): boolean {
    const { fromPageUrl } = this.query;
    return fromPageUrl !== undefined && pages.some((page) => samePage(page, fromPageUrl));
  }

  /* ---------- Loading ---------- */

  async pageGetDetail(): Promise<void> {
    const id = this.query.posId || this.page.addressQuery["busiBillParam"] || "";
    this.hasFailed = false;
    this.render();
    try {
      const terminal = await getTerminal(id);
      this.terminal = terminal;
      const { baseId, code, state } = terminal;
      this.approval.show({
        id: baseId ?? "",
        code: code ?? "",
        state,
        busiBillParam: terminal.id ?? undefined,
      });
      void this.askForTask(terminal);
    } catch (failure) {
      this.terminal = undefined;
      this.hasFailed = true;
      reportFailure(failure);
    }
    this.render();
  }

  /** Who has to decide on the terminal can do so here, however the page was opened. */
  private async askForTask(terminal: Terminal): Promise<void> {
    const mayDecide = await hasTask(terminal);
    if (terminal !== this.terminal) return;
    this.approval.mayDecide = mayDecide;
    this.render();
  }

  /** Lists and searches know of no task; without one nobody has to be told. */
  private async findTask(): Promise<void> {
    const taskId = await findTask(this.query.code ?? "").catch(() => undefined);
    if (taskId) this.approval.taskId = taskId;
  }

  /* ---------- The view ---------- */

  view(): TemplateResult {
    const { terminal, approval } = this;
    const openMenu = () =>
      openTerminalMenu(terminal!, { fromPageUrl: this.page.url, selfPid: this.query.selfPid });
    const more = { ...approval.menuButton(openMenu), hidden: !this.mayEdit };
    return html`
      ${navbar({ title: "终端详情", right: [more] })}
      ${content(terminal ? this.terminalView(terminal) : this.hasFailed ? this.retry.block() : skeletonRows(5))}
      ${terminal && approval.bar()}`;
  }

  private terminalView(terminal: Terminal): TemplateResult {
    const { trail } = this.approval;
    return html`
      ${trail.above()}
      ${terminalView(terminal, {
        photoTitle: terminalModule(this.query.selfPid).photo,
        showWay: () => showWay({ ...terminal, signAddress: terminal.address }),
      })}
      ${this.attachments.view(terminal, this.mayEdit)}
      ${trail.below()}`;
  }

  /** A terminal that is out of service or about to go can't be changed. */
  private get mayEdit(): boolean {
    return this.terminal !== undefined && isEnabled(this.terminal) && this.approval.controls.menu;
  }

  /* ---------- The way back ---------- */

  override pageBackAction(): void {
    const { fromPageUrl = "", fromPageTag, isvisit, selfPid } = this.query;
    const isWanted =
      showListOf(this.page) ||
      isvisit ||
      fromPageTag === "customerMap" ||
      RETURNED_TO.some((page) => fromPageUrl.includes(page));
    if (isWanted) void goBack();
    else if (isTerminalModule(selfPid) || this.isFrom(LIST)) void goBack({ query: { selfPid } });
    else void goBack({ url: LIST, force: true });
  }
}
