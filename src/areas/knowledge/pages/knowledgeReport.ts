/** Writes or edits a document, and saves it as a draft or submits it for review. */
import { html } from "lit-html";
import { toSave } from "#areas/knowledge/form/draft";
import { KnowledgeForm } from "#areas/knowledge/form/knowledgeForm";
import { createKnowledge, getKnowledge, type Id, updateKnowledge } from "#areas/knowledge/knowledge";
import { DRAFT, IN_REVIEW, type KnowledgeRecord, SUBMITTED, stageOf } from "#areas/knowledge/record";
import { ApprovalStart } from "#blocks/approval/approvalStart";
import { loadedRecord } from "#blocks/loadedRecord";
import { constant } from "#core/constant";
import { ServiceError } from "#core/service";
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

const { FREE, APPROVING } = constant.APPROVESTATUS;

async function getEditable(id: Id): Promise<KnowledgeRecord> {
  const knowledge = await getKnowledge(id);
  if (stageOf(knowledge) !== "editable") throw new ServiceError("business", { message: SUBMITTED });
  return knowledge;
}

export default class KnowledgeReportPage extends Page<ReportQuery> {
  static override pageName = "KnowledgeReport";

  private readonly id = this.query.knowledgeId;
  private readonly editor = loadedRecord(this, {
    load: async () => new KnowledgeForm(this, this.id ? await getEditable(this.id) : undefined).form,
  });
  /** After a submission without an answer the document may be in review, and must not be written to then. */
  private readonly submission = new ApprovalStart(async () =>
    stageOf(await getKnowledge(this.id)) === "editable" ? FREE : APPROVING,
  );

  override backRule(): BackRule {
    return { ask: this.editor.value !== undefined };
  }

  private async save(auditStatus: number): Promise<void> {
    await this.editor.value?.save(async (knowledge) => {
      const stored = await this.send(toSave(knowledge, auditStatus), auditStatus);
      void toast(stored === DRAFT ? "保存成功" : "提交成功", "success");
      refreshPage("pages/knowledgeMyLore");
      const { fromPageUrl, fromPageQuery = {} } = this.query;
      await (fromPageUrl ? goBack({ url: fromPageUrl, force: true, query: fromPageQuery }) : goBack());
    });
  }

  /** Resolves with the stored document's state, which is "in review" if an earlier submission has arrived. */
  private async send(knowledge: KnowledgeRecord, auditStatus: number): Promise<number> {
    if (!this.id) await createKnowledge(knowledge);
    else if (await this.submission.hasArrived()) return IN_REVIEW;
    else if (auditStatus === DRAFT) await updateKnowledge(knowledge);
    else await this.submission.send(() => updateKnowledge(knowledge));
    return auditStatus;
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
