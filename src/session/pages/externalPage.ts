/** Shows an external page under its host name, with a link to the phone's browser for sites that refuse framing. */
import { html, nothing } from "lit-html";
import { shell } from "#phone/shell";
import { frame } from "#screen/frame";
import { Page } from "#screen/page";
import { emptytip, navbar } from "#screen/views";
import { webAddress } from "#session/links";

export default class ExternalPage extends Page<{ outsideurl?: string; activeType?: string }> {
  private isLoading = true;

  view() {
    const address = webAddress(this.query.outsideurl ?? "");
    if (!address) return html`${navbar({ title: "" })}${emptytip({ text: "链接地址无效" })}`;
    const open = () => {
      const phone = shell();
      if (phone) phone.runtime.openURL(address.href);
      else window.open(address, "_blank", "noopener");
    };
    return html`
      ${navbar({ title: address.host, right: [{ icon: "compass", label: "用浏览器打开", onClick: open }] })}
      ${this.isLoading ? html`<div class="view-loading" role="status" aria-label="加载中"></div>` : nothing}
      ${frame(address.href, address.host, () => {
        this.isLoading = false;
        this.render();
      })}`;
  }
}
