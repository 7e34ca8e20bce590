/** The dealer's contact persons. */
import { html, type TemplateResult } from "lit-html";
import { askForContacts, listContacts } from "#areas/dealer/dealer";
import { pagedList } from "#blocks/list/pagedList";
import { samePage } from "#screen/address";
import { generateAvatar } from "#screen/helpers";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

const COLOURS = 8;

export default class ContactsPage extends Page {
  static override pageName = "Contacts";

  private readonly list = pagedList(this, {
    load: async () => {
      await askForContacts();
      return listContacts();
    },
    row: ({ id, cFullName, cMobile }) => ({
      media: html`<span class="contact-${(id ?? 0) % COLOURS}">${generateAvatar(cFullName)}</span>`,
      title: cFullName,
      lines: [cMobile],
      onClick: () => openPage("pages/contactsNew", { id }),
    }),
  });

  override afterFromPageBack(): void {
    if (samePage(this.page.fromPage?.url, "pages/contactsNew")) void this.list.reload();
  }

  view(): TemplateResult {
    return html`${navbar({ title: "联系人" })}${content(this.list.view())}`;
  }
}
