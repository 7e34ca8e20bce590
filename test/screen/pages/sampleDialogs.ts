/** Exposes toasts and dialogs to tests. */
import { html } from "lit-html";
import { rest } from "#core/config";
import * as dialogs from "#screen/dialogs";
import { openLayers as layers } from "#screen/layer";
import { jqalert, jqtoast } from "#screen/outside";
import { Page } from "#screen/page";
import { monthSelect } from "#screen/spare/monthSelect";
import { content, navbar } from "#screen/views";

export default class SampleDialogsPage extends Page {
  override pageInit() {
    // Code that a test evaluates in the browser can't import the app's modules, so it finds them
    // on the window. They are there only once this page has been opened.
    Object.assign(window, { rest, html, dialogs, layers, monthSelect, jqalert, jqtoast });
  }

  view() {
    return html`${navbar({ title: "消息" })}${content(html`<input id="months" aria-label="月份" />`)}`;
  }
}
