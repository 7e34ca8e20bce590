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
import { Retry } from "#blocks/list/retry";
import { notices } from "#core/notices";
import { reportFailure } from "#core/service";
import { currentOrganization } from "#core/user";
import { type BackRule, Page } from "#screen/page";
import { content, emptytip, navbar, type Part } from "#screen/views";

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
  private state: "shown" | "failed" | "empty" = "shown";
  private readonly retry = new Retry(this, () => void this.pageInit());

  override async pageInit(): Promise<void> {
    this.state = "shown";
    this.render();
    try {
      const card = await readCard(this.settings, this.query.recordId);
      if (card) await this.form.show(card);
      else this.state = "empty";
    } catch (failure) {
      this.state = "failed";
      if (this.settings.readFailure) notices.toast(this.settings.readFailure, "tips");
      else reportFailure(failure);
    }
    this.render();
  }

  override backRule(): BackRule {
    return { button: { ask: true, caution: true } };
  }

  view(): TemplateResult {
    return html`${navbar({ title: this.query.thisTitle })}${content(this.body())}`;
  }

  private body(): Part {
    if (this.state === "failed") return this.retry.block();
    return this.state === "empty" ? emptytip() : this.form.view();
  }
}
