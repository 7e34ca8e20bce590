/** Counts the unread announcements for pages that show a badge. */
import { get } from "#core/service";

export async function countMessages(): Promise<void> {
  try {
    const reply = await get<{ code?: unknown; data?: unknown }>("HTTP_AGENT_GETBULLETINCOUNTBYUSERID");
    if (String(reply?.code) !== "200") return;
    document.dispatchEvent(new CustomEvent("messageCount", { detail: Number(reply?.data) || 0 }));
  } catch (failure) {
    // Keep the previous badge.
    console.info("unread announcements not counted", failure);
  }
}
