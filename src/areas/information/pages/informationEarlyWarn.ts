/** Placeholder for the early warnings, which are listed with all warnings for now. */
import { html } from "lit-html";
import { Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

export default class InformationEarlyWarnPage extends Page {
  static override pageName = "InformationEarlyWarn";

  view() {
    return html`${navbar({ title: "预警" })}${content(emptytip())}`;
  }
}
