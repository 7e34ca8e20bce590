/** Announcements to all users: each is shown until somebody has acknowledged it. */

import { html } from "lit-html";
import { appContext } from "#core/config";
import type { Nullable } from "#core/nullable";
import { get } from "#core/service";
import { shell } from "#phone/shell";
import { askLayer } from "#screen/layer";
import { mainView } from "#screen/stack";
import { button } from "#screen/views";
import { clicked } from "#session/links";

type Broadcast = Nullable<{
  id: string;
  title: string;
  content: string;
  outhref: string;
}>;

let isAsking = false;

/** Looks for a new announcement and shows it. True once the user has acknowledged one. */
export async function askForBroadcast(): Promise<boolean> {
  if (isAsking) return false;
  isAsking = true;
  try {
    const reply = await get<{ code?: unknown; data?: { broadCast?: Broadcast } }>(
      "HTTP_BROADCAST_GETBROADCAST",
    );
    const news = String(reply?.code) === "200" ? reply?.data?.broadCast : undefined;
    if (!news || !mainView() || isKnown(news.id)) return false;
    const answer = await show(news);
    if (answer === "link" && news.outhref) void clicked(news.outhref, true);
    if (answer === "known") remember(news.id);
    return answer === "known";
  } catch (failure) {
    console.info("no announcement fetched", failure);
    return false;
  } finally {
    isAsking = false;
  }
}

const show = ({ title, content, outhref }: Broadcast): Promise<"known" | "link" | undefined> =>
  askLayer({
    outlivesPage: true,
    kind: "box",
    className: "broadcast",
    closeByBackdrop: false,
    view: (answer) => html`
      <h2>${title}</h2>
      <p class="broadcast-text">${content}</p>
      ${outhref ? html`<button type="button" class="broadcast-link" @click=${() => answer("link")}>请访问：${outhref}</button>` : ""}
      ${button({ text: "我知道了", onClick: () => answer("known") })}`,
  });

/** On a phone the acknowledgement survives logouts; a browser keeps it in memory. */
const isKnown = (id: Broadcast["id"]): boolean =>
  [appContext.broadId, shell()?.storage.getItem("broadId")].includes(String(id));

function remember(id: Broadcast["id"]): void {
  const phone = shell();
  if (phone) phone.storage.setItem("broadId", String(id));
  else appContext.broadId = String(id);
}
