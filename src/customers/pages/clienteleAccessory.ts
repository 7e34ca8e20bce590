/** Lets the user look for a file on the phone; nothing is done with it yet. */
import { html } from "lit-html";
import { createRef, ref } from "lit-html/directives/ref.js";
import { Page } from "#screen/page";
import { button, content, navbar } from "#screen/views";

export default class ClienteleAccessoryPage extends Page {
  static override pageName = "clienteleAccessory";
  private readonly files = createRef<HTMLInputElement>();

  view() {
    return html`
      ${navbar({ title: "附件" })}
      ${content(
        html`<p class="file-chooser">
          ${button({ id: "file1", text: "选择文件", onClick: () => this.files.value?.click() })}
          <input type="file" id="files" hidden ${ref(this.files)} />
        </p>`,
      )}`;
  }
}
