/** Lets a test end the session with the phone's own dialog, which no real page does. */
import { html } from "lit-html";
import { Page } from "#screen/page";
import { button, content } from "#screen/views";
import { showLoginOutTips } from "#session/spare/login";

export default class SampleLogoutPage extends Page {
  view() {
    return html`${content(button({ text: "下线", onClick: () => showLoginOutTips("账号已在别处登录") }))}`;
  }
}
