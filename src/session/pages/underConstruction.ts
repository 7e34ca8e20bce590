/** Stands in for screens that are not built yet; goes when the last one is. */
import { html } from "lit-html";
import { Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

export default class UnderConstructionPage extends Page {
  static override pageName = "UnderConstruction";
  view() {
    return html`${navbar({ title: "" })}${content(emptytip({ text: "页面建设中", picture: "building" }))}`;
  }
}
