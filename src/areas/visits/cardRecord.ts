/** What is noted on one card of a visit, and the services that keep it. */

import type { CardSettings } from "#areas/visits/cards";
import type { CardQuery } from "#areas/visits/steps";
import type { Maybe, Nullable } from "#core/nullable";
import { get, post, put } from "#core/service";

/** Beside these, whatever fields the card's form lays out. */
export type VisitCardRecord = Nullable<{
  /** Empty as long as the card has never been saved. */
  id: string;
  recordId: string;
  persistStatus: string;
  [field: string]: unknown;
}>;

type Reply = VisitCardRecord | VisitCardRecord[];

/** The services of dealers answer a list. */
const only = (reply: Maybe<Reply>): VisitCardRecord | undefined => [reply].flat()[0] ?? undefined;

export const readCard = ({ read }: CardSettings, recordId: string): Promise<VisitCardRecord | undefined> =>
  get<Reply>(read, { recordId }).then(only);

/** The card to fill in, prepared by the service where it counts goods. */
export function cardToEdit(settings: CardSettings, query: CardQuery): Promise<VisitCardRecord | undefined> {
  const { recordId } = query;
  const [service, host] = settings.prepare ?? [];
  if (!service || !host) return readCard(settings, recordId);
  return get<Reply>(service, { recordId, [host]: query[host] ?? "" }).then(only);
}

/** The visit's card, unless the service has only prepared it. */
export async function storedCard(
  settings: CardSettings,
  query: CardQuery,
): Promise<VisitCardRecord | undefined> {
  const card = await cardToEdit(settings, query);
  return card?.persistStatus === "new" ? undefined : card;
}

export const createCard = ({ create }: CardSettings, card: VisitCardRecord) =>
  post(create, card, { showPreloader: true });

export const updateCard = ({ update }: CardSettings, card: VisitCardRecord) =>
  put(update, { ...card, persistStatus: "upd" }, { showPreloader: true });
