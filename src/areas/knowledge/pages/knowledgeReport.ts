/** Writes or edits a document, and saves it as a draft or submits it for review. */
import { html } from "lit-html";
import { KnowledgeForm } from "#areas/knowledge/form/knowledgeForm";
import { KnowledgeSaving } from "#areas/knowledge/form/saving";
import type { Id } from "#areas/knowledge/knowledge";
import { DRAFT, IN_REVIEW } from "#areas/knowledge/record";
import { loadedRecord } from "#blocks/loadedRecord";
import { toast } from "#screen/dialogs";
import type { UncheckedUrl } from "#screen/links";
import { type BackRule, Page } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

interface ReportQuery {
  /** None for a new document. */
  knowledgeId?: Id;
  /** Loaded anew after a save. */
  fromPageUrl?: UncheckedUrl;
  fromPageQuery?: Record<string, unknown>;
}

export default class KnowledgeReportPage extends Page<ReportQuery> {
  static override pageName = "KnowledgeReport";

  private readonly id = this.query.knowledgeId;
  private readonly saving = new KnowledgeSaving(this.id);
  private readonly editor = loadedRecord(this, {
    load: async () => new KnowledgeForm(this, await this.saving.open()).form,
  });

  override backRule(): BackRule {
    return { ask: this.editor.value !== undefined };
  }

  private async save(auditStatus: number): Promise<void> {
    await this.editor.value?.save(async (knowledge) => {
      const stored = await this.saving.save(knowledge, auditStatus);
      void toast(stored === DRAFT ? "保存成功" : "提交成功", "success");
      refreshPage("pages/knowledgeMyLore");
      const { fromPageUrl, fromPageQuery = {} } = this.query;
      await (fromPageUrl ? goBack({ url: fromPageUrl, force: true, query: fromPageQuery }) : goBack());
    });
  }

  view() {
    const hidden = !this.editor.value;
    return html`
      ${navbar({ title: this.id ? "编辑知识" : "知识上报" })}
      ${content(
        this.editor.view((form) => form.view()),
        "know-form",
      )}
      ${bottomBar([
        { text: "保存", kind: "plain", hidden, onClick: () => this.save(DRAFT) },
        { text: "提交", hidden, onClick: () => this.save(IN_REVIEW) },
      ])}`;
  }
}
