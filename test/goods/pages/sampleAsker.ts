/** A page that needs goods. It shows what it gets from the pages that choose them. */
import { html } from "lit-html";
import { Page } from "#screen/page";

export default class SampleAskerPage extends Page {
  static override pageName = "sampleAsker";

  override afterFromPageBack(): void {
    const { url, fromPage, query } = this.page;
    Object.assign(window, { asker: { url, from: fromPage?.name, query } });
  }

  view() {
    return html`<h1>需要商品</h1>`;
  }
}
