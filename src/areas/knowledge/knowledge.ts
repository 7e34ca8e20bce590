/** The services of the knowledge base's documents. */
import { IN_REVIEW, isDeletable, type KnowledgeRecord } from "#areas/knowledge/record";
import { getRows, listService, readPage, rowsOf } from "#blocks/list/source";
import type { Maybe } from "#core/nullable";
import { get, getRecord, isRefusal, type Paged, post, put, ServiceError } from "#core/service";

export type Id = Maybe<string>;

/** These services take their ids in the query, and no body. */
export const idsQuery = (ids: readonly Id[]) => ({ query: { ids: ids.join(",") } });

const TEN = { size: 10 };

export const listNewest = listService<KnowledgeRecord>("HTTP_KNOWLEDGE_NEWLIST", TEN);
export const listHottest = listService<KnowledgeRecord>("HTTP_KNOWLEDGE_HOTLIST", TEN);
export const listByCatalog = listService<KnowledgeRecord>("HTTP_KNOWLEDGE_LISTBYCATALOG", TEN);
export const listOwn = listService<KnowledgeRecord>("HTTP_KNOWLEDGE_MYLORE", TEN);

type KnowledgeSearchReply = { data: KnowledgeRecord[]; count: number };

const listHits = listService<KnowledgeRecord, { keywords: string }, KnowledgeSearchReply>(
  "HTTP_KNOWLEDGE_KEYSEARCH",
  {
    read: (reply) => ({ rows: reply?.data, total: reply?.count }),
  },
);
export const searchKnowledge = (keywords: string) => listHits({ keywords });

/** A section of the home, or the related documents. */
export const PREVIEW_SIZE = 3;

export async function getPreview(endpoint: "HTTP_KNOWLEDGE_NEWLIST" | "HTTP_KNOWLEDGE_HOTLIST", page = 0) {
  const reply = await get<Paged<KnowledgeRecord>>(endpoint, { page, size: PREVIEW_SIZE });
  return {
    rows: rowsOf(readPage<KnowledgeRecord>(endpoint, reply).rows),
    totalPages: reply?.totalPages ?? 0,
  };
}

export async function getRelated(id: Id): Promise<KnowledgeRecord[]> {
  const related = await getRows<KnowledgeRecord>("HTTP_KNOWLEDGE_RELATIONLIST", {
    id,
    page: 0,
    size: PREVIEW_SIZE,
  });
  return related.slice(0, PREVIEW_SIZE);
}

export const getKnowledge = (id: Id) => getRecord<KnowledgeRecord>("HTTP_KNOWLEDGE_DETAIL", { id });

export const createKnowledge = (knowledge: KnowledgeRecord) =>
  post("HTTP_KNOWLEDGE_LIST", knowledge, { adds: true });
export const updateKnowledge = (knowledge: KnowledgeRecord) => put("HTTP_KNOWLEDGE_LIST", knowledge);

export const submitKnowledge = (id: Id) =>
  post("HTTP_KNOWLEDGE_BATCHUPDATESTATUS", undefined, { query: { ids: id, auditstatus: IN_REVIEW } });

export const NOT_DELETABLE = "审核中、已发布知识不可删除";

/** Refuses if somebody has submitted or published one of them since it was loaded: a deletion can't be undone. */
export async function deleteKnowledge(ids: readonly Id[]): Promise<void> {
  const latest = await Promise.all(ids.map((id) => getKnowledge(id).catch(unlessGone)));
  if (!latest.every(isDeletable)) throw new ServiceError("business", { message: NOT_DELETABLE });
  await post("HTTP_KNOWLEDGE_DELETE", undefined, idsQuery(ids));
}

/** The service refuses to show a document that has been deleted already. The others can be deleted all the same. */
function unlessGone(failure: unknown): KnowledgeRecord {
  if (isRefusal(failure)) return {};
  throw failure;
}

export const countDownload = (knowledgeId: Id) =>
  post("HTTP_KNOWLEDGE_DOWNLOAD", undefined, { query: { knowledgeId } });
export const countShare = (knowledgeId: Id) =>
  post("HTTP_KNOWLEDGE_SHARE", undefined, { query: { knowledgeId } });
