/** A page without content, kept because server menus may name it. */
import { html, type TemplateResult } from "lit-html";
import { Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

export default class ActivityAddCustomerPage extends Page {
  static override pageName = "ActivityAddCustomer";

  view(): TemplateResult {
    return html`${navbar({ title: "添加客户" })}${content(emptytip())}`;
  }
}
