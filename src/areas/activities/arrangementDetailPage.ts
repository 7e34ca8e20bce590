/** A summary's arrangements of one kind. The summary opens it with `pick`, and gets their totals on the way back. */
import { html, type TemplateResult } from "lit-html";
import { type Arrangement, type ArrangementKind, listArrangements } from "#areas/activities/arrangement";
import {
  actualTotalLine,
  actualTotals,
  arrangedFacts,
  providerOf,
  yuan,
} from "#areas/activities/arrangementView";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerPage } from "#blocks/optionPicker/pick";
import { constant } from "#core/constant";
import type { BackRule } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, emptytip, fact, navbar, type Part, section } from "#screen/views";

export interface SummaryQuery {
  /** The id of the activity's application. */
  applyId?: string;
  sumApplyId?: string;
  /** The summary's approval state. */
  approveStatus?: string | number | null;
}

type Totals = Pick<SummaryQuery, "applyId"> & Partial<ReturnType<typeof actualTotals>>;

export abstract class ArrangementDetailPage extends PickerPage<SummaryQuery, Totals> {
  protected abstract get kind(): ArrangementKind;

  private readonly list = loadedRecord(this, {
    load: () => listArrangements(this.kind, this.query.applyId),
    // The old totals must not go back while the new ones load.
    skeletonOnReload: true,
  });

  /** The editor has saved. */
  override refresh(): void {
    void this.list.load();
  }

  view(): TemplateResult {
    const rows = this.list.value ?? [];
    const isFree = String(this.query.approveStatus) === String(constant.APPROVESTATUS.FREE);
    const edit = { text: "编辑", hidden: !isFree, onClick: () => this.edit(rows) };
    return html`
      ${navbar({ title: `${this.kind.name}安排` })}
      ${content(this.list.view(() => (rows.length ? rows.map((row) => this.card(row)) : emptytip())))}
      ${rows.length ? bottomBar([edit], actualTotalLine(rows)) : ""}`;
  }

  private card(row: Arrangement): Part {
    return section(providerOf(this.kind, row), [
      ...arrangedFacts(this.kind, row).map(([label, value]) => fact(label, value)),
      fact("实际数量", row.actualNum ?? "未填写"),
      fact("实际费用", yuan(row.actualFee) || "—"),
    ]);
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
    this.handBack({ applyId: this.query.applyId, ...(rows && actualTotals(rows)) });
  }
}
