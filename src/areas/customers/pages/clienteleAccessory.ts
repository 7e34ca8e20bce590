/** Lets the user look for a file on the phone; nothing is done with it yet. */
import { html } from "lit-html";
import { createRef, ref } from "lit-html/directives/ref.js";
import { Page } from "#screen/page";
import { content, formRow, navbar, section } from "#screen/views";

export default class ClienteleAccessoryPage extends Page {
  private readonly files = createRef<HTMLInputElement>();

  view() {
    const choose = formRow({
      id: "file1",
      label: "附件",
      field: "",
      placeholder: "选择文件",
      onClick: () => this.files.value?.click(),
    });
    return html`
      ${navbar({ title: "附件" })}
      ${content(section("", [choose, html`<input type="file" id="files" hidden ${ref(this.files)} />`]))}`;
  }
}
