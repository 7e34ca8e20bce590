/** Enters the quantities that were really used of a summary's arrangements. */

import { html, type TemplateResult } from "lit-html";
import {
  type Arrangement,
  type ArrangementKind,
  type Figures,
  saveArrangements,
} from "#areas/activities/arrangement";
import { actualTotalLine, arrangedFacts, providerOf } from "#areas/activities/arrangementView";
import type { ComponentQuery } from "#areas/activities/componentPages";
import { rowEditor } from "#blocks/rowEditor/rowEditor";
import { yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

type EditQuery = ComponentQuery & Partial<Record<ArrangementKind["rowsKey"], Arrangement[]>>;

export abstract class ArrangementEditPage extends Page<EditQuery> {
  protected abstract get kind(): ArrangementKind;

  private readonly editor = rowEditor(this, {
    rows: this.givenRows,
    product: { ...this.figures, price: "price" },
    stamp: { sumId: this.query.sumApplyId },
    // No rows are added here, so an edited row is an update even if it came without an id.
    isStored: () => true,
  });

  /** TypeScript allows no abstract property in an initializer, but a getter that reads one. */
  private get figures(): Figures {
    return this.kind.figures;
  }

  protected get givenRows(): Arrangement[] | undefined {
    return this.query[this.kind.rowsKey];
  }

  view(): TemplateResult {
    const { editor, kind } = this;
    const cards = editor.cards((row) => ({
      title: providerOf(kind, row),
      body: [
        arrangedFacts(kind, row).map(([label, value]) => editor.valueRow(label, value)),
        editor.numberRow(row, kind.figures.quantity, "实际数量"),
        editor.valueRow("实际费用", yuan(row[kind.figures.amount])),
      ],
    }));
    return html`
      ${navbar({ title: `编辑${kind.name}安排` })}
      ${content(cards)}
      ${bottomBar([{ text: "保存", onClick: () => this.save() }], actualTotalLine(kind, editor.rows))}`;
  }

  private save = () =>
    this.editor.save(async (rows) => {
      await saveArrangements(this.kind, rows);
      refreshPage(this.kind.detailPage);
      await goBack();
    });
}
