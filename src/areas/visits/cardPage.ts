/** What the editor and the read view of a card share. */
import { type CardCode, type CardSettings, visitCards } from "#areas/visits/cards";
import type { CardQuery } from "#areas/visits/steps";
import type { Side } from "#areas/visits/visit";
import { TemplateForm } from "#blocks/form/templateForm";
import { terminalTemplate } from "#blocks/form/terminalContext";
import { currentOrganization } from "#core/user";
import { Page } from "#screen/page";

export abstract class CardPage extends Page<CardQuery> {
  static side: Side;
  static code: CardCode;

  protected readonly kind = this.constructor as typeof CardPage;
  protected readonly settings: CardSettings = visitCards[this.kind.side][this.kind.code];

  protected createForm(templateType: "mob-edit" | "mob-detail"): TemplateForm {
    return new TemplateForm(this, {
      busiObject: this.settings.busiObject,
      templateType,
      organizationId: currentOrganization().organizationId,
      ...terminalTemplate(),
      tables: this.settings.tables,
    });
  }
}
