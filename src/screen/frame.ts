/** An external web page in a frame. */
import { html, nothing, type TemplateResult } from "lit-html";
import type { Host } from "#screen/surface";

/**
 * Never add "allow-same-origin": any page can redirect itself to the app's origin, where it would reach the
 * session. Nor may it navigate the app away or open windows of its own.
 */
const SANDBOX = "allow-scripts allow-forms";

export const frame = (address: string, title: string, onLoad?: (event: Event) => void) =>
  html`<iframe class="web-frame" src=${address} title=${title} referrerpolicy="no-referrer"
    sandbox=${SANDBOX} @load=${onLoad ?? nothing}></iframe>`;

/** A frame that shows the loading bar until its page has loaded. */
export function loadingFrame(host: Pick<Host, "render">): (address: string, title: string) => TemplateResult {
  let isLoading = true;
  const onLoad = () => {
    isLoading = false;
    host.render();
  };
  return (address, title) => html`
    ${isLoading ? html`<div class="view-loading" role="status" aria-label="加载中"></div>` : nothing}
    ${frame(address, title, onLoad)}`;
}
