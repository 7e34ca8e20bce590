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

export const saveCard = ({ create, update }: CardSettings, card: VisitCardRecord, isStored: boolean) =>
  isStored ? put(update, card, { showPreloader: true }) : post(create, card, { showPreloader: true });

/** Tells that the visit has got another card of the kind, after a save whose answer was lost. */
export const anotherCard = (title: string): string => `本次拜访已有另一份${title}，您填写的内容未保存`;
