/** The comments that the user has written. */
import { deleteTicked, editableList } from "#areas/knowledge/editMode";
import { openKnowledge } from "#areas/knowledge/knowledgeRow";
import { deleteComments, type KnowledgeComment, listOwnComments } from "#areas/knowledge/reactions";
import { pagedList } from "#blocks/list/pagedList";
import { datefmtime } from "#screen/helpers";
import { Page } from "#screen/page";

const remove = (comments: KnowledgeComment[]) => deleteComments(comments.map(({ id }) => id));

export default class KnowledgeMyCommentPage extends Page {
  private readonly list = pagedList(this, {
    load: () => listOwnComments(),
    row: ({ content, objId, objName, creationTime }) => ({
      title: content,
      lines: [objName && `原文：${objName}`, datefmtime(creationTime)],
      onClick: () => openKnowledge(objId),
    }),
    end: "loaded",
  });

  view() {
    const onClick = () => this.write(() => deleteTicked(this.list, remove));
    return editableList("我的评论", this.list, { text: "删除", onClick });
  }
}
