/** The published documents that were read on this phone since the login. */
import type { KnowledgeRecord } from "#areas/knowledge/record";
import { rowsOf } from "#blocks/list/source";
import { parseJSON, readLocalDB, setValueToLocalDB } from "#core/storage";
import { samePage } from "#screen/address";
import type { PageRecord } from "#screen/page";

const KEY = "knowLookHistory";

const read = async () => parseJSON<Record<string, KnowledgeRecord>>(await readLocalDB(KEY)) ?? {};

export async function saveLookHistory(knowledge: KnowledgeRecord): Promise<void> {
  const entry = { ...knowledge, lookTime: Date.now() };
  setValueToLocalDB(KEY, JSON.stringify({ ...(await read()), [String(knowledge.id)]: entry }));
}

/** The latest view first. */
export const getLookHistory = async (): Promise<KnowledgeRecord[]> =>
  rowsOf(Object.values(await read())).sort((a, b) => (b.lookTime ?? 0) - (a.lookTime ?? 0));

/** Only the detail page changes the history. */
export const isBackFromDetail = (page: PageRecord<object>): boolean =>
  samePage(page.fromPage?.url, "pages/knowledgeDetail");
