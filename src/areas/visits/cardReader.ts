/**
 * The read view of all ten cards. A card's page is one line:
 *
 *     export default cardReader("terminal", "SUMMARY", "scheduleVisitSummaryDetail");
 */

import { html, type TemplateResult } from "lit-html";
import { readCard } from "#areas/visits/cardRecord";
import { type CardCode, visitCards } from "#areas/visits/cards";
import type { CardQuery } from "#areas/visits/steps";
import type { Side } from "#areas/visits/visit";
import { TemplateForm } from "#blocks/form/templateForm";
import { terminalTemplate } from "#blocks/form/terminalContext";
import { loadedRecord } from "#blocks/loadedRecord";
import { currentOrganization } from "#core/user";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export const cardReader = (side: Side, code: CardCode, pageName: string) =>
  class extends CardReaderPage {
    static override pageName = pageName;
    static override side = side;
    static override code = code;
  };

class CardReaderPage extends Page<CardQuery> {
  static side: Side;
  static code: CardCode;
  private readonly kind = this.constructor as typeof CardReaderPage;
  private readonly settings = visitCards[this.kind.side][this.kind.code];

  private readonly form = new TemplateForm(this, {
    busiObject: this.settings.busiObject,
    templateType: "mob-detail",
    organizationId: currentOrganization().organizationId,
    ...terminalTemplate(),
    tables: this.settings.tables,
  });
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
