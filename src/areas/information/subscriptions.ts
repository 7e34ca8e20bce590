/** Which types of messages the user receives. */

import { listService } from "#blocks/list/source";
import { appContext } from "#core/config";
import type { Nullable } from "#core/nullable";
import { post } from "#core/service";

export type Subscription = Nullable<{
  id: string;
  msgTypeId: string;
  msgTypeName: string;
  isBook: "0" | "1";
  userId: string;
}>;

const listBooked = listService<Subscription, { userId?: string | null }>("HTTP_MSG_QUERYBOOKED", { size: 0 });

export const listSubscriptions = () => listBooked({ userId: appContext.userId });

/** The service takes the whole list in place of the earlier one. */
export const saveSubscriptions = (subscriptions: readonly Subscription[]): Promise<unknown> =>
  post(
    "HTTP_MSG_SUBMITBOOKED",
    subscriptions.map(({ id, msgTypeId, msgTypeName, isBook }) => ({
      ...{ id, msgTypeId, msgTypeName, isBook },
      userId: appContext.userId,
    })),
    { showPreloader: true },
  );
