import { html, type TemplateResult } from "lit-html";
import { Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

/** An address that a menu may name, with no service behind it. */
export abstract class PlaceholderPage extends Page {
  protected abstract readonly title: string;

  view(): TemplateResult {
    return html`${navbar({ title: this.title })}${content(emptytip())}`;
  }
}
