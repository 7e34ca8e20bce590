/** Placeholder for an early warning's detail; see `informationEarlyWarn`. */
import { html } from "lit-html";
import { Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

export default class InforWarnDetailPage extends Page {
  static override pageName = "InforWarnDetail";

  view() {
    return html`${navbar({ title: "预警详情" })}${content(emptytip())}`;
  }
}
