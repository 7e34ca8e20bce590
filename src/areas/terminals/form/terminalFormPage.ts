/** The form that creates a terminal, takes over one that is on file, or edits one. Two pages show it. */
import { html, nothing, type TemplateResult } from "lit-html";
import { clashesWithOtherDealers, clashesWithTakenOver } from "#areas/terminals/form/categories";
import { kindRows, moreRows } from "#areas/terminals/form/detailRows";
import {
  districtLists,
  districtProblem,
  getDistrictStore,
  setDistrictStore,
} from "#areas/terminals/form/district";
import { DoorPhoto } from "#areas/terminals/form/doorPhoto";
import { type FormUser, TerminalDraft } from "#areas/terminals/form/draft";
import { PlaceRows } from "#areas/terminals/form/placeRows";
import { TerminalSaving } from "#areas/terminals/form/saving";
import { supplierSections } from "#areas/terminals/form/supplierSections";
import { isTerminalModule } from "#areas/terminals/modules";
import { getFileGroup, getTerminal, onlyDealer, type Terminal } from "#areas/terminals/terminal";
import { principal, recordSection, supplier } from "#areas/terminals/terminalView";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import type { DateInput } from "#core/dates";
import { currentOrganization, currentRole, type MarketArea, person } from "#core/user";
import { samePage } from "#screen/address";
import { alert, toast } from "#screen/dialogs";
import { report } from "#screen/failures";
import { Page } from "#screen/page";
import { goBack, previousPage, refreshPage, reloadPage } from "#screen/stack";
import { bottomBar, content, navbar, type Part } from "#screen/views";

export interface TerminalFormQuery {
  isNew?: string;
  /** The terminal to edit. */
  posDTO?: Terminal;
  fromPageUrl?: string;
  selfPid?: string;
  isFastAdd?: boolean;
  /** Set when the user is planning a visit, and goes on with that after the save. */
  referFromPageUrl?: string;
  plannedTime?: DateInput | null;
}

export interface TerminalFormSettings {
  isStandalone: boolean;
  selfPid?: string;
  marketArea?: MarketArea;
}

export const TERMINAL_LIST = "pages/posterminal";
const DETAIL = "pages/posterminaldetail";
const DEALER_ROLES = ["G13", "G30"];

const formUser = (marketArea?: MarketArea): FormUser => ({
  organizationId: currentOrganization().organizationId,
  personId: person().id,
  marketArea,
  dealer: DEALER_ROLES.includes(currentRole().roleCode ?? "") ? { id: person().ownerCustomerId } : undefined,
});

export abstract class TerminalFormPage extends Page<TerminalFormQuery> {
  protected abstract settings(): TerminalFormSettings;

  private readonly selfPid = this.settings().selfPid;
  private readonly isForGroups = this.selfPid === "216";
  private readonly opensNew = this.query.isNew === "true";

  private readonly form: PickerForm<Terminal> = new PickerForm<Terminal>(this, {
    sections: (row) => [
      [
        row.custom(this.photoTitle, this.photo.view(this.photoTitle), {
          required: !this.isForGroups,
          hint: "上传一张",
          error: !this.isForGroups && this.photo.isMissing && "门头照片不能为空!",
        }),
      ],
      [...this.place.rows(row), ...kindRows(row, this.form, this.draft)],
      this.draft.onFile && [row.custom("", this.existingView(this.draft.onFile))],
      ...supplierSections(row, this.draft, () => this.render()),
      { title: "更多信息", rows: moreRows(row, this.form, this.draft) },
    ],
  });
  protected readonly draft = this.openDraft();
  private readonly photo = new DoorPhoto(this, this.draft);
  private readonly place = new PlaceRows(this, this.draft, () => this.photo.dropTaken());
  private readonly saving = new TerminalSaving(this.draft);

  private openDraft(): TerminalDraft {
    const { isStandalone, marketArea } = this.settings();
    const draft = new TerminalDraft(this.form.record, formUser(marketArea), isStandalone);
    const { posDTO } = this.query;
    if (this.opensNew || !posDTO) draft.startNew(getDistrictStore());
    else draft.startEdit(posDTO);
    return draft;
  }

  override pageInit(): void {
    const { district, isNew, isLockedEdit, fields } = this.draft;
    if (district && !isNew) setDistrictStore(district);
    if (district && !districtProblem(district) && !isLockedEdit) void districtLists(district);
    if (!fields.terminalAttachGroupDtos?.length) void this.loadGroups();
    if (!isNew) return;
    void this.presetDealer();
    void this.place.locate();
  }

  private async loadGroups(): Promise<void> {
    this.draft.offerGroups(await getFileGroup());
    this.render();
  }

  private async presetDealer(): Promise<void> {
    const [first] = this.draft.suppliers;
    const dealer = await onlyDealer();
    if (!dealer || !first || first.customerId) return;
    Object.assign(first, { customerId: dealer.id, customerName: dealer.name });
    this.render();
  }

  private get photoTitle(): string {
    return this.isForGroups ? "营业执照/身份证" : "门头照";
  }

  view(): TemplateResult {
    const notice = html`<p class="terminal-notice">此模块仅用于<b>团购联盟商</b>使用,普通团购客户请前往<b>一物一码</b>系统管理。</p>`;
    return html`
      ${navbar({ title: this.opensNew ? "新增终端" : "编辑终端" })}
      ${content([this.isForGroups ? notice : nothing, this.form.view()])}
      ${bottomBar([{ text: "保存", onClick: () => this.save() }])}`;
  }

  private existingView({ terminalSuppliers, terminalPersons }: Terminal): Part {
    return html`<div class="terminal-existing">
      ${recordSection("该终端现有供货商", terminalSuppliers, supplier)}
      ${recordSection("该终端现有负责人", terminalPersons, principal)}
    </div>`;
  }

  private async save(): Promise<void> {
    const { draft, photo } = this;
    if (!photo.taken.isAllUploadSuccess()) return void toast("请等待图片上传完成后重试", "error");
    const ofDealers = clashesWithOtherDealers(draft);
    const clashes = ofDealers.length ? ofDealers : clashesWithTakenOver(draft);
    if (clashes.length) return alert(clashes.map((clash) => html`<p>${clash}</p>`));
    await this.form.save(async () => {
      if (!(await this.place.isFree())) return;
      const id = await this.saving.send(photo.taken.paths[0]);
      void toast(draft.isNew ? "保存成功" : "修改成功", "success");
      await this.leave(id);
    });
  }

  /** Every way takes the form out of the history, so it can't be saved again. */
  private leave(id: string): Promise<unknown> {
    const { selfPid } = this;
    if (this.query.referFromPageUrl) return this.planVisit(id);
    if (this.draft.isNew)
      return goBack({ url: TERMINAL_LIST, force: true, query: isTerminalModule(selfPid) ? { selfPid } : {} });
    refreshPage(TERMINAL_LIST);
    refreshPage("pages/clienteleSearch");
    const query = { posId: id, backtType: "01", selfPid };
    const isOverDetail = samePage(previousPage()?.url, DETAIL);
    return isOverDetail ? goBack({ url: DETAIL, force: true, query }) : reloadPage(DETAIL, query);
  }

  private async planVisit(id: string): Promise<unknown> {
    refreshPage("pages/referVisitCustomer");
    // Some services answer a save by nothing. The picker below has the new terminal.
    const terminal = id ? await getTerminal(id).catch(report) : undefined;
    if (!terminal) return goBack();
    const { code, name, address, terminalGradeId } = terminal;
    return reloadPage("pages/scheduleVisitAdd", {
      plannedTime: this.query.plannedTime,
      terminalId: terminal.id,
      terminalCode: code,
      terminalName: name,
      address,
      organizationId: currentOrganization().organizationId,
      terminalGradeId,
    });
  }
}
