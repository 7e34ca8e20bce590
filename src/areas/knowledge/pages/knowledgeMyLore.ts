/** The documents that the user has written, in every state. */
import { editableList } from "#areas/knowledge/editMode";
import { deleteKnowledge, getKnowledge, type Id, listOwn } from "#areas/knowledge/knowledge";
import { knowledgeRow } from "#areas/knowledge/knowledgeRow";
import { isDeletable, type KnowledgeRecord } from "#areas/knowledge/record";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { ServiceError } from "#core/service";
import { ask, toast } from "#screen/dialogs";
import { knowStatus } from "#screen/helpers";
import { Page } from "#screen/page";

const NOT_DELETABLE = "审核中、已发布知识不可删除";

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
      try {
        await deleteUnpublished(documents.map(({ id }) => id));
      } catch (failure) {
        // Without an answer the documents may be deleted, and a refusal may mean that the list is out of date.
        void this.list.reload();
        throw failure;
      }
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

/** Somebody may have submitted or published one of them since the list was loaded. */
async function deleteUnpublished(ids: Id[]): Promise<void> {
  const latest = await Promise.all(ids.map(getKnowledge));
  if (!latest.every(isDeletable)) throw new ServiceError("business", { message: NOT_DELETABLE });
  await deleteKnowledge(ids);
}
