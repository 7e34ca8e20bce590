/**
 * The approval inbox: tasks to approve and bills the user has submitted, pending and done, in the platform's workflow
 * and in the ERP system. The list last shown is remembered after the page is left.
 */
import { html, type TemplateResult } from "lit-html";
import { inboxFilter } from "#areas/approvals/inboxFilter";
import {
  orderListCardERPSENDTemp,
  orderListCardERPTemp,
  orderListCardPlatSendTemp,
  orderListCardPlatTemp,
} from "#areas/approvals/taskRows";
import { listErpTasks, listPlatTasks, openBill, taskKey } from "#areas/approvals/tasks";
import { type ApproverMode, inboxMode, showInInbox } from "#blocks/approval/inbox";
import type { FilterData } from "#blocks/filter/field";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { filterButton } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { cache } from "#core/cache";
import { toast } from "#screen/dialogs";
import { titleMenu } from "#screen/menus";
import { Page } from "#screen/page";
import { content, navbar, tabStrip } from "#screen/views";

interface Opening {
  from?: string;
  /** Set on return from a decision: restore the previous filter. */
  runApprove?: string;
}

const DEALS = {
  CHECK: { on: "待办", off: "已办" },
  SEND: { on: "未完成", off: "已完成" },
};
const SYSTEMS: { key: ApproverMode["orderSystemType"]; text: string }[] = [
  { key: "plat", text: "平台单据" },
  { key: "ERP", text: "ERP单据" },
];
const TASKS: { key: ApproverMode["orderTaskType"]; text: string }[] = [
  { key: "CHECK", text: "我审批的" },
  { key: "SEND", text: "我提交的" },
];

const SAVED_FILTER = "storageSearchParams";
const NOTHING_FOUND = "没有检索出数据！";

export default class ExamineSubmitPage extends Page<Opening> {
  private mode = inboxMode();
  private conditions?: FilterData;
  private readonly filters = { CHECK: this.filterFor("CHECK"), SEND: this.filterFor("SEND") };

  private readonly lists = {
    plat: pagedList(this, {
      load: () => listPlatTasks(this.mode, this.conditionsInForce()),
      row: (task) => ({
        ...(this.isApprover ? orderListCardPlatTemp : orderListCardPlatSendTemp)(task),
        onClick: () => openBill(task, this.mode, this.page.url),
      }),
      key: taskKey,
      end: "never",
      endToast: "没有更多数据了",
    }),
    ERP: pagedList(this, {
      load: () => listErpTasks(this.mode, this.conditionsInForce()),
      row: (task) => ({
        ...(this.isApprover ? orderListCardERPTemp : orderListCardERPSENDTemp)(task),
        onClick: () => openBill(task, this.mode, this.page.url),
      }),
      key: taskKey,
      end: "never",
      endToast: "没有更多数据了",
      emptyToast: NOTHING_FOUND,
    }),
  };

  /** An inbox that is opened afresh has no filter, so a later decision must not restore an earlier one. */
  override pageInit(): void {
    if (this.query.runApprove !== "runApprove") cache.del(SAVED_FILTER);
  }

  override refresh(): void {
    void this.list.refresh();
  }

  private get isApprover(): boolean {
    return this.mode.orderTaskType === "CHECK";
  }
  private get list() {
    return this.lists[this.mode.orderSystemType];
  }

  view(): TemplateResult {
    const { orderTaskType, orderDealType, orderSystemType } = this.mode;
    return html`
      ${navbar({
        title: "",
        center: titleMenu({
          entries: DEALS[orderTaskType],
          chosen: orderDealType,
          choose: (deal) => this.show({ orderDealType: deal }),
        }),
        right: [filterButton({ isSet: this.isFiltered, show: () => this.filters[orderTaskType].show() })],
      })}
      ${tabStrip(SYSTEMS, orderSystemType, (system) => this.show({ orderSystemType: system }), "inbox-systems")}
      ${content(this.list.view(), "inbox")}
      <footer class="inbox-tasks">${tabStrip(TASKS, orderTaskType, (task) =>
        this.show({ orderTaskType: task, orderDealType: "on" }),
      )}</footer>`;
  }

  /** The filter is kept when the list is switched. */
  private show(change: Partial<ApproverMode>): void {
    this.mode = { ...this.mode, ...change };
    showInInbox(this.mode);
    void this.list.restart();
  }

  /* ---------- The filter ---------- */

  private get isFiltered(): boolean {
    return Object.keys(this.conditions ?? {}).length > 0;
  }

  /** Keeps the filter for approvers who work through a filtered list. */
  private conditionsInForce(): FilterData | undefined {
    const comesBack = this.query.runApprove === "runApprove" && this.isWaiting;
    if (comesBack) this.conditions = cache.get<FilterData>(SAVED_FILTER) ?? this.conditions;
    return this.isFiltered ? this.conditions : undefined;
  }

  private get isWaiting(): boolean {
    return this.isApprover && this.mode.orderDealType === "on";
  }

  private filterFor(type: ApproverMode["orderTaskType"]): Filter {
    return listFilter(this, inboxFilter(type), () => this.applyFilter(this.filters[type].getFilterData()));
  }

  private async applyFilter(conditions: FilterData): Promise<void> {
    this.conditions = conditions;
    if (this.isWaiting) cache.set(SAVED_FILTER, this.conditions);
    const { list } = this;
    await list.reloadFromTop();
    if (list.isEmpty && !list.failed && list === this.lists.plat) toast(NOTHING_FOUND);
  }
}
