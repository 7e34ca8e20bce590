/** Which types of messages the user receives. */

import { type Listing, rowsOf } from "#blocks/list/source";
import { appContext } from "#core/config";
import { isOn, type Nullable } from "#core/nullable";
import { get, post, ServiceError } from "#core/service";

export type Subscription = Nullable<{
  id: string;
  msgTypeId: string;
  msgTypeName: string;
  isBook: "0" | "1";
  userId: string;
}>;

export const isBooked = ({ isBook }: Subscription): boolean => isOn(isBook);

/** An empty body is a failure: taken for "no subscriptions", the next save would wipe them. */
export const listSubscriptions = (): Listing<Subscription> => ({
  size: 0,
  async fetchPage() {
    const reply = await get<Subscription[]>("HTTP_MSG_QUERYBOOKED", { userId: appContext.userId });
    if (!Array.isArray(reply)) throw new ServiceError("server");
    return { rows: rowsOf(reply) };
  },
});

/** The service replaces the whole list. */
export const saveSubscriptions = (subscriptions: readonly Subscription[]): Promise<unknown> =>
  post(
    "HTTP_MSG_SUBMITBOOKED",
    subscriptions.map((subscription) => {
      const { id, msgTypeId, msgTypeName } = subscription;
      const isBook = isBooked(subscription) ? "1" : "0";
      return { id, msgTypeId, msgTypeName, isBook, userId: appContext.userId };
    }),
    { showPreloader: true },
  );
