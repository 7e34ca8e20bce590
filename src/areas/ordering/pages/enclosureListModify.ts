/** The order's attachments. However the page is left, the order keeps those that it shows. */
import { html, type TemplateResult } from "lit-html";
import type { OrderAttachment } from "#areas/ordering/order/order";
import { attachmentRow } from "#areas/ordering/order/orderViews";
import { PickerPage } from "#blocks/optionPicker/pick";
import { Downloads } from "#phone/download";
import type { BackRule } from "#screen/page";
import { bottomBar, content, emptytip, navbar, rows } from "#screen/views";

export default class EnclosureListModifyPage extends PickerPage<
  { papers?: readonly OrderAttachment[] },
  { files: OrderAttachment[] }
> {
  static override pageName = "EnclosureListModify";

  private readonly downloads = new Downloads(this);
  private papers = [...(this.query.papers ?? [])];

  override backRule(): BackRule {
    return { action: () => this.handBack({ files: this.papers }) };
  }

  private remove(paper: OrderAttachment): void {
    this.papers = this.papers.filter((one) => one !== paper);
    this.render();
  }

  view(): TemplateResult {
    const row = (paper: OrderAttachment) =>
      attachmentRow(paper, { downloads: this.downloads, remove: () => this.remove(paper) });
    return html`
      ${navbar({ title: `附件(${this.papers.length})` })}
      ${content(this.papers.length ? rows(this.papers.map(row)) : emptytip({ text: "暂无附件" }))}
      ${bottomBar([{ text: "完成", onClick: () => this.handBack({ files: this.papers }) }])}`;
  }
}
