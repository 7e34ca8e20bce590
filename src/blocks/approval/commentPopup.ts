/**
 * Asks for a comment and sends it. The popup goes only when that has succeeded: a failure leaves the comment as
 * it was typed. Bills of the ERP system use it as it is:
 *
 *     showApproveCommentPopup("Y", { send: (comment) => approve(this.bill, "Y", comment) });
 */
import { html, type TemplateResult } from "lit-html";
import { createRef, type Ref, ref } from "lit-html/directives/ref.js";
import type { Decision } from "#blocks/approval/workflow";
import { reportFailure } from "#core/service";
import { dictate } from "#phone/dictation";
import { moveEnd } from "#phone/keyboard";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import { type Layer, openLayer } from "#screen/layer";

export interface SendOptions {
  send: (comment: string) => Promise<unknown>;
  /** In place of the toast "审批失败:" with the reason. */
  failed?: (failure: unknown) => void;
  /** The comment can be spoken. */
  dictates?: boolean;
}

export interface CommentOptions extends SendOptions {
  title: string;
  /** What stands in the box at first. */
  text?: string;
  okText?: string;
  /** What the user is told who leaves the box empty; without it he may. */
  emptyText?: string;
}

const WORDS: Readonly<Record<Decision, string>> = { Y: "同意", R: "驳回" };

/** Asks for the reason of a decision; the word for it stands there already. */
export const showApproveCommentPopup = (decision: Decision, options: SendOptions): void =>
  openCommentPopup({
    ...options,
    title: `请输入${WORDS[decision]}的理由（必填）`,
    text: WORDS[decision],
    emptyText: "审批时必须输入批语",
  });

export const openCommentPopup = (options: CommentOptions): void => new CommentPopup(options).open();

class CommentPopup {
  private comment: string;
  private isSending = false;
  private layer?: Layer;
  private readonly box: Ref<HTMLTextAreaElement> = createRef();

  constructor(private readonly options: CommentOptions) {
    this.comment = options.text ?? "";
  }

  open(): void {
    this.layer = openLayer({
      kind: "box",
      className: "popup-alert",
      // A tap beside it, as on the way to the keyboard, must not cost the comment.
      closeByBackdrop: false,
      onBackKey: () => this.cancel(),
      view: () => this.view(),
    });
  }

  private view(): TemplateResult {
    const { title, okText = "确定", dictates } = this.options;
    const type = (event: Event) => {
      this.comment = (event.target as HTMLTextAreaElement).value;
    };
    return html`
      <h2 class="close1-title">${title}</h2>
      <div class="comment-box">
        <textarea id="remark" rows="4" aria-label=${title} .value=${this.comment} ?readonly=${this.isSending}
          @input=${type} ${ref(this.box)}></textarea>
        ${
          dictates
            ? html`<button type="button" class="comment-voice" aria-label="语音输入" @click=${() => this.speak()}>${icon("voice")}</button>`
            : ""
        }
      </div>
      <div class="dialog-buttons">
        <button type="button" class="dialog-button popButton" modalBtnType="cancel" ?disabled=${this.isSending}
          @click=${() => this.cancel()}>取消</button>
        <button type="button" class="dialog-button dialog-button-strong popButton" modalBtnType="confirm" ?disabled=${this.isSending}
          @click=${() => this.confirm()}>${this.isSending ? html`<span class="loader loader-small"></span>` : ""}${okText}</button>
      </div>`;
  }

  /** What has been sent can't be called back from here. */
  private cancel(): void {
    if (!this.isSending) this.layer?.close();
  }

  private async confirm(): Promise<void> {
    const { emptyText, send, failed = (failure) => reportFailure(failure, "审批失败:") } = this.options;
    if (this.isSending) return;
    if (!this.comment && emptyText) return void toast(emptyText, "tips");
    this.sending(true);
    try {
      await send(this.comment);
      this.layer?.close();
    } catch (failure) {
      this.sending(false);
      failed(failure);
    }
  }

  private sending(isSending: boolean): void {
    this.isSending = isSending;
    this.layer?.render();
  }

  private async speak(): Promise<void> {
    const words = await dictate();
    // What has been typed in the meantime stays.
    this.comment += words;
    this.layer?.renderNow();
    if (this.box.value) moveEnd(this.box.value);
  }
}
