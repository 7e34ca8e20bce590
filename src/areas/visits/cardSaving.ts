/** Sends a card. A visit has one of each kind, so a save whose answer was lost is looked up before it is repeated. */
import { cardToEdit, saveCard, type VisitCardRecord } from "#areas/visits/cardRecord";
import type { CardSettings } from "#areas/visits/cards";
import type { CardQuery } from "#areas/visits/steps";
import { enteredIn, repeatedSave } from "#blocks/form/repeatedSave";
import type { TemplateForm } from "#blocks/form/templateForm";
import { LostSaves } from "#core/lostSaves";
import type { Maybe } from "#core/nullable";

export class CardSaving {
  private readonly lost = new LostSaves<VisitCardRecord>();
  /** Set once a lost save turns out to have created the card. */
  private ownId?: Maybe<string>;

  constructor(
    private readonly form: TemplateForm,
    private readonly settings: CardSettings,
    private readonly query: CardQuery,
  ) {}

  /** `before` is the card as it was loaded. False: the visit has got another card meanwhile, so nothing was sent. */
  async send(card: VisitCardRecord, before: VisitCardRecord): Promise<boolean> {
    const { lost, settings, query } = this;
    const wasStored = (settings.isStored ?? hasId)(before, query.ids);
    const stored = lost.any ? await cardToEdit(settings, query) : undefined;
    if (stored && !wasStored && hasId(stored) && stored.persistStatus !== "new") {
      if (this.isOwn(stored, before)) this.ownId = stored.id;
      else if (stored.id !== before.id) return false;
    }
    const isStored = wasStored || Boolean(this.ownId);
    const body = stored && isStored ? this.repeated(card, stored, wasStored ? before : {}) : { ...card };
    if (isStored) body.persistStatus = "upd";
    await lost.send(body, () => saveCard(settings, body, isStored));
    return true;
  }

  /** A card that is only prepared may have an id, too. */
  private isOwn(stored: VisitCardRecord, before: VisitCardRecord): boolean {
    if (this.ownId) return stored.id === this.ownId;
    const rows = (sent: VisitCardRecord) => [{ ...sent, id: undefined }];
    const isAsSent = (card: VisitCardRecord) =>
      this.lost.find([card], { ...enteredIn(this.form), rows }) !== undefined;
    return isAsSent(stored) && (stored.id !== before.id || !isAsSent(before));
  }

  private repeated(card: VisitCardRecord, stored: VisitCardRecord, before: VisitCardRecord): VisitCardRecord {
    const body = repeatedSave(this.form, card, { lost: this.lost, stored, before });
    return this.ownId ? { ...stored, ...body, id: this.ownId } : body;
  }
}

const hasId = ({ id }: VisitCardRecord): boolean => Boolean(id);
