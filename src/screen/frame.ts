/** An outside web page inside one of ours. */
import { html, nothing } from "lit-html";

const NEEDS = "allow-scripts allow-forms allow-popups";

/**
 * The page may not lead the app away. One that comes from the app's own address, as a forwarded page does,
 * gets no address at all: its scripts would else reach the session.
 */
export function frame(address: string, title: string, onLoad?: (event: Event) => void) {
  const isOwn = new URL(address, document.baseURI).origin === location.origin;
  return html`<iframe class="web-frame" src=${address} title=${title} referrerpolicy="no-referrer"
    sandbox=${isOwn ? NEEDS : `${NEEDS} allow-same-origin`} @load=${onLoad ?? nothing}></iframe>`;
}
