/** Any form template with any record, to try the form block by itself. */
import { html } from "lit-html";
import { type FormSettings, TemplateForm } from "#blocks/form/templateForm";
import { Page } from "#screen/page";
import { mainView } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

interface SampleQuery {
  settings: FormSettings;
  record?: object;
  title?: string;
}

export default class SampleFormPage extends Page<SampleQuery> {
  form = new TemplateForm(this, this.query.settings);
  /** What the saves would have sent. */
  saved: object[] = [];

  override pageInit() {
    Object.assign(window, { sample: this, shownPage: () => mainView()?.currentPage });
    void this.form.show(this.query.record);
  }

  save(temporary = false) {
    const values = this.form.read({ temporary });
    if (!values) return;
    this.saved.push(this.form.merge(values));
    this.form.saved();
  }

  view() {
    return html`${navbar({ title: this.query.title ?? "表单" })}
      ${content(this.form.view())}
      ${bottomBar([
        { text: "暂存", kind: "plain", onClick: () => this.save(true) },
        { text: "保存", onClick: () => this.save() },
      ])}`;
  }
}
