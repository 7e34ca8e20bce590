/** What the reply to a save says beyond a refusal, which rejects by itself (see `#core/service`). */
import { asReply, userText } from "#core/envelope";
import { doubtLastAnswer, ServiceError } from "#core/service";

/**
 * For a save whose next step needs the stored record's id: a reply without one is a failure. Unless it gives a reason,
 * the record may be stored all the same, as after a save without an answer.
 */
export function checkSavedId<T>(reply: T, fallback = "保存失败"): NonNullable<T> & { id: string } {
  const fields = asReply(reply);
  if (fields["id"]) return reply as NonNullable<T> & { id: string };
  const reason = userText(fields);
  if (!reason) doubtLastAnswer();
  throw new ServiceError(reason ? "business" : "server", fields, reason || fallback);
}

/**
 * True if a save failed without a clear answer, so that the service may have stored it all the same; false if it never
 * left the phone. A "session" failure without the service's code is a reply that came after the session's end.
 */
export const mayHaveArrived = (failure: unknown): boolean =>
  failure instanceof ServiceError && failure.mayHaveArrived;

/** For a save that no lookup can find again: says `text` if no clear answer comes. */
export const sayIfUnsure = <T>(save: Promise<T>, text: string): Promise<T> =>
  save.catch((failure) => {
    throw mayHaveArrived(failure) ? new ServiceError("network", { message: text }) : failure;
  });
