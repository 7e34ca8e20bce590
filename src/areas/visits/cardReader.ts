/**
 * The read view of all ten cards. A card's page is one line:
 *
 *     export default cardReader("terminal", "SUMMARY", "scheduleVisitSummaryDetail");
 */

import { html, type TemplateResult } from "lit-html";
import { CardPage } from "#areas/visits/cardPage";
import { readCard } from "#areas/visits/cardRecord";
import type { CardCode } from "#areas/visits/cards";
import type { Side } from "#areas/visits/visit";
import { loadedRecord } from "#blocks/loadedRecord";
import { toast } from "#screen/dialogs";
import type { BackRule } from "#screen/page";
import { content, navbar } from "#screen/views";

export const cardReader = (side: Side, code: CardCode, pageName: string) =>
  class extends CardReaderPage {
    static override pageName = pageName;
    static override side = side;
    static override code = code;
  };

class CardReaderPage extends CardPage {
  private readonly form = this.createForm("mob-detail");
  private readonly card = loadedRecord(this, {
    load: () => readCard(this.settings, this.query.recordId),
    onLoad: (card) => this.form.show(card),
    onFailure: () => toast(this.settings.readFailure, "tips"),
  });

  override backRule(): BackRule {
    return { button: { ask: true, caution: true } };
  }

  view(): TemplateResult {
    return html`${navbar({ title: this.query.thisTitle })}${content(this.card.view(() => this.form.view()))}`;
  }
}
