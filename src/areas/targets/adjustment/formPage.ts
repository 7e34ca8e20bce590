/** Raises or edits an adjustment bill. Submitting saves it and starts its approval. */
import { html, nothing, type TemplateResult } from "lit-html";
import {
  type AdjustmentBill,
  type AdjustmentKind,
  type AdjustmentLine,
  createBill,
  getBill,
  hasAgreement,
  linesOf,
  marked,
  newBill,
  oldValueOf,
  problemOf,
  targetIdOf,
  totalsOf,
  updateBill,
  withTargets,
} from "#areas/targets/adjustment/bill";
import { lineText } from "#areas/targets/adjustment/views";
import { type Figure, inUnit } from "#areas/targets/figures";
import { currentRange, listRanges, openingPeriod, type SaleTargetRange } from "#areas/targets/period";
import { pickRange } from "#areas/targets/periodPicker";
import { startApproval } from "#blocks/approval/workflow";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm, type Rows, type Section } from "#blocks/pickerForm/pickerForm";
import { addRowButton, removeRowButton } from "#blocks/pickerForm/rowButtons";
import { totalLine } from "#blocks/rowEditor/rowEditor";
import { SaveThenSubmit } from "#blocks/saveThenSubmit";
import { toast } from "#screen/dialogs";
import { figure } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { refreshPage } from "#screen/stack";
import { bottomBar, content, navbar, type Part } from "#screen/views";

export abstract class AdjustmentFormPage<Q extends object = object> extends Page<
  Q & { saleApplyId?: string }
> {
  protected abstract readonly kind: AdjustmentKind;
  protected abstract pickTargets(rangeId: string): Promise<AdjustmentLine[] | undefined>;
  /** Leads to a freshly loaded list or detail. */
  protected abstract leaveSaved(): Promise<unknown>;

  private readonly isNew = !this.query.saleApplyId;
  private ranges?: SaleTargetRange[];

  /** The edited bill as it was loaded. */
  private readonly loaded = loadedRecord(this, {
    load: () => getBill(this.kind, this.query.saleApplyId!),
    onLoad: (bill) => this.form.assign(bill),
  });

  private readonly form: PickerForm<AdjustmentBill> = new PickerForm<AdjustmentBill>(this, {
    sections: (row, bill) => [
      [
        row.readOnly("申请人", bill.marrkName),
        row.picker(`${this.kind.prefix}TargetRangeId`, "目标年度", {
          text: bill[`${this.kind.prefix}TargetRangeYear`],
          pick: () => this.askRange(),
          onPick: (range) => this.setRange(range),
        }),
      ],
      ...this.lines.map((line, index) => this.lineSection(row, line, index)),
      [
        row.custom(
          "",
          addRowButton("添加调整目标", () => this.addLines()),
        ),
      ],
      [row.textarea("remark", "备注", { asksPermission: false })],
    ],
    checks: () => [problemOf(this.kind, this.lines)],
  });

  private readonly saving = new SaveThenSubmit<AdjustmentBill>({
    create: (bill) => createBill(this.kind, bill),
    update: (bill) => updateBill(this.kind, bill),
    submit: ({ id, applyCode: code }) => {
      const { process, startComment: comment } = this.kind.approval;
      return startApproval({ process, comment, id, code });
    },
    onSubmitFailure: () => {
      for (const page of this.kind.pages) refreshPage(page);
    },
    read: (id) => getBill(this.kind, id),
    rowKey: (line: AdjustmentLine) => targetIdOf(this.kind, line),
    sendsAll: true,
  });

  override async pageInit(): Promise<void> {
    if (this.isNew) this.form.assign(newBill(this.kind));
    const thisYear = currentRange(await this.loadRanges());
    if (this.isNew && thisYear && !this.rangeId) this.setRange(thisYear);
  }

  private get lines(): AdjustmentLine[] {
    return linesOf(this.kind, this.form.record);
  }
  private set lines(lines: AdjustmentLine[]) {
    this.form.record[`${this.kind.prefix}ApplyItems`] = lines;
    this.render();
  }

  private get rangeId(): string {
    return this.form.record[`${this.kind.prefix}TargetRangeId`] ?? "";
  }

  private async loadRanges(): Promise<SaleTargetRange[]> {
    this.ranges ??= await listRanges();
    return this.ranges;
  }

  private async askRange(): Promise<SaleTargetRange | undefined> {
    const ranges = await this.loadRanges();
    return pickRange(ranges, openingPeriod(ranges, { year: this.rangeId }).range);
  }

  /** The lines stay: the year only decides which targets are offered next. */
  private setRange({ id, year }: SaleTargetRange): void {
    const { prefix } = this.kind;
    this.form.assign({ [`${prefix}TargetRangeId`]: id, [`${prefix}TargetRangeYear`]: year });
  }

  private async addLines(): Promise<void> {
    if (!this.rangeId) {
      const range = await this.askRange();
      if (!range) return;
      this.setRange(range);
    }
    const targets = await this.pickTargets(this.rangeId);
    if (targets) this.lines = withTargets(this.kind, this.lines, targets);
  }

  private removeLine(line: AdjustmentLine): void {
    this.lines = this.lines.filter((other) => other !== line);
    void toast("已删除该条目标", "tips");
  }

  private submit(): Promise<void> {
    return this.form.save(async (bill) => {
      const { kind, loaded } = this;
      const { before, after } = totalsOf(kind, this.lines);
      const totalled = { ...bill, [kind.oldTotal]: before, [kind.newTotal]: after };
      await this.saving.submit(marked(kind, totalled, loaded.value));
      void toast("提交成功", "success");
      await this.leaveSaved();
    });
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: `${this.isNew ? "新增" : "编辑"}${this.kind.name}调整单` })}
      ${content(this.isNew ? this.form.view() : this.loaded.view(() => this.form.view()), "target-adjustment")}
      ${this.isNew || this.loaded.value ? this.bar() : nothing}`;
  }

  private bar(): Part {
    const { before, after } = totalsOf(this.kind, this.lines);
    const { unit } = this.kind;
    // As markup, so that they stay plain numbers like the fields they add up.
    const totals = totalLine({
      [inUnit("调整前", unit)]: html`${before}`,
      [inUnit("调整后", unit)]: html`${after}`,
    });
    return bottomBar([{ text: "提交", onClick: () => this.submit() }], totals);
  }

  private lineSection(row: Rows<AdjustmentBill>, line: AdjustmentLine, index: number): Section {
    const input = (field: "updateRangeValue" | "updateAgreeValue", label: string, before: Figure) => {
      const set = (text: string) => {
        line[field] = text;
      };
      return row.number({ get: () => line[field], set }, `${label}（原 ${figure(before)}）`);
    };
    return {
      keyPrefix: targetIdOf(this.kind, line),
      title: `${index + 1}. ${line.customerName ?? ""}`,
      after: removeRowButton(`删除第${index + 1}条目标`, () => this.removeLine(line)),
      rows: [
        row.custom("", html`<p class="target-line-text">${lineText(line)}</p>`),
        input("updateRangeValue", "考核目标", oldValueOf(this.kind, line)),
        hasAgreement(this.kind, line) && input("updateAgreeValue", "协议目标", line.agreeValue),
      ],
    };
  }
}
