/** Saves the publicity or the distribution card and returns to the page that opened its editor. */
import { type FixedCardType, getCardsDetail } from "#areas/visits/fixed/cardsDetail";
import { type Card, type CardEditorQuery, returnToOpener, saveCard } from "#areas/visits/fixed/photoCard";
import { Saving } from "#core/saving";
import type { Endpoint } from "#core/service";

interface CardKind {
  type: FixedCardType;
  endpoint: Endpoint;
  /** The query key under which the card travels. */
  key: string;
}

export class CardSaver {
  private readonly saving = new Saving<Card>({ find: () => this.storedCard() });

  constructor(
    private readonly query: CardEditorQuery,
    private readonly kind: CardKind,
  ) {}

  async saveAndReturn(card: Card): Promise<void> {
    const { endpoint, key } = this.kind;
    const { scheduleId, customerId, customerName, fromPageUrl } = this.query;
    const saved = await this.saving.send(card, (body) => saveCard(endpoint, body));
    const visit = { scheduleId, customerId, customerName, isMySchedule: true };
    await returnToOpener(fromPageUrl, visit, { ...visit, [key]: saved });
  }

  /** A visit has one card of a kind. */
  private async storedCard(): Promise<Card | undefined> {
    const { scheduleId, customerId } = this.query;
    return (await getCardsDetail({ scheduleId, customerId })).cards[this.kind.type]?.[0] as Card | undefined;
  }
}
