/** All changes to a customer's or a prospect's record, as its detail hands them over. */
import { html, type TemplateResult } from "lit-html";
import type { CustomerChange } from "#areas/customers/dealings";
import { changeRow } from "#areas/customers/detail/dynamics";
import { rowsOrEmpty } from "#areas/customers/detail/views";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export default class ClienteleProspectiveChangeController extends Page<{
  changeDatas?: CustomerChange[];
  protype?: string;
}> {
  view(): TemplateResult {
    return html`${navbar({ title: "变更记录" })}${content(rowsOrEmpty(this.query.changeDatas, changeRow))}`;
  }
}
