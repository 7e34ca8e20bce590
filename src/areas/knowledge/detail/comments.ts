/** The comments below a document, and the bar in which the user writes one. */
import { html, type TemplateResult } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { likeButton } from "#areas/knowledge/detail/likeButton";
import type { Id } from "#areas/knowledge/knowledge";
import {
  addComment,
  type KnowledgeComment,
  listComments,
  listOwnComments,
  OBJECT_TYPE,
  toggleLike,
} from "#areas/knowledge/reactions";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { LostSaves } from "#core/lostSaves";
import { avatarImg, datefmtime } from "#screen/helpers";
import type { Page } from "#screen/page";
import { bottomBar, type RowOptions, section } from "#screen/views";

export class Comments {
  readonly list: PagedList<KnowledgeComment>;
  isFormShown = false;
  private text = "";
  private readonly lost = new LostSaves<KnowledgeComment>();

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
      const isRepeated = this.lost.any;
      const isPosted = isRepeated && hasFirstPage && (await this.hasArrived());
      const comment = isPosted ? undefined : await this.lost.send(this.comment, addComment);
      if (comment?.id && hasFirstPage && !isRepeated) this.list.prepend(comment);
      else void this.list.reload();
      this.text = "";
      this.isFormShown = false;
      this.host.renderNow();
      const heading = this.find(".know-detail-comment");
      this.find(".page-content")?.scrollTo({ top: heading?.offsetTop });
    });
  }

  private get comment() {
    return { objId: this.knowledgeId, content: this.text };
  }

  /** Whether an earlier try without an answer has posted the comment. */
  private async hasArrived(): Promise<boolean> {
    const listings = [listComments(this.knowledgeId), listOwnComments()];
    const [all, own] = await Promise.all(listings.map(async (one) => (await one.fetchPage(0)).rows ?? []));
    // Somebody else may have written the same words.
    const same = (all ?? []).filter(
      ({ id, content }) =>
        content?.trim() === this.text.trim() && own?.some((one) => String(one.id) === String(id)),
    );
    return this.lost.find(same, { fields: ["content"], before: this.list.rows }) !== undefined;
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
