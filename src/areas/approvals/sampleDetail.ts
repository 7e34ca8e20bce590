/** The static mock-up of a bill's detail; it loads and saves nothing. */
import { html, type TemplateResult } from "lit-html";
import { ask } from "#screen/dialogs";
import { Page } from "#screen/page";
import { bottomBar, content, fact, navbar, type Part, section } from "#screen/views";

const FIELDS = ["单据编号", "单据类型", "申请人", "申请时间", "关键信息"];

/** The bill's header with placeholder values. */
export const emptyForm = (): TemplateResult =>
  section(
    "单据信息",
    FIELDS.map((label) => fact(label, "")),
  );

export abstract class SampleDetailPage extends Page {
  protected abstract readonly title: string;
  protected abstract card(): Part;
  protected abstract content(): Part;

  view(): TemplateResult {
    const confirm = { text: "确定", onClick: () => void ask("Are you sure?") };
    return html`
      ${navbar({ title: this.title })}
      ${content([this.card(), this.content()])}
      ${bottomBar([confirm])}`;
  }
}
