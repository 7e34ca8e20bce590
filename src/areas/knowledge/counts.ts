/** How many knowledge-base documents the user has written, bookmarked and downloaded. */

import { constant } from "#core/constant";
import type { Nullable } from "#core/nullable";
import { get } from "#core/service";
import { readJSON } from "#core/storage";

export type KnowledgeCountInfo = Nullable<{
  knowledgeCount: number;
  collectCount: number;
  commentCount: number;
}>;

export const countKnowledge = () => get<KnowledgeCountInfo>("HTTP_KNOWLEDGE_MYCOUNTINFO");

/** Documents that this phone has downloaded; no service knows of them. */
export const countDownloads = (): number =>
  readJSON<unknown[]>(constant.KEY_STORE_DOC_FILE_JSON)?.length ?? 0;
