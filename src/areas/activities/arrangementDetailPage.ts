/** A summary's arrangements of one kind, with their totals. */
import { html, type TemplateResult } from "lit-html";
import { isFreeBill } from "#areas/activities/activity";
import { type ArrangementKind, listArrangements } from "#areas/activities/arrangement";
import { actualTotalLine, arrangementCards } from "#areas/activities/arrangementView";
import type { ComponentQuery } from "#areas/activities/componentPages";
import { loadedRecord } from "#blocks/loadedRecord";
import type { ServiceError } from "#core/service";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

export abstract class ArrangementDetailPage extends Page<ComponentQuery> {
  protected abstract get kind(): ArrangementKind;

  private readonly list = loadedRecord(this, {
    load: () => listArrangements(this.kind, this.query.applyId),
    // Hides the edit button until the new rows are there.
    skeletonOnReload: true,
    onFailure: (failure) => this.onFailure?.(failure),
  });

  protected onFailure?(failure: ServiceError): void;

  /** Runs after the editor has saved. */
  override refresh(): void {
    void this.list.load();
  }

  view(): TemplateResult {
    const rows = this.list.value ?? [];
    const edit = { text: "编辑", hidden: !isFreeBill(this.query), onClick: () => this.edit() };
    return html`
      ${navbar({ title: `${this.kind.name}安排` })}
      ${content(this.list.view(() => arrangementCards(this.kind, rows)))}
      ${rows.length ? bottomBar([edit], actualTotalLine(this.kind, rows)) : ""}`;
  }

  private edit(): Promise<void> {
    const { applyId, sumApplyId, approveStatus } = this.query;
    return this.list.withLatest((rows) =>
      openPage(this.kind.editPage, { applyId, sumApplyId, approveStatus, [this.kind.rowsKey]: rows }),
    );
  }
}
