/**
 * The detail page of an application, a policy or a summary: a head, tabs for basic information, components and fees,
 * attachments, and the approval. Each of the three pages is one set of `HubSettings`; see
 * `pages/mkma/activityApplyDetail.ts`. The page calls `reloadFigures()` whenever it is shown again, so the figures
 * don't depend on how the user came back.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { keyed } from "lit-html/directives/keyed.js";
import { type Activity, isFreeBill, isLocked, withDayTexts } from "#areas/activities/activity";
import type { Fee } from "#areas/activities/fee";
import { AttachmentGroups, type AttachmentSettings } from "#areas/activities/hub/attachmentGroups";
import { ComponentCards, type ComponentSettings } from "#areas/activities/hub/componentCards";
import { type FeeSettings, feeSection } from "#areas/activities/hub/feeSection";
import { hubHead } from "#areas/activities/hub/views";
import { type BillDetail, billDetail, type DetailSettings } from "#blocks/approval/billDetail";
import type { ApprovalSettings } from "#blocks/approval/settings";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import { constant } from "#core/constant";
import type { Maybe } from "#core/nullable";
import { isUploadingPhoto } from "#phone/photos/uploadImage";
import { confirmCaution } from "#screen/dialogs";
import type { Page } from "#screen/page";
import { type ActionButton, content, emptytip, type Part, tabStrip } from "#screen/views";

const TABS = { tab1: "基本信息", tab2: "相关信息", tab3: "费用", tab4: "附件" };
type Tab = keyof typeof TABS;

type BillSettings = "title" | "ownerId" | "load" | "actions" | "ownerBack" | "approverBack";

export interface HubSettings<R> extends Pick<DetailSettings<R>, BillSettings> {
  approval: ApprovalSettings;
  /** Offered while the record is free. */
  delete: { send: (record: R) => Promise<unknown>; back: "previous" | (() => unknown) };
  /** The tab to open with, such as "tab2". */
  tab?: string;
  basicInfo: (record: R) => Part;
  components: ComponentSettings<R>;
  fees: FeeSettings<R>;
  attachments: AttachmentSettings<R>;
  /** They follow the approval's own in the bottom bar. */
  buttons?: (record: R, tab: Tab) => ActionButton[];
}

/** `applyBaseId`: a summary's application, which the workflow wants to know when a task is taken back. */
type HubRecord = Activity & { applyBaseId?: Maybe<string> };

export class ActivityHub<R extends HubRecord> {
  readonly bill: BillDetail<R>;
  private readonly fees: LoadedRecord<Fee[]>;
  private readonly components: ComponentCards<R>;
  private readonly attachments: AttachmentGroups<R>;
  private tab: Tab;

  constructor(
    private readonly host: Page<object>,
    private readonly settings: HubSettings<R>,
  ) {
    this.tab = settings.tab === "tab2" || settings.tab === "tab3" ? settings.tab : "tab1";
    this.bill = billDetail<R>(host, {
      ...settings,
      list: "pages/mkma/activityApplyList",
      load: async (id) => withDayTexts(await settings.load(id)),
      onLoad: (record) => this.show(record),
      approvalBill: (record) => ({
        id: record.id,
        code: record.billCode,
        state: record.approveStatus,
        processKey: record.processDefinitionKey,
        recordId: record.applyBaseId,
      }),
      delete: { ...settings.delete, isOffered: isFreeBill, confirm: () => confirmCaution("确认删除？") },
    });
    this.components = new ComponentCards(host, settings.components);
    this.attachments = new AttachmentGroups(host, settings.attachments);
    this.fees = loadedRecord(host, {
      load: async () => this.record && settings.fees.load(this.record),
      // Hides the edit link until the new rows are there.
      skeletonOnReload: true,
    });
  }

  get record(): R | undefined {
    return this.bill.record.value;
  }

  reloadFigures(): void {
    if (!this.record) return;
    this.components.reloadFigures();
    void this.fees.load();
  }

  /** Opens a form with the record as it is now. */
  async edit(openForm: (record: R) => Promise<void>): Promise<void> {
    // While a picture is uploading, the form stays closed: its save reloads this page, which would lose the picture.
    if (!isUploadingPhoto()) await this.bill.record.withLatest(openForm, (latest) => !isLocked(latest));
  }

  private show(record: R): void {
    this.attachments.show(record);
    this.components.show(this.asShown(record));
    void this.fees.load();
  }

  /** An approver can't edit a bill that was rejected or withdrawn: to him, the tabs show it as still in approval. */
  private asShown(record: R): R {
    const { mode } = this.bill.approval;
    const isApprover = mode === "pending" || mode === "done";
    if (!isApprover || isLocked(record)) return record;
    return { ...record, approveStatus: constant.APPROVESTATUS.APPROVING };
  }

  view(): TemplateResult {
    const { bill, record, tab } = this;
    // The key makes each tab start at its top, wherever the last one was scrolled to.
    const body = keyed(tab, content(bill.record.view((loaded) => this.tabView(this.asShown(loaded)))));
    return html`
      ${bill.navbar()}
      ${record ? [hubHead(record), this.tabs(record)] : nothing}
      ${body}
      ${record && bill.approval.bar(...(this.settings.buttons?.(record, tab) ?? []))}`;
  }

  private tabs(record: R): Part {
    const hasFourth = this.settings.attachments.hasTab?.(record);
    const keys = (Object.keys(TABS) as Tab[]).filter((key) => key !== "tab4" || hasFourth);
    return tabStrip(
      keys.map((key) => ({ key, text: TABS[key] })),
      this.tab,
      (tab) => this.choose(tab),
    );
  }

  private choose(tab: Tab): void {
    this.tab = tab;
    if (tab === "tab3") void this.fees.load();
    this.host.render();
  }

  private tabView(record: R): Part {
    if (this.tab === "tab2") return this.components.view(record, this.fees.value);
    if (this.tab === "tab3") return this.feesView(record);
    if (this.tab === "tab4") return this.attachments.view(record);
    const { trail } = this.bill.approval;
    const attachments = this.settings.attachments.hasTab?.(record) ? nothing : this.attachments.view(record);
    return [trail.above(), this.settings.basicInfo(record), attachments, trail.below()];
  }

  private feesView(record: R): Part {
    const { fees: settings } = this.settings;
    const { component, edit: openForm } = settings;
    const edit = openForm && (() => this.fees.withLatest((fees) => openForm(record, fees)));
    const section = () => this.fees.view((fees) => feeSection(record, fees, { ...settings, edit }));
    if (!component) return section();
    return this.components.codes.view((codes) => (codes.includes(component) ? section() : emptytip()));
  }
}
