/** Asks at the start whether there is a newer version of the app, and offers it. */

import { html, nothing } from "lit-html";
import { isOn, type Nullable } from "#core/nullable";
import { post, reportFailure, ServiceError } from "#core/service";
import type { PhoneShell } from "#phone/shell";
import { saveConfirm } from "#screen/dialogs";
import { picture } from "#screen/icons";
import { openLayer } from "#screen/layer";
import { mainView } from "#screen/stack";
import { button } from "#screen/views";
import { pressToLeave } from "#session/leaveApp";
import { openLogin } from "#session/login/loginPopup";

type Version = Nullable<{
  /** "1": a newer version is offered; `forceUpgrade` "1": it cannot be skipped. */
  upgrade: string;
  forceUpgrade: string;
  /**
   * Only displayed: whether it counts as newer is decided by `upgrade`, with no comparison here.
   */
  version: string;
  description: string;
  url: string;
}>;

/**
 * Sends the system name in lower case with the running version, and shows the offer only if the
 * reply has `upgrade` switched on; an empty reply shows nothing.
 */
export async function checkVersion(phone: PhoneShell): Promise<void> {
  const known = { device: phone.os.name.toLowerCase(), version: phone.runtime.version };
  try {
    const newest = await post<Version>("HTTP_COMMON_GETVERSION", known);
    if (newest && isOn(newest.upgrade)) offer(phone, newest);
  } catch (failure) {
    // Failures of the connection or the server get a dialog that leads to the login once it
    // closes; other failures are just reported.
    if (failure instanceof ServiceError && ["network", "server", "timeout"].includes(failure.kind))
      saveConfirm({
        text: "当前网络不给力，请稍后重试",
        button: [{ text: "确定", strong: true }],
        // The login would end a form or a save that the user has begun meanwhile.
        onClose: () => mainView()?.isInUse || openLogin(),
      });
    else reportFailure(failure);
  }
}

/**
 * The backdrop closes neither kind of offer. A forced one also lacks the skip button and hands the
 * back key to `pressToLeave`, so nothing here closes it.
 */
function offer(phone: PhoneShell, { version, description, url, forceUpgrade }: Version): void {
  const isForced = isOn(forceUpgrade);
  openLayer({
    outlivesPage: true,
    kind: "box",
    className: "updataVersion",
    closeByBackdrop: false,
    onBackKey: isForced ? pressToLeave : undefined,
    // The download button leaves the layer open and does nothing without an address. An empty
    // description gets the general text, which is why `||` is used.
    view: (layer) => html`<div class="updataVersionBg">
      <img src=${picture("updata")} alt="" />
      <p class="num">当前版本(${phone.runtime.version})</p>
      <p class="num"><b>最新版本(${version})</b></p>
      <ul><li>${description || "优化了部分已知BUG"}</li></ul>
      ${button({ text: "下载最新版", className: "newBtn", onClick: () => url && phone.runtime.openURL(url) })}
      ${isForced ? nothing : button({ text: "跳过此版本", kind: "plain", className: "jumpNewBtn", onClick: () => layer.close() })}
    </div>`,
  });
}
