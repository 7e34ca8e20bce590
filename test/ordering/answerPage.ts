/** Stands for each page behind the order confirmation: it shows its query and answers with the JSON typed in. */
import { html } from "lit-html";
import { PickerPage } from "#blocks/optionPicker/pick";
import { goBack, refreshPage } from "#screen/stack";
import { button } from "#screen/views";

export class AnswerPage extends PickerPage<object, object> {
  view() {
    return html`<output hidden>${JSON.stringify(this.query)}</output>
      <input aria-label="answer" />${button({ text: "选好了", onClick: () => this.answer() })}`;
  }

  private answer(): void {
    const answer = JSON.parse(this.page.container.querySelector("input")!.value);
    if (!this.isPicking) {
      refreshPage("pages/confirmOrder", answer);
      void goBack();
    } else this.handBack(answer);
  }
}
