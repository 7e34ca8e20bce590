/** How many knowledge-base documents the user has written, bookmarked and downloaded. */

import type { Nullable } from "#core/nullable";
import { get } from "#core/service";
import { ownDownloads } from "#phone/download";

export type KnowledgeCountInfo = Nullable<{
  knowledgeCount: number;
  collectCount: number;
  commentCount: number;
}>;

export const countKnowledge = () => get<KnowledgeCountInfo>("HTTP_KNOWLEDGE_MYCOUNTINFO");

/** Documents that the user has downloaded on this phone; no service knows of them. */
export const countDownloads = (): number => ownDownloads().length;
