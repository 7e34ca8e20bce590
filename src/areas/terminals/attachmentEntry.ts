/**
 * The line of a terminal's page that leads to its attachments. What the user has changed there is saved at once;
 * while that fails it stays here, to be saved again or changed further.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import type { AttachmentGroup } from "#areas/terminals/attachment";
import { changedFiles, shownFiles } from "#areas/terminals/attachment";
import { saveAttachments } from "#areas/terminals/save";
import type { Terminal } from "#areas/terminals/terminal";
import { pick } from "#blocks/optionPicker/pick";
import { reportFailure } from "#core/service";
import { toast } from "#screen/dialogs";
import type { Page } from "#screen/page";
import { button, listRow, rows, section } from "#screen/views";

export class AttachmentEntry {
  /** Changed groups that are not stored yet. */
  private unsaved?: AttachmentGroup[];
  private isSaving = false;

  constructor(
    private readonly page: Page<object>,
    private readonly saved: () => unknown,
  ) {
    page.addBackDefaults(() => ({ ask: this.unsaved !== undefined }));
  }

  private async open(terminal: Terminal, files: AttachmentGroup[], readOnly: boolean): Promise<void> {
    const terminalStoreId = terminal.id ?? undefined;
    const answer = await pick("pages/attachment", { files, terminalStoreId, readOnly });
    if (!answer || changedFiles(answer.files).length === 0) return;
    this.unsaved = answer.files;
    await this.save(terminal);
  }

  view(terminal: Terminal, mayEdit: boolean): TemplateResult {
    const groups = this.unsaved ?? terminal.terminalAttachGroupDtos ?? [];
    const open = () => this.open(terminal, groups, !mayEdit);
    const row = listRow({
      title: "附件",
      after: html`<span class="num">(${this.unsaved ? countShown(this.unsaved) : countStored(terminal)})</span>`,
      onClick: groups.length && !this.isSaving ? open : undefined,
    });
    return section("", html`${rows(row)}${this.unsaved ? this.again(terminal) : nothing}`);
  }

  private again(terminal: Terminal): TemplateResult {
    const save = { text: "重新保存", onClick: () => this.save(terminal) };
    return html`<div class="terminal-unsaved" role="status">
      ${this.isSaving ? "正在保存附件" : "附件的修改还没有保存"}
      ${button({ ...save, kind: "plain", busy: this.isSaving })}
    </div>`;
  }

  private async save(terminal: Terminal): Promise<void> {
    if (this.isSaving || !this.unsaved) return;
    this.isSaving = true;
    this.page.render();
    try {
      await saveAttachments(terminal.id, this.unsaved);
      toast("保存成功", "success");
      await this.saved();
      this.unsaved = undefined;
    } catch (failure) {
      reportFailure(failure);
    }
    this.isSaving = false;
    this.page.render();
  }
}

const countStored = ({ terminalAttachGroupDtos }: Terminal): number =>
  (terminalAttachGroupDtos ?? []).reduce((sum, { attachmentCount }) => sum + Number(attachmentCount ?? 0), 0);
const countShown = (groups: AttachmentGroup[]): number =>
  groups.reduce((sum, group) => sum + shownFiles(group).length, 0);
