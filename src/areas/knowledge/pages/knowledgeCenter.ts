/** The user's own lists in the knowledge base, with their counts. */
import { html } from "lit-html";
import { countDownloads, countKnowledge, type KnowledgeCountInfo } from "#areas/knowledge/counts";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Maybe } from "#core/nullable";
import { figure } from "#screen/helpers/amounts";
import { icon } from "#screen/icons";
import type { PageUrl } from "#screen/links";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content, listRow, navbar, rows, section } from "#screen/views";

export default class KnowledgeCenterPage extends Page {
  static override pageName = "KnowledgeCenter";

  /** The last counts that arrived: they stay after a failure. */
  private counts?: KnowledgeCountInfo;
  private readonly counting = loadedRecord(this, {
    load: countKnowledge,
    onLoad: (counts) => {
      this.counts = counts;
    },
  });

  override afterFromPageBack(): void {
    void this.counting.load();
  }

  override backRule(): BackRule {
    return { button: { action: () => goBack({ url: "pages/knowledgeIndex", force: true }) } };
  }

  view() {
    const { knowledgeCount, collectCount, commentCount } = this.counts ?? {};
    const entries = [
      entry("doc_text", "我的发布", knowledgeCount, "pages/knowledgeMyLore"),
      entry("collect", "我的收藏", collectCount, "pages/knowledgeMyCollect"),
      entry("comment", "我的评论", commentCount, "pages/knowledgeMyComment"),
      entry("download", "我的下载", countDownloads(), "pages/knowledgeMyDownLoad"),
    ];
    return html`
      ${navbar({ title: "知识中心" })}
      ${content([section("", rows(entries, "know-entries")), this.counting.failureLine()])}`;
  }
}

const entry = (glyph: string, title: string, count: Maybe<number>, page: PageUrl) =>
  listRow({ media: icon(glyph), title, after: figure(count), onClick: () => openPage(page) });
