/** All visits of a customer or a prospect, as its detail hands them over. */
import { html, type TemplateResult } from "lit-html";
import type { CustomerVisit } from "#areas/customers/dealings";
import { visitRow } from "#areas/customers/detail/dynamics";
import { rowsOrEmpty } from "#areas/customers/detail/views";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export default class ClienteleProspectiveVisitController extends Page<{
  visitDatas?: CustomerVisit[];
  customerId?: string;
  protype?: string;
}> {
  view(): TemplateResult {
    const opener = { fromPageUrl: this.page.url, customerId: this.query.customerId };
    const visits = rowsOrEmpty(this.query.visitDatas, (visit) => visitRow(visit, opener));
    return html`${navbar({ title: "拜访记录" })}${content(visits)}`;
  }
}
