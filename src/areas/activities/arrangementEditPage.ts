/** Enters the quantities that were really used of a summary's arrangements. */
import { html, type TemplateResult } from "lit-html";
import { type Arrangement, type ArrangementKind, saveArrangements } from "#areas/activities/arrangement";
import type { SummaryQuery } from "#areas/activities/arrangementDetailPage";
import { actualTotalLine, arrangedFacts, providerOf, yuan } from "#areas/activities/arrangementView";
import { rowEditor } from "#blocks/rowEditor/rowEditor";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

type EditQuery = SummaryQuery & Partial<Record<ArrangementKind["rowsKey"], Arrangement[]>>;

export abstract class ArrangementEditPage extends Page<EditQuery> {
  protected abstract get kind(): ArrangementKind;

  private readonly editor = rowEditor(this, {
    rows: this.givenRows,
    product: { quantity: "actualNum", price: "price", amount: "actualFee" },
    stamp: { sumId: this.query.sumApplyId },
    // No rows are added here, so an edited row is an update even if it came without an id.
    isStored: () => true,
  });

  private get givenRows(): Arrangement[] | undefined {
    return this.query[this.kind.rowsKey];
  }

  view(): TemplateResult {
    const { editor, kind } = this;
    const cards = editor.cards((row) => ({
      title: providerOf(kind, row),
      body: [
        arrangedFacts(kind, row).map(([label, value]) => editor.valueRow(label, value)),
        editor.numberRow(row, "actualNum", "实际数量"),
        editor.valueRow("实际费用", yuan(row.actualFee)),
      ],
    }));
    return html`
      ${navbar({ title: `编辑${kind.name}安排` })}
      ${content(cards)}
      ${bottomBar([{ text: "保存", onClick: () => this.save() }], actualTotalLine(editor.rows))}`;
  }

  private save = () =>
    this.write(async () => {
      const refusal = await saveArrangements(this.kind, this.editor.toSave());
      if (refusal) return void toast(refusal, "tips");
      refreshPage(this.kind.detailPage);
      await goBack();
    });
}
