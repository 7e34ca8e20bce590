/** Holds the place of the second-tier sales report's detail, which has no service yet. */
import { html, type TemplateResult } from "lit-html";
import { Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

export default class IndentSecondarySalesMessagePage extends Page {
  view(): TemplateResult {
    return html`${navbar({ title: "二批销量详情" })}${content(emptytip())}`;
  }
}
