/**
 * The detail page of a bill in approval: it loads the bill, shows the trace and the approval buttons, and has the
 * edit and delete menu and the way back. The page only adds what the bill looks like:
 *
 *     private readonly bill = billDetail(this, {
 *       title: "客户移交单",
 *       approval: transferApproval,
 *       ownerId: this.query.customerId,
 *       load: getTransfer,
 *       list: "pages/clientTransferApply",
 *       edit: (bill) => openPage("pages/clientTransferAdd", { clientTransferData: bill }),
 *       delete: { send: deleteTransfer },
 *     });
 *     view() {
 *       return this.bill.view((bill) => section(bill.code, fact("备注", bill.remark)));
 *     }
 *
 * A page with its own layout, such as tabs, combines `navbar()`, `record.view(…)`, `approval.trail` and
 * `approval.bar()` itself. Bills outside the platform's workflow pass their own `Approval` to `new BillDetail`.
 */

import { html, type TemplateResult } from "lit-html";
import { type ApprovalBill, ApprovalBlock, type ApprovalOptions } from "#blocks/approval/approvalBlock";
import { backToInbox, showListOf } from "#blocks/approval/inbox";
import type { ApprovalSettings } from "#blocks/approval/settings";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import { asText } from "#core/texts";
import { samePage } from "#screen/address";
import { ask, toast } from "#screen/dialogs";
import { report } from "#screen/failures";
import type { PageUrl } from "#screen/links";
import { askMenu } from "#screen/menus";
import type { Page } from "#screen/page";
import { goBack, previousPage, refreshPage } from "#screen/stack";
import { type ActionButton, content, navbar, type Part } from "#screen/views";

export interface DetailSettings<R> {
  title: string | ((bill?: R) => Part);
  /** The bill's id when its owner opens it. A `billId` in the address takes its place. */
  ownerId?: string;
  load: (id: string) => Promise<R | null | undefined>;
  onLoad?: (bill: R) => void;
  /** The owner's list of these bills. */
  list: PageUrl;

  /**
   * The menu has "编辑", then `actions` by their text (leave one out with `false`), then "删除". The first and the last get
   * the bill as it is stored now.
   */
  edit?: (bill: R) => unknown;
  actions?: (bill: R) => Record<string, (() => unknown) | false>;
  delete?: DeleteSettings<R>;
  /** Overrules whether the menu is shown; `offered` is what the mode and the bill's state say. */
  hasMenu?: (bill: R, offered: boolean) => boolean;

  /** Back for the owner: to the previous page (default), to the reloaded `list`, or the page's own way. */
  ownerBack?: "previous" | "list" | (() => unknown);
  /**
   * Back from an approver's link. "previous" (default) and "inbox" (reloaded) both store the inbox list that the
   * link names; "plain" goes to the previous page without storing it.
   */
  approverBack?: "previous" | "inbox" | "plain";
}

export interface DeleteSettings<R> {
  send: (bill: R) => Promise<unknown>;
  /** Whether the menu has the entry; always by default. */
  isOffered?: (bill: R) => boolean;
  /** Resolves with whether to go on. Asks "确认删除此单据？" by default. */
  confirm?: (bill: R) => boolean | Promise<boolean>;
  /** "删除成功" by default; "" for no toast. */
  doneText?: string;
  /** Tells a failure in the page's own words. */
  failed?: (failure: unknown) => void;
  /** To the reloaded `list` (default), or to the previous page, which is refreshed. */
  back?: "list" | "previous" | (() => unknown);
}

/** What the page needs of a bill's approval. */
export interface Approval {
  readonly controls: { menu: boolean };
  readonly trail: { above(): Part; below(): Part };
  bar(...more: ActionButton[]): Part;
}

export class BillDetail<R extends object, A extends Approval = ApprovalBlock> {
  readonly record: LoadedRecord<R>;

  constructor(
    private readonly host: Page<object>,
    private readonly settings: DetailSettings<R> & { stateOf: (bill: R) => unknown },
    readonly approval: A,
  ) {
    this.record = loadedRecord(host, {
      load: () => settings.load(this.id),
      onLoad: (bill) => settings.onLoad?.(bill),
    });
    host.refresh ??= () => void this.record.load();
    host.addBackDefaults(() => ({ action: () => this.back() }));
  }

  get id(): string {
    return this.host.page.addressQuery["billId"] || this.settings.ownerId || "";
  }

  /** The whole page. `buttons` follow the approval's own in the bottom bar. */
  view(body: (bill: R) => Part, ...buttons: ActionButton[]): TemplateResult {
    const { record, approval } = this;
    return html`
      ${this.navbar()}
      ${content(record.view((bill) => [approval.trail.above(), body(bill), approval.trail.below()]))}
      ${record.value && approval.bar(...buttons)}`;
  }

  navbar(): TemplateResult {
    const { title } = this.settings;
    const more = { icon: "more", label: "更多操作", hidden: !this.hasMenu, onClick: () => this.openMenu() };
    return navbar({ title: typeof title === "string" ? title : title(this.record.value), right: [more] });
  }

  get hasMenu(): boolean {
    const { value: bill, isLoading } = this.record;
    // During a reload the shown bill may be out of date, and an edit would start from it.
    if (!bill || isLoading || this.menu(bill).length === 0) return false;
    const offered = this.approval.controls.menu;
    return this.settings.hasMenu?.(bill, offered) ?? offered;
  }

  private menu(bill: R): [text: string, run: () => unknown][] {
    const { edit, actions, delete: deletion } = this.settings;
    const entries = {
      ...(edit && { 编辑: () => this.withLatest(bill, edit) }),
      ...actions?.(bill),
      ...(deletion && deletion.isOffered?.(bill) !== false && { 删除: () => this.delete(bill, deletion) }),
    };
    return Object.entries(entries).flatMap(([text, run]) => (run ? [[text, run]] : []));
  }

  private async openMenu(): Promise<void> {
    const menu = new Map(this.menu(this.record.value!));
    const chosen = await askMenu([...menu.keys()].map((text) => [text, text] as const));
    if (chosen) await menu.get(chosen)?.();
  }

  /** Somebody may have submitted the bill since it was loaded. */
  withLatest(shown: R, act: (latest: R) => unknown): Promise<void> {
    const stateOf = (bill: R) => asText(this.settings.stateOf(bill));
    return this.record.withLatest(act, (latest) => stateOf(latest) === stateOf(shown));
  }

  private async delete(bill: R, settings: DeleteSettings<R>): Promise<void> {
    const { send, confirm = () => ask("确认删除此单据？"), doneText = "删除成功", back = "list" } = settings;
    if (!(await confirm(bill))) return;
    await this.withLatest(bill, async (latest) => {
      try {
        await send(latest);
      } catch (failure) {
        return (settings.failed ?? report)(failure);
      }
      void toast(doneText, "success");
      const opener = previousPage();
      if (back === "previous" && opener) refreshPage(opener.url);
      await this.leave(back);
    });
  }

  /** The way back, for a page whose `backRule` uses it for the button only. */
  back(): unknown {
    const { ownerBack = "previous", approverBack = "previous" } = this.settings;
    const { page } = this.host;
    if (!page.addressQuery["orderTaskType"]) return this.leave(ownerBack);
    if (approverBack !== "plain") showListOf(page);
    return approverBack === "inbox" ? backToInbox() : goBack();
  }

  private leave(way: "previous" | "list" | (() => unknown)): unknown {
    if (typeof way === "function") return way();
    return way === "list" ? goBack({ url: this.settings.list, force: true }) : goBack();
  }
}

interface PlatformSettings<R> extends DetailSettings<R>, Omit<ApprovalOptions, "reload" | "unlessChanged"> {
  approval: ApprovalSettings;
  /** How the workflow knows the bill. Needed unless the record's own `id`, `code` and `state` say it. */
  approvalBill?: (bill: R) => ApprovalBill;
}

export function billDetail<R extends object>(
  host: Page<object>,
  settings: PlatformSettings<R>,
): BillDetail<R> {
  const { approvalBill = (bill: R) => bill as ApprovalBill } = settings;
  const reload = () => {
    // A plain back must not show the bill's former state in the list. The approval refreshes the opener itself.
    if (!samePage(previousPage()?.url, settings.list)) refreshPage(settings.list);
    return detail.record.load();
  };
  const unlessChanged = (act: () => Promise<unknown>) => detail.withLatest(detail.record.value!, act);
  const approval = new ApprovalBlock(host, settings.approval, { ...settings, reload, unlessChanged });
  const onLoad = (bill: R) => {
    const described = approvalBill(bill);
    approval.show({ ...described, id: described.id ?? detail.id });
    settings.onLoad?.(bill);
  };
  const stateOf = (bill: R) => approvalBill(bill).state;
  const detail: BillDetail<R> = new BillDetail(host, { ...settings, onLoad, stateOf }, approval);
  return detail;
}
