/** The comments below a report, and the form for a new one at the bottom of the page. */
import { html, nothing, type TemplateResult } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { createRef, ref } from "lit-html/directives/ref.js";
import {
  type DailyReportComment,
  deleteComment,
  getDailyCommont,
  NO_STARS,
  postComment,
} from "#areas/reports/comment";
import { personMark } from "#areas/reports/reportViews";
import { loadedRecord } from "#blocks/loadedRecord";
import { getValueFromLocalStorage } from "#core/storage";
import { ask, toast } from "#screen/dialogs";
import { minutefmt, starShow } from "#screen/helpers";
import { icon } from "#screen/icons";
import type { Page } from "#screen/page";
import { refreshPage } from "#screen/stack";
import { bottomBar, listRow, type Part, rows, section } from "#screen/views";

const EMPTY = { isFormOpen: false, text: "", star: NO_STARS };

export class CommentSection {
  private readonly comments;
  private readonly top = createRef();
  /** The comment that is being written. It survives the reload after an edit of the report. */
  private readonly draft: typeof EMPTY;

  constructor(
    private readonly host: Page<object>,
    private readonly reportId: string,
  ) {
    const key = `comment ${reportId}`;
    host.kept[key] ??= { ...EMPTY };
    this.draft = host.kept[key] as typeof EMPTY;
    host.addBackDefaults(() => ({ ask: this.draft.text !== "" }));
    this.comments = loadedRecord(host, {
      load: () => getDailyCommont(reportId),
      // The list beneath shows their number.
      onLoad: ({ total }) => refreshPage("pages/dailyReport", { id: reportId, commentNum: total }),
      lines: 2,
    });
  }

  load(): Promise<void> {
    return this.comments.load();
  }

  view(): TemplateResult {
    const loaded = this.comments.value;
    const list = this.comments.view((comments) =>
      comments.rows.length
        ? rows(comments.rows.map((comment) => this.rowView(comment)))
        : html`<p class="ui-card-emptytip">暂无评论</p>`,
    );
    return html`<div class="report-comments" ${ref(this.top)}>${section(loaded ? `评论(${loaded.total})` : "评论", list)}</div>`;
  }

  formView(): Part {
    const toggle = () => this.change({ isFormOpen: !this.draft.isFormOpen });
    if (!this.draft.isFormOpen) return bottomBar([{ text: "写评论", kind: "plain", onClick: toggle }]);
    return html`
      <div class="report-comment-form">
        <div class="report-stars" role="group" aria-label="评分">
          <span>评分</span>${[1, 2, 3, 4, 5].map((star) => this.starView(star))}<b class="num">${Math.max(this.draft.star, 0)}</b>
        </div>
        <textarea rows="3" aria-label="评论内容" placeholder="请输入评论内容" .value=${live(this.draft.text)}
          @input=${({ target }: Event) => this.change({ text: (target as HTMLTextAreaElement).value })}></textarea>
      </div>
      ${bottomBar([
        { text: "收起", kind: "plain", onClick: toggle },
        { text: "发表", onClick: () => this.host.write(() => this.post()) },
      ])}`;
  }

  private starView(star: number): TemplateResult {
    return html`<button type="button" class=${star <= this.draft.star ? "report-star-on" : ""} aria-label="${star}星"
      aria-pressed=${star === this.draft.star} @click=${() => this.change({ star })}>${icon("collected")}</button>`;
  }

  private rowView({ id, userId, userName, creationTime, content, star }: DailyReportComment): TemplateResult {
    const isMine = id && userId && String(userId) === getValueFromLocalStorage("userId");
    return listRow({
      media: personMark(userName),
      title: userName,
      after: html`${starShow(star)}`,
      lines: [
        content ? html`<span class="report-comment-text">${content}</span>` : nothing,
        minutefmt(creationTime),
      ],
      button: isMine
        ? { text: icon("delete"), label: "删除评论", onClick: () => this.delete(id) }
        : undefined,
    });
  }

  private change(changes: Partial<typeof EMPTY>): void {
    Object.assign(this.draft, changes);
    this.host.render();
  }

  private async post(): Promise<void> {
    if (!this.draft.text) return void toast("请输入评论内容！", "tips");
    const { text: content, star } = this.draft;
    const comment = await postComment(this.reportId, { content, star });
    const shown = this.comments.value;
    if (shown && comment?.id) this.comments.set({ rows: [comment, ...shown.rows], total: shown.total + 1 });
    else void this.comments.load();
    this.change(EMPTY);
    requestAnimationFrame(() => this.top.value?.scrollIntoView());
  }

  private async delete(id: string): Promise<void> {
    if (!(await ask("确认删除此单据？", "", "删除"))) return;
    await this.host.write(async () => {
      await deleteComment(id);
      await this.comments.load();
    });
  }
}
