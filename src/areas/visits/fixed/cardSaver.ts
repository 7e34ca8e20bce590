/** Saves the publicity or the distribution card and returns to the page that opened its editor. */
import { anotherCard } from "#areas/visits/cardRecord";
import { type FixedCardType, getCardsDetail } from "#areas/visits/fixed/cardsDetail";
import { type Card, type CardEditorQuery, returnToOpener, saveCard } from "#areas/visits/fixed/photoCard";
import { LostSaves } from "#core/lostSaves";
import type { Endpoint } from "#core/service";
import { toast } from "#screen/dialogs";

interface CardKind {
  type: FixedCardType;
  endpoint: Endpoint;
  /** The query key under which the card travels. */
  key: string;
  title: string;
  /** What the user enters. */
  fields: readonly string[];
}

/** A visit has one card of a kind, so a save whose answer was lost is looked up before it is repeated. */
export class CardSaver {
  private readonly lost = new LostSaves<Card>();

  constructor(
    private readonly query: CardEditorQuery,
    private readonly kind: CardKind,
  ) {}

  async saveAndReturn(card: Card): Promise<void> {
    const { endpoint, fields, key, title } = this.kind;
    const { scheduleId, customerId, customerName, fromPageUrl } = this.query;
    const stored = this.lost.any && !card["id"] ? await this.storedCard() : undefined;
    if (stored && !this.lost.find([stored], { fields })) return void toast(anotherCard(title), "tips");
    const saved = await this.lost.send(stored ? { ...card, id: stored["id"] } : card, (body) =>
      saveCard(endpoint, body),
    );
    const visit = { scheduleId, customerId, customerName, isMySchedule: true };
    await returnToOpener(fromPageUrl, visit, { ...visit, [key]: saved });
  }

  private async storedCard(): Promise<Card | undefined> {
    const { scheduleId, customerId } = this.query;
    return (await getCardsDetail({ scheduleId, customerId })).cards[this.kind.type]?.[0] as Card | undefined;
  }
}
