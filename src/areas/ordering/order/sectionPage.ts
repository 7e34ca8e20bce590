/** A page that changes one part of the order: a form over a copy, whose button hands it back. */
import { html, nothing, type TemplateResult } from "lit-html";
import { PickerPage } from "#blocks/optionPicker/pick";
import type { PickerForm } from "#blocks/pickerForm/pickerForm";
import type { BackRule } from "#screen/page";
import { bottomBar, content, navbar, type Part } from "#screen/views";

export abstract class SectionPage<
  Query extends object,
  Answer extends object,
  Fields extends object = Query,
> extends PickerPage<Query, Answer> {
  protected abstract readonly form: PickerForm<Fields>;
  private before = "";

  protected abstract answerOf(fields: Fields): Answer | Promise<Answer>;

  override pageInit(): void {
    this.before = JSON.stringify(this.form.record);
  }

  override backRule(): BackRule {
    return { ask: JSON.stringify(this.form.record) !== this.before };
  }

  /** `body` is the form, or what stands in its place while it can't be filled in. */
  protected formView(
    title: string,
    body: Part = this.form.view(),
    isReady = true,
    beside?: Part,
  ): TemplateResult {
    const done = () => this.form.save(async (fields) => this.handBack(await this.answerOf(fields)));
    const bar = isReady && bottomBar([{ text: "确定", onClick: done }], beside, beside ? "shop-bar" : "");
    return html`${navbar({ title })}${content(body)}${bar || nothing}`;
  }
}
