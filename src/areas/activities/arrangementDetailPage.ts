/** A summary's arrangements of one kind. Back hands their totals to the summary's page. */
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
import { constant } from "#core/constant";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { bottomBar, content, emptytip, fact, navbar, type Part, section } from "#screen/views";

export interface SummaryQuery {
  /** The id of the activity's application. */
  applyId?: string;
  sumApplyId?: string;
  /** The summary's approval state. */
  approveStatus?: string | number | null;
}

export abstract class ArrangementDetailPage extends Page<SummaryQuery> {
  protected abstract get kind(): ArrangementKind;

  private readonly list = loadedRecord(this, { load: () => listArrangements(this.kind, this.query.applyId) });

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
    void goBack({ query: { applyId: this.query.applyId, ...(rows && actualTotals(rows)) } });
  }
}
