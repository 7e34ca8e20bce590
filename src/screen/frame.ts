/** An external web page in a frame. */
import { html, nothing } from "lit-html";

/**
 * Never add "allow-same-origin": any page can redirect itself to the app's origin, where it would reach the
 * session. Nor may it navigate the app away or open windows of its own.
 */
const SANDBOX = "allow-scripts allow-forms";

export const frame = (address: string, title: string, onLoad?: (event: Event) => void) =>
  html`<iframe class="web-frame" src=${address} title=${title} referrerpolicy="no-referrer"
    sandbox=${SANDBOX} @load=${onLoad ?? nothing}></iframe>`;
