/** One document. A reader likes, collects, comments and shares it; its author edits, submits or deletes a draft. */
import { html, nothing } from "lit-html";
import { AudioPlayer } from "#areas/knowledge/audioPlayer";
import { Attachments } from "#areas/knowledge/detail/attachments";
import { Comments } from "#areas/knowledge/detail/comments";
import { likeButton } from "#areas/knowledge/detail/likeButton";
import { shareKnowledge } from "#areas/knowledge/detail/share";
import { documentView } from "#areas/knowledge/documentView";
import {
  deleteKnowledge,
  getKnowledge,
  getRelated,
  type Id,
  submitKnowledge,
} from "#areas/knowledge/knowledge";
import { knowledgeRow } from "#areas/knowledge/knowledgeRow";
import { saveLookHistory } from "#areas/knowledge/lookHistory";
import { OBJECT_TYPE, toggleCollect, toggleLike } from "#areas/knowledge/reactions";
import { type KnowledgeRecord, stageOf, voicePath, WITHDRAWN } from "#areas/knowledge/record";
import { changeState } from "#blocks/approval/changeState";
import { article } from "#blocks/article";
import { loadedRecord } from "#blocks/loadedRecord";
import { isOn } from "#core/nullable";
import { isRefusal } from "#core/service";
import { confirmCaution, toast } from "#screen/dialogs";
import { knowledgeEmptytip, knowStatus } from "#screen/helpers";
import { icon } from "#screen/icons";
import { mayLeave } from "#screen/leave";
import { Page } from "#screen/page";
import { goBack, openPage, refreshPage, reloadPage } from "#screen/stack";
import { bottomBar, content, listRow, navbar, type Part, rows, section } from "#screen/views";

/** After scrolling this many pixels, the document's own title is out of view. */
const TITLE_HEIGHT = 80;
const TITLE_LENGTH = 8;

export default class KnowledgeDetailPage extends Page<{ knowledgeId: Id }> {
  static override pageName = "KnowledgeDetail";

  private readonly id = this.query.knowledgeId;
  private readonly knowledge = loadedRecord(this, {
    load: () => getKnowledge(this.id),
    onLoad: (knowledge) => void this.begin(knowledge),
  });
  private readonly related = loadedRecord(this, { load: () => getRelated(this.id), lines: 2 });
  private readonly comments = new Comments(this, this.id);
  private readonly attachments = new Attachments(this, this.id);
  private player?: AudioPlayer;
  private isScrolled = false;

  override pageInit(): void {
    // Both are shown below the document, but load at the same time.
    void this.related.load();
    void this.comments.list.reload();
    this.page.container.addEventListener("scroll", (event) => this.onScroll(event.target as Element), true);
    this.onRelease(() => this.player?.stop());
  }

  private async begin(knowledge: KnowledgeRecord): Promise<void> {
    const stage = stageOf(knowledge);
    if (stage === "withdrawn") {
      await toast(WITHDRAWN, "error");
      await goBack();
    } else if (stage === "published") {
      const voice = voicePath(knowledge);
      if (voice) this.player ??= new AudioPlayer(voice, { render: () => this.render(), tell: toast });
      await saveLookHistory(knowledge);
    }
  }

  override refresh(): void {
    void this.knowledge.load();
    void this.comments.list.reload();
  }

  private onScroll(scroller: Element): void {
    const isScrolled = scroller.scrollTop > TITLE_HEIGHT;
    if (!scroller.matches(".page-content") || isScrolled === this.isScrolled) return;
    this.isScrolled = isScrolled;
    this.render();
  }

  private get title(): string {
    const name = [...((this.isScrolled && this.knowledge.value?.name) || "知识详情")];
    return name.slice(0, TITLE_LENGTH).join("") + (name.length > TITLE_LENGTH ? "..." : "");
  }

  view() {
    const { value } = this.knowledge;
    return html`
      ${navbar({ title: this.title })}
      ${content(
        this.knowledge.view((knowledge) => this.body(knowledge)),
        "know-detail",
      )}
      ${value ? this.controls(value) : nothing}`;
  }

  private body(knowledge: KnowledgeRecord): Part {
    const stage = stageOf(knowledge);
    if (stage === "withdrawn") return nothing;
    const isPublished = stage === "published";
    const mark = isPublished ? nothing : knowStatus(knowledge.auditStatus);
    return html`
      ${documentView(knowledge, { article, player: this.player, mark })}
      ${this.attachments.view(knowledge)}
      ${isPublished ? [this.relatedView(), this.comments.view()] : nothing}`;
  }

  private relatedView(): Part {
    const open = async (knowledgeId: Id) => {
      if (await mayLeave()) await reloadPage("pages/knowledgeDetail", { knowledgeId });
    };
    const row = (other: KnowledgeRecord) =>
      listRow({ ...knowledgeRow(other), onClick: () => open(other.id) });
    const list = this.related.view((others) => (others.length ? rows(others.map(row)) : knowledgeEmptytip()));
    return section("相关知识", list, nothing, "know-section know-related");
  }

  private controls(knowledge: KnowledgeRecord): Part {
    const stage = stageOf(knowledge);
    if (stage === "editable") return this.authorBar();
    if (stage !== "published") return nothing;
    return this.comments.isFormShown ? this.comments.formView() : this.readerBar(knowledge);
  }

  private readerBar(knowledge: KnowledgeRecord): Part {
    const change = (toggle: () => Promise<KnowledgeRecord>) =>
      this.write(async () => Object.assign(knowledge, await toggle()));
    const comment = () =>
      isOn(knowledge.allowComment) ? this.comments.toggleForm() : toast("该知识不允许留言", "tips");
    const collect = async () => {
      await change(() => toggleCollect(knowledge));
      refreshPage("pages/knowledgeMyCollect");
    };
    const isCollected = isOn(knowledge.isCollected);
    const tools = html`
      <button type="button" class="know-write" @click=${comment}>${icon("edit")}写留言</button>
      ${likeButton(knowledge, () => change(() => toggleLike(OBJECT_TYPE.knowledge, knowledge)))}
      <button type="button" class="know-tool" aria-label="收藏" aria-pressed=${isCollected}
        @click=${collect}>${icon(isCollected ? "collected" : "collect")}</button>
      <button type="button" class="know-tool" aria-label="分享" @click=${() => shareKnowledge(knowledge)}>${icon("share")}</button>`;
    return bottomBar([], tools, "know-tools");
  }

  private authorBar(): Part {
    const edit = () =>
      openPage("pages/knowledgeReport", {
        knowledgeId: this.id,
        fromPageUrl: this.page.url,
        fromPageQuery: this.query,
      });
    const remove = async () => {
      if (await confirmCaution("是否删除？")) await this.finish(() => deleteKnowledge([this.id]), "删除成功");
    };
    return bottomBar([
      { text: "删除", kind: "danger", onClick: remove },
      { text: "编辑", kind: "plain", onClick: edit },
      { text: "提交", onClick: () => this.finish(() => this.submit(), "提交成功") },
    ]);
  }

  private submit(): Promise<void> {
    return changeState(
      () => submitKnowledge(this.id),
      () => this.knowledge.load(),
      () => this.knowledge.value?.auditStatus,
    );
  }

  private finish(send: () => Promise<unknown>, success: string): Promise<void> {
    return this.write(async () => {
      await send().catch((failure) => {
        // The document may have been submitted or published elsewhere.
        if (isRefusal(failure)) void this.knowledge.load();
        throw failure;
      });
      void toast(success, "success");
      await goBack({ url: "pages/knowledgeMyLore", force: true });
    });
  }
}
