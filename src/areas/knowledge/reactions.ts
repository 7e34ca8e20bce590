/** What readers do with a document: comments, likes and collections. */
import { type Id, idsQuery } from "#areas/knowledge/knowledge";
import type { KnowledgeRecord } from "#areas/knowledge/record";
import { listService } from "#blocks/list/source";
import { isOn, type Nullable } from "#core/nullable";
import { post } from "#core/service";

export type KnowledgeComment = Nullable<{
  id: string;
  content: string;
  /** The document. */
  objId: string;
  objName: string; // ours
  creator: string;
  creatorPic: string; // ours
  creationTime: number;
  likeCount: number;
  isLiked: number;
}>;

export type KnowledgeCollect = Nullable<{
  id: string;
  /** The document; a cancellation takes this id too. */
  objId: string;
  knowledge: KnowledgeRecord;
}>;

export const OBJECT_TYPE = { knowledge: 1, comment: 7 } as const;

const comments = listService<KnowledgeComment, { id: Id; memberId: 1 }>("HTTP_KNOWLEDGE_COMMENTS", {
  size: 10,
});
export const listComments = (id: Id) => comments({ id, memberId: 1 });
export const listOwnComments = listService<KnowledgeComment>("HTTP_KNOWLEDGE_MYCOMMENTS", { size: 10 });

export const addComment = (comment: Pick<KnowledgeComment, "objId" | "content">) =>
  post<KnowledgeComment>(
    "HTTP_KNOWLEDGE_ADDCOMMENT",
    { objType: OBJECT_TYPE.knowledge, depth: 1, ...comment },
    { adds: true },
  );

export const deleteComments = (ids: readonly Id[]) =>
  post("HTTP_KNOWLEDGE_MYCOMMENTSDELETE", undefined, idsQuery(ids));

export type Likeable = Pick<KnowledgeComment, "id" | "isLiked" | "likeCount">;

/** Likes or unlikes, and resolves with the changed fields: the service answers none. */
export async function toggleLike(objType: number, { id, isLiked, likeCount }: Likeable) {
  const wasLiked = isOn(isLiked);
  if (wasLiked) await post("HTTP_KNOWLEDGE_UNLIKE", undefined, idsQuery([id]));
  else await post("HTTP_KNOWLEDGE_LIKE", { objType, objId: id });
  return {
    isLiked: wasLiked ? 0 : 1,
    likeCount: Math.max(0, (Number(likeCount) || 0) + (wasLiked ? -1 : 1)),
  };
}

export const listCollects = listService<KnowledgeCollect>("HTTP_KNOWLEDGE_MYCOLLECTS", { size: 10 });

export const cancelCollects = (knowledgeIds: readonly Id[]) =>
  post("HTTP_KNOWLEDGE_CANCELCOLLECT", undefined, idsQuery(knowledgeIds));

export async function toggleCollect({ id, isCollected }: KnowledgeRecord) {
  const wasCollected = isOn(isCollected);
  if (wasCollected) await cancelCollects([id]);
  else await post("HTTP_KNOWLEDGE_COLLECT", { objType: OBJECT_TYPE.knowledge, objId: id });
  return { isCollected: wasCollected ? 0 : 1 };
}
