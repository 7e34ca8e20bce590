/**
 * The row of a terminal's page that leads to its attachments. What the user has changed there is saved at once;
 * after a failed save the changes are kept, to be saved again or edited further.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { type AttachmentGroup, fileChanges, shownFiles } from "#areas/terminals/attachment";
import { saveAttachments } from "#areas/terminals/save";
import type { Terminal } from "#areas/terminals/terminal";
import { pick } from "#blocks/optionPicker/pick";
import { toast } from "#screen/dialogs";
import type { Page } from "#screen/page";
import { button, listRow, rows, section } from "#screen/views";

export class AttachmentEntry {
  /** Changed groups that are not stored yet. */
  private unsaved?: AttachmentGroup[];

  constructor(
    private readonly page: Page<object>,
    private readonly saved: () => unknown,
  ) {
    page.addBackDefaults(() => ({ ask: this.unsaved !== undefined }));
  }

  /** Wraps an action that leads away from the page: it is refused while there are unsaved changes. */
  savedFirst = (action: () => unknown) => () =>
    this.unsaved ? toast("附件的修改还没有保存", "tips") : action();

  private async open(terminal: Terminal, files: AttachmentGroup[], readOnly: boolean): Promise<void> {
    const terminalStoreId = terminal.id ?? undefined;
    const answer = await pick("pages/attachment", { files, terminalStoreId, readOnly });
    if (!answer) return;
    const hasChanges = fileChanges(terminal.terminalAttachGroupDtos, answer.files).length > 0;
    if (hasChanges || this.unsaved) await this.save(terminal, answer.files);
  }

  view(terminal: Terminal, mayEdit: boolean): TemplateResult {
    const groups = this.unsaved ?? terminal.terminalAttachGroupDtos ?? [];
    const open = () => this.open(terminal, groups, !mayEdit);
    const row = listRow({
      title: "附件",
      after: html`<span class="num">(${this.unsaved ? countShown(this.unsaved) : countStored(terminal)})</span>`,
      onClick: groups.length ? open : undefined,
    });
    return section("", html`${rows(row)}${this.unsaved ? this.again(terminal, this.unsaved) : nothing}`);
  }

  private again(terminal: Terminal, unsaved: AttachmentGroup[]): TemplateResult {
    const save = { text: "重新保存", onClick: () => this.save(terminal, unsaved) };
    return html`<div class="terminal-unsaved" role="status">
      ${this.page.isWriting ? "正在保存附件" : "附件的修改还没有保存"}
      ${button({ ...save, kind: "plain", busy: this.page.isWriting })}
    </div>`;
  }

  private save(terminal: Terminal, groups: AttachmentGroup[]): Promise<void> {
    return this.page.write(async () => {
      this.unsaved = groups;
      await saveAttachments(terminal.id, groups);
      toast("保存成功", "success");
      await this.saved();
      this.unsaved = undefined;
    });
  }
}

const countStored = ({ terminalAttachGroupDtos }: Terminal): number =>
  (terminalAttachGroupDtos ?? []).reduce((sum, { attachmentCount }) => sum + Number(attachmentCount ?? 0), 0);
const countShown = (groups: AttachmentGroup[]): number =>
  groups.reduce((sum, group) => sum + shownFiles(group).length, 0);
