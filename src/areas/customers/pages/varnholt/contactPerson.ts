/** A customer's contacts, as its detail hands them over. */
import { html, type TemplateResult } from "lit-html";
import type { CustomerContact } from "#areas/customers/customer";
import { phoneLink, rowsOrEmpty } from "#areas/customers/detail/views";
import { Page } from "#screen/page";
import { content, navbar, type RowOptions } from "#screen/views";

export default class ContactPersonPage extends Page<{ customerContacts?: CustomerContact[] }> {
  view(): TemplateResult {
    return html`${navbar({ title: "联系人" })}${content(rowsOrEmpty(this.query.customerContacts, contactRow))}`;
  }
}

function contactRow({ name, position, mobile }: CustomerContact): RowOptions {
  const sencondName = [...(name ?? "")][1] ?? "";
  return {
    media: html`<span class="ui-avatar-generated">${sencondName}</span>`,
    title: name,
    lines: [position],
    after: phoneLink(mobile),
  };
}
