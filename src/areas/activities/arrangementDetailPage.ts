/** A summary's arrangements of one kind. The summary opens it with `pick`, and gets their totals on the way back. */
import { html, type TemplateResult } from "lit-html";
import { isFreeBill } from "#areas/activities/activity";
import { type Arrangement, type ArrangementKind, listArrangements } from "#areas/activities/arrangement";
import { actualTotalLine, actualTotals, arrangementCards } from "#areas/activities/arrangementView";
import type { ComponentQuery } from "#areas/activities/componentPages";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerPage } from "#blocks/optionPicker/pick";
import type { ServiceError } from "#core/service";
import type { BackRule } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

type Totals = Partial<Record<"actualNum" | "actualFee" | "actualQuantity" | "actualTotalFee", number>>;

export abstract class ArrangementDetailPage extends PickerPage<
  ComponentQuery,
  Totals & { applyId?: string }
> {
  protected abstract get kind(): ArrangementKind;

  private readonly list = loadedRecord(this, {
    load: () => listArrangements(this.kind, this.query.applyId),
    // The old totals must not go back while the new ones load.
    skeletonOnReload: true,
    onFailure: (failure) => this.onFailure?.(failure),
  });

  protected onFailure?(failure: ServiceError): void;

  protected totals(rows: Arrangement[]): Totals {
    return actualTotals(rows);
  }

  /** The editor has saved. */
  override refresh(): void {
    void this.list.load();
  }

  view(): TemplateResult {
    const rows = this.list.value ?? [];
    const edit = { text: "编辑", hidden: !isFreeBill(this.query), onClick: () => this.edit(rows) };
    return html`
      ${navbar({ title: `${this.kind.name}安排` })}
      ${content(this.list.view(() => arrangementCards(this.kind, rows)))}
      ${rows.length ? bottomBar([edit], actualTotalLine(this.kind, rows)) : ""}`;
  }

  private edit(rows: Arrangement[]): Promise<void> {
    const { applyId, sumApplyId, approveStatus } = this.query;
    return openPage(this.kind.editPage, { applyId, sumApplyId, approveStatus, [this.kind.rowsKey]: rows });
  }

  /** Without a list there are no totals, so the summary keeps the figures it shows. */
  override backRule(): BackRule {
    return { action: () => this.leave() };
  }

  private leave(): void {
    const rows = this.list.value;
    this.handBack({ applyId: this.query.applyId, ...(rows && this.totals(rows)) });
  }
}
