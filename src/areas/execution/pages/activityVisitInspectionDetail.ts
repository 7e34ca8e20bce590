/** An execution bill to read. */
import { type Bill, findBill, isNew, markedUpdated, replaceExecutionBill } from "#areas/execution/bill";
import type { BillQuery } from "#areas/execution/billEditPage";
import { EXECUTION } from "#areas/execution/billKinds";
import { checkVersion, executionContext, openPlanForm } from "#areas/execution/executionBill";
import { type OpenBill, TemplateBillPage, type TemplateSettings } from "#areas/execution/templateBillPage";
import { toast } from "#screen/dialogs";
import type { ActionButton } from "#screen/views";

export default class ActivityVisitInspectionDetailPage extends TemplateBillPage<BillQuery, Bill> {
  protected readonly kind = EXECUTION;
  protected readonly title = "执行单详情";

  protected load(): Promise<Bill | undefined> {
    return findBill(EXECUTION, this.query.sumInspectBaseId);
  }

  /** Runs after a save without an answer, which may have raised the version. */
  override refresh(): void {
    void this.loaded.load();
  }

  protected template(): TemplateSettings {
    return { templateType: "mob-detail", ...executionContext() };
  }

  protected override menu({ record }: OpenBill<Bill>): Record<string, () => unknown> {
    const canEdit = isNew(record) && Number(record.isClosed) !== 1;
    const edit = () => this.loaded.withLatest((latest) => openPlanForm(latest, this.page.url), isNew);
    return canEdit ? { 编辑: edit } : {};
  }

  protected override bottomButtons(bill: OpenBill<Bill>): ActionButton[] {
    return [{ text: "保存", onClick: () => this.send(() => this.save(bill)) }];
  }

  private async save({ record, form }: OpenBill<Bill>): Promise<void> {
    const values = form.read();
    if (!values || !(await checkVersion(record))) return;
    await replaceExecutionBill(markedUpdated(form.merge(values, record), EXECUTION));
    form.saved();
    void toast("保存成功", "success");
    // The save has raised the version.
    await this.loaded.load();
  }
}
