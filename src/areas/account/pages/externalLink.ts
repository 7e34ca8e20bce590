/**
 * An external page in a frame, proxied by the company's service because phones in closed networks can reach nothing
 * else. The service also rewrites links that ask for a new window, so that they stay in the frame.
 */
import { html } from "lit-html";
import { appContext } from "#core/config";
import { loadingFrame } from "#screen/frame";
import { Page } from "#screen/page";
import { emptytip, navbar } from "#screen/views";
import { webAddress } from "#session/links";

const PARAMETER = "externalUrl=";

export default class ExternalLinkPage extends Page {
  static override pageName = "ExternalLink";

  private readonly frame = loadingFrame(this);
  private readonly start = this.page.url.indexOf(PARAMETER);

  override pageInit(): void {
    if (this.start < 0) console.info("请确认url中存在【externalUrl】参数，并保证链接地址的正确性");
  }

  view() {
    const outside = webAddress(this.page.addressQuery["externalUrl"] ?? "");
    if (this.start < 0 || !outside)
      return html`${navbar({ title: "" })}${emptytip({ text: "链接地址无效" })}`;
    // Read to the end of the address: the external URL may have unencoded parameters.
    const address = `${appContext.serviceUrl}/externalRewrite?${this.page.url.slice(this.start)}`;
    return html`
      ${navbar({ title: outside.host })}
      ${this.frame(address, outside.host)}`;
  }
}
