/** Holds the place of the second-tier sales report's entry form, which has no service yet. */
import { html, type TemplateResult } from "lit-html";
import { Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

export default class IndentSecondarySalesAddedPage extends Page {
  view(): TemplateResult {
    return html`${navbar({ title: "二批销量上报" })}${content(emptytip())}`;
  }
}
