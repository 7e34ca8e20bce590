/** Edits a product's description. It comes and goes percent-escaped, with %uXXXX for Chinese. */
import { html, type TemplateResult } from "lit-html";
import { PickerPage } from "#blocks/optionPicker/pick";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import type { BackRule } from "#screen/page";
import { bottomBar, content, navbar } from "#screen/views";

export default class AddDescribePage extends PickerPage<{ content?: string }, { content: string }> {
  private readonly given = unescape(this.query.content ?? "");
  private readonly form = new PickerForm(this, {
    record: { text: this.given },
    sections: (row) => [[row.textarea("text", "商品描述")]],
  });

  override backRule(): BackRule {
    return { ask: this.form.record.text !== this.given };
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "商品描述" })}${content(this.form.view())}
      ${bottomBar([{ text: "完成", onClick: () => this.handBack({ content: escape(this.form.record.text) }) }])}`;
  }
}
