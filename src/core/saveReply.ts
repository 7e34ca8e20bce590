/** What the reply to a save says beyond a refusal, which rejects by itself (see `#core/service`). */
import { asReply, type Reply, userText } from "#core/envelope";
import { isPresent, type Maybe } from "#core/nullable";
import { doubtLastAnswer, ServiceError } from "#core/service";

/** What a save answered. Some services send the bare id; a shorter text is a count or a message. */
export const savedFields = (reply: unknown): Reply =>
  asReply(typeof reply === "string" && /^[\w-]{16,}$/.test(reply) ? { id: reply } : reply);

/**
 * For a save whose next step needs the stored record's id: a reply without one is a failure. Unless it gives a reason,
 * the record may be stored all the same, as after a save without an answer.
 */
export function checkSavedId<T>(reply: T, fallback = "保存失败"): NonNullable<T> & { id: string } {
  const fields = savedFields(reply);
  if (fields["id"]) return fields as NonNullable<T> & { id: string };
  const reason = userText(fields);
  if (!reason) {
    console.warn("A save was answered without the record's id:", reply);
    doubtLastAnswer();
  }
  throw new ServiceError(reason ? "business" : "server", fields, reason || fallback);
}

/** The other fields may be there, but null. */
export const isIdAlone = (saved: object): boolean => Object.values(saved).filter(isPresent).length === 1;

/**
 * For a next step that needs more than the id: reads the record if the service answered the id alone. The record is
 * stored, even if that fails, so the next try must not add another.
 */
export async function savedRecord<T extends object>(
  reply: Maybe<T>,
  read: (id: string) => Promise<Maybe<object>>,
): Promise<T & { id: string }> {
  const saved = checkSavedId(reply);
  return isIdAlone(saved) ? { ...saved, ...(await read(saved.id)) } : saved;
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
