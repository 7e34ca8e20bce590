/**
 * Asks for a comment and sends it, as one write of the page. After a failure the popup stays open with the comment.
 *
 *     showApproveCommentPopup(this, "Y", {
 *       send: (comment) => approve(this.bill, "Y", comment),
 *       done: () => toast("审批成功", "success").then(() => backToInbox()),
 *     });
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
import type { Host, Page } from "#screen/page";

export interface SendOptions {
  send: (comment: string) => Promise<unknown>;
  /** Runs before `send`. If it resolves with false, the popup closes, and its next opening has the comment again. */
  isCurrent?: () => Promise<boolean>;
  /** Runs after a successful `send`, with the popup closed and the page still locked. */
  done?: () => unknown;
  /** In place of the toast "审批失败:" with the reason. */
  failed?: (failure: unknown) => void;
  /** Offers dictation. */
  dictates?: boolean;
}

export interface CommentOptions extends SendOptions {
  title: string;
  /** The initial comment. */
  text?: string;
  okText?: string;
  /** The toast for an empty comment; without it the comment is optional. */
  emptyText?: string;
}

const WORDS: Readonly<Record<Decision, string>> = { Y: "同意", R: "驳回" };

/** Asks for the reason of a decision; prefilled with "同意" or "驳回". */
export const showApproveCommentPopup = (host: PopupHost, decision: Decision, options: SendOptions): void =>
  openCommentPopup(host, {
    ...options,
    title: `请输入${WORDS[decision]}的理由（必填）`,
    text: WORDS[decision],
    emptyText: "审批时必须输入批语",
  });

type PopupHost = Host & { addBackDefaults?: Page["addBackDefaults"] };

/** What was typed into a popup that closed unanswered, because a push has opened another page. */
const drafts = new WeakMap<Host, { title: string; comment: string }>();

export const openCommentPopup = (host: PopupHost, options: CommentOptions): void =>
  new CommentPopup(host, options).open();

class CommentPopup {
  private comment: string;
  private layer?: Layer;
  private isAnswered = false;
  private readonly box: Ref<HTMLTextAreaElement> = createRef();

  constructor(
    private readonly host: PopupHost,
    private readonly options: CommentOptions,
  ) {
    const draft = drafts.get(host);
    this.comment = draft?.title === options.title ? draft.comment : (options.text ?? "");
    drafts.delete(host);
  }

  open(): void {
    this.layer = openLayer({
      kind: "box",
      className: "popup-alert",
      // A stray tap on the backdrop must not discard the comment.
      closeByBackdrop: false,
      onBackKey: () => this.cancel(),
      onClose: () => this.keepDraft(),
      view: () => this.view(),
    });
  }

  private view(): TemplateResult {
    const { title, okText = "确定", dictates } = this.options;
    const isSending = this.layer?.isWriting ?? false;
    const type = (event: Event) => {
      this.comment = (event.target as HTMLTextAreaElement).value;
    };
    return html`
      <h2 class="close1-title">${title}</h2>
      <div class="comment-box">
        <textarea id="remark" rows="4" aria-label=${title} .value=${this.comment} ?readonly=${isSending}
          @input=${type} ${ref(this.box)}></textarea>
        ${
          dictates
            ? html`<button type="button" class="comment-voice" aria-label="语音输入" @click=${() => this.speak()}>${icon("voice")}</button>`
            : ""
        }
      </div>
      <div class="dialog-buttons">
        <button type="button" class="dialog-button popButton" modalBtnType="cancel" ?disabled=${isSending}
          @click=${() => this.cancel()}>取消</button>
        <button type="button" class="dialog-button dialog-button-strong popButton" modalBtnType="confirm" ?disabled=${isSending}
          @click=${() => this.confirm()}>${isSending ? html`<span class="loader loader-small"></span>` : ""}${okText}</button>
      </div>`;
  }

  private cancel(): void {
    if (this.host.isWriting) return;
    this.isAnswered = true;
    this.layer?.close();
  }

  private keepDraft(): void {
    const { host, comment, options } = this;
    if (this.isAnswered || comment === (options.text ?? "")) return;
    drafts.set(host, { title: options.title, comment });
    host.addBackDefaults?.(() => ({ ask: drafts.has(host) }));
  }

  private async confirm(): Promise<void> {
    const { emptyText, send, done, failed = (failure) => reportFailure(failure, "审批失败:") } = this.options;
    if (!this.comment && emptyText) return void toast(emptyText, "tips");
    const layer = this.layer!;
    // The popup is locked during the request; the page until `done` has ended.
    await this.host.write(async () => {
      let isCurrent = true;
      let isSent = false;
      const attempt = async () => {
        isCurrent = (await this.options.isCurrent?.()) ?? true;
        if (isCurrent) await send(this.comment);
        isSent = isCurrent;
      };
      await layer.write(() => attempt().catch(failed));
      if (!isCurrent) layer.close();
      if (!isSent) return;
      this.isAnswered = true;
      drafts.delete(this.host);
      layer.close();
      await done?.();
    });
  }

  private async speak(): Promise<void> {
    const words = await dictate();
    // Keep what was typed in the meantime.
    this.comment += words;
    this.layer?.renderNow();
    if (this.box.value) moveEnd(this.box.value);
  }
}
