/** The services and the browser's mark behind the QR code's sign-in page. Nothing here knows the app's session. */
import type { ApplyParticipant } from "#areas/activities/participants/participant";
import { readJSONText, transmit } from "#core/exchange";
import type { Nullable } from "#core/nullable";

export type ActivityInfo = Nullable<{ merTopic: string }>;

export type SignReply = Nullable<{
  /** "1" when the participant was found, or signed in. */
  success: string;
  content: ApplyParticipant;
  msg: string;
  act: ActivityInfo;
}>;

/** Rejects if there is no usable reply; the error's message is what the server sent instead, if anything. */
async function send(service: string, contentType: string, body: string): Promise<SignReply> {
  const { ending, text } = await transmit({
    method: "POST",
    address: `/reze-act/app/callback/${service}`,
    headers: { Accept: "application/json", "Content-Type": contentType },
    body,
  });
  const reply = ending === "success" ? readJSONText(text) : undefined;
  if (reply === undefined) throw new Error(text);
  return (reply as SignReply | null) ?? {};
}

/** Finds the participant with this phone number. Every reply also names the activity: "" asks for that alone. */
export const checkPhone = (id: string, phone: string): Promise<SignReply> =>
  send("checkPhone", "application/x-www-form-urlencoded", new URLSearchParams({ id, phone }).toString());

export const checkIn = (signInfo: ApplyParticipant): Promise<SignReply> =>
  send("check-in", "application/json", JSON.stringify(signInfo));

const signedKey = (applyId: string): string => `signed_${applyId}`;

/** Whom this browser has signed in for the activity. A mark that can't be read counts as none. */
export function signedHere(applyId: string): ApplyParticipant | undefined {
  try {
    return JSON.parse(localStorage.getItem(signedKey(applyId)) ?? "{}").signInfo ?? undefined;
  } catch {
    return undefined;
  }
}

export function markSigned(
  applyId: string,
  mark: { activityInfo?: ActivityInfo; signInfo: ApplyParticipant },
): void {
  try {
    localStorage.setItem(signedKey(applyId), JSON.stringify(mark));
  } catch {
    // Private browsing may refuse storage; the server has the sign-in all the same.
  }
}
