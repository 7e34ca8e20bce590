/** Raises, edits or resubmits a terminal agreement. Saving it starts its approval too. */

import { html, type TemplateResult } from "lit-html";
import { type Agreement, clearWorkflow, getAgreement, saveAgreement } from "#areas/agreements/agreement";
import {
  AGREEMENT_TABLES,
  agreementBody,
  agreementFor,
  agreementProblem,
  blankAgreement,
  HEAD,
  ITEMS,
  TARGETS,
  targetOf,
} from "#areas/agreements/agreementBody";
import { agreementApproval } from "#areas/agreements/approval";
import { reportFailedStart } from "#areas/terminals/approval";
import { isTerminalModule } from "#areas/terminals/modules";
import { onlyDealer, type Terminal } from "#areas/terminals/terminal";
import { startConfirmed } from "#blocks/approval/workflow";
import { type FieldChange, TemplateForm } from "#blocks/form/templateForm";
import { terminalContextParam, terminalTemplate } from "#blocks/form/terminalContext";
import { rowsOf, type TemplateFormValue } from "#blocks/form/values";
import { SaveThenSubmit } from "#blocks/saveThenSubmit";
import { settings } from "#core/config";
import type { Maybe } from "#core/nullable";
import { FloatCalc } from "#core/numbers";
import { asText } from "#core/texts";
import { currentOrganization, person } from "#core/user";
import { toast } from "#screen/dialogs";
import { askMenu } from "#screen/menus";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage, refreshPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

interface Opening {
  /** The terminal of a new agreement. */
  posDTO?: Terminal;
  editDTO?: Agreement;
  editFlag?: boolean;
  /** "pages/submit_posadjustdetail" marks a resubmission. */
  fromPageUrl?: string;
  processInstanceIds?: Maybe<string>[];
  selfPid?: string;
  isFastAdd?: boolean;
  /** These three are read by the template's pickers. */
  organzationId?: Maybe<string>;
  terminalStoreId?: Maybe<string>;
  canalTypeId?: Maybe<string>;
}

export default class POSAdjustGradePage extends Page<Opening> {
  static override pageName = "POSAdjustGrade";

  private readonly edited = this.query.editFlag ? this.query.editDTO : undefined;
  private readonly terminal = this.query.posDTO ?? {};
  private readonly isResubmission =
    Boolean(this.edited) && this.query.fromPageUrl === "pages/submit_posadjustdetail";
  /** Read on opening, as a page over the form may store the context of another terminal. */
  private readonly busiBillParam = terminalContextParam();
  /** The new agreement is stored, though its approval hasn't started. */
  private isResubmitted = false;
  private readonly form = new TemplateForm(this, {
    busiObject: HEAD,
    templateType: "mob-edit",
    ...terminalTemplate(),
    organizationId: currentOrganization().organizationId,
    tables: AGREEMENT_TABLES,
    onChange: (change) => this.follow(change),
    onShow: () => void this.preset(),
  });

  private readonly saving = new SaveThenSubmit<Agreement>({
    create: saveAgreement,
    update: saveAgreement,
    onSaved() {
      refreshPage("pages/posadjustlist");
      refreshPage("pages/clienteleSearch");
    },
    onSubmitFailure: () => {
      if (this.isResubmission) this.isResubmitted = true;
      else refreshPage("pages/posadjustdetail");
    },
    submit: ({ id, code }) => {
      const { process, startComment: comment } = agreementApproval;
      return startConfirmed({ process, comment, id, code, busiBillParam: this.busiBillParam });
    },
    read: getAgreement,
    stateOf: ({ auditStatus }) => auditStatus,
  });

  override pageInit(): void {
    void this.form.show(this.edited ?? blankAgreement(this.terminal));
    void this.offerDisplayAgreement();
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "终端协议申请单" })}
      ${content(this.form.view())}
      ${bottomBar([{ text: "保存并提交", onClick: () => this.save() }])}`;
  }

  private async preset(): Promise<void> {
    if (this.edited) return this.allowTargetOf(this.edited.newLevelcode);
    const dealer = await onlyDealer();
    if (!dealer?.id || this.form.record(HEAD)?.values["customerId"]) return;
    const { id, code, name } = dealer;
    this.form.answer(HEAD, "customerId", { id, code: code ?? "", name, text: name ?? "" });
  }

  private async offerDisplayAgreement(): Promise<void> {
    const unit = settings.displayAgreementOrgId;
    if (!unit || asText(currentOrganization().organizationId) !== unit || !this.terminal.parentId) return;
    const kind = await askMenu([
      ["general", "普通协议"],
      ["display", "陈列协议"],
    ]);
    if (kind !== "display") return;
    const query = { selfPid: this.query.selfPid, posDTO: this.terminal, formPageUrl: "pages/posadjustgrade" };
    await openPage("pages/posterminaldisplayadjust", query);
  }

  private follow({ name, record }: FieldChange): void {
    if (name === `${HEAD}_newLevelid`) {
      this.allowTargetOf(record.picked["newLevelid"]?.code);
      for (const key of Object.keys(TARGETS)) record.set(key, "");
    } else if (name === `${HEAD}_ext3` || name === `${HEAD}_ext4`) {
      const { ext3, ext4 } = record.values;
      record.set("ext5", FloatCalc.mult(Number(ext3) || 0, Number(ext4) || 0));
    }
  }

  private allowTargetOf(gradeCode: Maybe<string>): void {
    for (const key of Object.keys(TARGETS)) this.form.record(HEAD)?.lock(key, key !== targetOf(gradeCode));
  }

  /* ---------- Saving ---------- */

  private async save(): Promise<void> {
    const values = this.form.read();
    if (!values) return;
    const agreement = this.agreementOf(values);
    const problem = agreementProblem(agreement, isTerminalModule(this.query.selfPid));
    if (problem) return void toast(problem, "tips");
    await this.write(async () => {
      if (this.isResubmission) await clearWorkflow(this.edited!, this.query.processInstanceIds ?? []);
      const saved = await this.saving.submit(agreement).catch(reportFailedStart);
      if (!saved) return;
      await toast("终端协议申请单发起成功", "success");
      await this.leave();
    });
  }

  private agreementOf(values: TemplateFormValue): Agreement {
    const head = { values: rowsOf(values, HEAD)[0], record: this.form.record(HEAD) };
    const rows = rowsOf(values, ITEMS).map((row, index) => ({
      values: row,
      record: this.form.rows(ITEMS)[index],
    }));
    const body = agreementBody(this.edited ?? agreementFor(this.terminal), head, rows);
    return {
      ...body,
      personId: person().id,
      ...(this.isResubmission && { id: "", persistStatus: "new" }),
    };
  }

  /** The page below shows the old agreement, which would offer to be resubmitted once more. */
  override backRule(): BackRule {
    return this.isResubmitted ? { action: () => this.leave() } : {};
  }

  private leave(): Promise<boolean> {
    const { selfPid } = this.query;
    this.form.saved();
    if (this.edited)
      return goBack({
        url: "pages/posadjustlist",
        force: true,
        query: { selfPid },
      });
    return goBack({
      url: "pages/posterminal",
      force: true,
      query: isTerminalModule(selfPid) ? { selfPid } : {},
    });
  }
}
