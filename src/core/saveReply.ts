/**
 * Some save services refuse inside a reply that is delivered as a success: `{ status: 500, message }`, or nothing
 * where the stored record should be. These turn such a reply into a `ServiceError`:
 *
 *     checkSaved(await post("HTTP_WORK_SAVE_DAILYS", report));
 *     const { id } = checkSavedId(await post<Bill>("HTTP_CUSTOMER_TRANSFER_ADD", bill));
 */
import { asReply, userText } from "#core/envelope";
import { ServiceError } from "#core/service";

const SAVE_FAILED = "保存失败";

/** Throws for `status` 500 or 501, with the reply's message or else `fallback`. */
export function checkSaved<T>(reply: T, fallback = SAVE_FAILED): T {
  if (["500", "501"].includes(String(asReply(reply).status))) throw refusal(reply, fallback);
  return reply;
}

/** Also throws for a reply without an id, for when the next step needs one. */
export function checkSavedId<T>(reply: T, fallback = SAVE_FAILED): NonNullable<T> & { id: string } {
  if (!(checkSaved(reply, fallback) as { id?: unknown } | null | undefined)?.id)
    throw refusal(reply, fallback);
  return reply as NonNullable<T> & { id: string };
}

/** True if a save failed without a clear answer, so that the service may have stored it all the same. */
export const mayHaveArrived = (failure: unknown): boolean =>
  failure instanceof ServiceError && failure.kind !== "business" && failure.kind !== "session";

function refusal(reply: unknown, fallback: string): ServiceError {
  const fields = asReply(reply);
  return new ServiceError("business", { ...fields, message: userText(fields) || fallback });
}
