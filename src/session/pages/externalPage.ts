/** Shows an external page under its host name, with a link to the phone's browser for sites that refuse framing. */
import { html } from "lit-html";
import { shell } from "#phone/shell";
import { loadingFrame } from "#screen/frame";
import { Page } from "#screen/page";
import { emptytip, navbar } from "#screen/views";
import { webAddress } from "#session/links";

export default class ExternalPage extends Page<{ outsideurl?: string; activeType?: string }> {
  private readonly frame = loadingFrame(this);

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
      ${this.frame(address.href, address.host)}`;
  }
}
