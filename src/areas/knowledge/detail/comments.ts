/** The comments below a document, and the bar in which the user writes one. */
import { html, type TemplateResult } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { likeButton } from "#areas/knowledge/detail/likeButton";
import type { Id } from "#areas/knowledge/knowledge";
import {
  addComment,
  type KnowledgeComment,
  listComments,
  OBJECT_TYPE,
  toggleLike,
} from "#areas/knowledge/reactions";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { avatarImg, datefmtime } from "#screen/helpers";
import type { Page } from "#screen/page";
import { bottomBar, type RowOptions, section } from "#screen/views";

export class Comments {
  readonly list: PagedList<KnowledgeComment>;
  isFormShown = false;
  private text = "";

  constructor(
    private readonly host: Page<object>,
    private readonly knowledgeId: Id,
  ) {
    host.addBackDefaults(() => ({ ask: this.text.trim() !== "" }));
    this.list = pagedList(host, {
      load: () => listComments(knowledgeId),
      row: (comment) => this.row(comment),
      end: "loaded",
      pull: false,
      empty: { text: "暂无留言" },
    });
  }

  toggleForm(): void {
    this.isFormShown = !this.isFormShown;
    // Phones only show the keyboard for a focus that is set within the tap.
    this.host.renderNow();
    this.find(".ui-commentform-input")?.focus();
  }

  view(): TemplateResult {
    const { total } = this.list;
    const title = total === undefined ? "留言" : `留言(${total})`;
    return section(title, this.list.view(), undefined, "know-section know-detail-comment");
  }

  formView() {
    const input = html`<textarea class="ui-commentform-input" rows="2" aria-label="留言" placeholder="写下你的留言"
      .value=${live(this.text)} @input=${(event: Event) => this.type(event)}></textarea>`;
    const buttons = [
      { text: "取消", onClick: () => this.toggleForm() },
      { text: "发送", onClick: () => this.send() },
    ];
    return bottomBar(buttons, input, "ui-commentform");
  }

  private type({ target }: Event): void {
    this.text = (target as HTMLTextAreaElement).value;
  }

  private async send(): Promise<void> {
    if (!this.text.trim()) return;
    await this.host.write(async () => {
      const hasFirstPage = this.list.loading !== "first" && this.list.failed !== "first";
      const comment = await addComment({ objId: this.knowledgeId, content: this.text });
      if (comment?.id && hasFirstPage) this.list.prepend(comment);
      else void this.list.reload();
      this.text = "";
      this.isFormShown = false;
      this.host.renderNow();
      const heading = this.find(".know-detail-comment");
      this.find(".page-content")?.scrollTo({ top: heading?.offsetTop });
    });
  }

  private row(comment: KnowledgeComment): RowOptions {
    const like = () =>
      this.host.write(async () =>
        this.list.replace(comment, { ...comment, ...(await toggleLike(OBJECT_TYPE.comment, comment)) }),
      );
    return {
      className: "comment-item",
      media: html`<img src=${avatarImg(comment.creatorPic)} alt="" loading="lazy" />`,
      title: html`${comment.creator}<small>${datefmtime(comment.creationTime)}</small>`,
      lines: [comment.content],
      aside: likeButton(comment, like),
    };
  }

  private find(selector: string): HTMLElement | null {
    return this.host.page.container.querySelector(selector);
  }
}
