/** The documents that the user has collected. */
import { deleteTicked, editableList } from "#areas/knowledge/editMode";
import { knowledgeRow } from "#areas/knowledge/knowledgeRow";
import { cancelCollects, type KnowledgeCollect, listCollects } from "#areas/knowledge/reactions";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { Page } from "#screen/page";

const cancel = (collects: KnowledgeCollect[]) => cancelCollects(collects.map(({ objId }) => objId));

export default class KnowledgeMyCollectPage extends Page {
  private readonly list: PagedList<KnowledgeCollect> = pagedList(this, {
    load: () => listCollects(),
    row: ({ objId, knowledge }) => knowledgeRow({ ...knowledge, id: objId }),
    actions: (collect) => [{ text: "取消收藏", kind: "danger", onClick: () => this.cancelOne(collect) }],
    end: "loaded",
  });

  private cancelOne(collect: KnowledgeCollect): Promise<void> {
    return this.write(async () => {
      await cancel([collect]);
      this.list.remove(collect);
      void this.list.reload();
    });
  }

  view() {
    const onClick = () => this.write(() => deleteTicked(this.list, cancel));
    return editableList("我的收藏", this.list, { text: "取消收藏", onClick });
  }
}
