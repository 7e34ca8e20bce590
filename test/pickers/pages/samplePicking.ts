/** Opens pickers and exposes their answers to tests. */
import { html } from "lit-html";
import { pick } from "#blocks/optionPicker/pick";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export default class SamplePickingPage extends Page {
  /** One for each call of `pick`, in the order in which they were answered. */
  answers: unknown[] = [];

  pick(page: string, query: object) {
    void pick(page as never, query as never).then((answer) => this.answers.push(answer ?? "nothing"));
  }

  override pageInit() {
    Object.assign(window, { opener: this });
  }
  view() {
    return html`${navbar({ title: "单据" })}${content("")}`;
  }
}
