/** The documents that the user has written, in every state. */
import { editableList, reloadIfUnsure } from "#areas/knowledge/editMode";
import { deleteKnowledge, listOwn } from "#areas/knowledge/knowledge";
import { knowledgeRow } from "#areas/knowledge/knowledgeRow";
import { isDeletable, type KnowledgeRecord } from "#areas/knowledge/record";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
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
    if (!documents.every(isDeletable)) return void toast("审核中、已发布知识不可删除", "tips");
    this.list.stopSelecting();
    if (documents.length === 0 || !(await ask("确认删除选中知识？", "", "删除"))) return;
    await this.write(async () => {
      await reloadIfUnsure(this.list, deleteKnowledge(documents.map(({ id }) => id)));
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
