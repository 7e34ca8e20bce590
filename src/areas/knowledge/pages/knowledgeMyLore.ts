/** The documents that the user has written, in every state. */
import { editableList } from "#areas/knowledge/editMode";
import { deleteKnowledge, listOwn, NOT_DELETABLE } from "#areas/knowledge/knowledge";
import { knowledgeRow } from "#areas/knowledge/knowledgeRow";
import { isDeletable, type KnowledgeRecord } from "#areas/knowledge/record";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { isRefusal } from "#core/service";
import { ask, toast } from "#screen/dialogs";
import { knowStatus } from "#screen/helpers";
import { Page } from "#screen/page";

export default class KnowledgeMyLorePage extends Page {
  private readonly list: PagedList<KnowledgeRecord> = pagedList(this, {
    load: () => listOwn(),
    row: (knowledge) => ({ ...knowledgeRow(knowledge), after: knowStatus(knowledge.auditStatus) }),
    actions: (knowledge) => [{ text: "删除", kind: "danger", onClick: () => this.delete([knowledge]) }],
    end: "loaded",
  });

  private async delete(documents: KnowledgeRecord[]): Promise<void> {
    if (!documents.every(isDeletable)) return void toast(NOT_DELETABLE, "tips");
    this.list.stopSelecting();
    if (documents.length === 0 || !(await ask("确认删除选中知识？", "", "删除"))) return;
    await this.write(async () => {
      await deleteKnowledge(documents.map(({ id }) => id)).catch((failure) => {
        // One of the documents may have been submitted or published elsewhere.
        if (isRefusal(failure)) void this.list.reload();
        throw failure;
      });
      for (const knowledge of documents) this.list.remove(knowledge);
    });
  }

  view() {
    return editableList("我的发布", this.list, {
      text: "删除",
      onClick: () => this.delete(this.list.chosen),
    });
  }
}
