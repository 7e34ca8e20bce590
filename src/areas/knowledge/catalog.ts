/** How documents are filed: stores, their catalogues of two levels, and labels. */
import type { KnowledgeLabel } from "#areas/knowledge/record";
import { rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { get } from "#core/service";

export type KnowledgeStore = Nullable<{ id: string; code: string; name: string; picUrl: string }>;
export type SubCatalog = Nullable<{ id: string; name: string; lables: KnowledgeLabel[] }>;
export type KnowledgeCatalogNode = Nullable<{ id: string; name: string; subCatalog: SubCatalog[] }>;
export type KnowledgeLabelGroup = Nullable<{ id: string; name: string; lables: KnowledgeLabel[] }>;

export const getStores = async () => rowsOf(await get<KnowledgeStore[]>("HTTP_KNOWLEDGE_STORELIST"));

export const getCatalogs = async (storageId: Maybe<string>) =>
  rowsOf(await get<KnowledgeCatalogNode[]>("HTTP_KNOWLEDGE_CATALOGS", { storageId }));

export const getLabelGroups = async () =>
  rowsOf(await get<KnowledgeLabelGroup[]>("HTTP_KNOWLEDGE_TYPEANDLABELS"));

/** Ids come as text or as numbers. */
export const findById = <R extends { id?: unknown }>(records: readonly R[], id: unknown): R | undefined =>
  records.find((record) => String(record.id) === String(id));

export const findSubCatalog = (tree: Maybe<KnowledgeCatalogNode[]>, id: unknown): SubCatalog | undefined =>
  findById(
    rowsOf(tree).flatMap(({ subCatalog }) => rowsOf(subCatalog)),
    id,
  );
