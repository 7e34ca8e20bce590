/** The knowledge service: documents, what readers do with them, and the public detail of a shared link. */
import { writtenBy } from "#standin/areas/knowledge/data";
import { catalogs, labelGroups, labels, stores, subCatalogs } from "#standin/areas/knowledge/filing";
import { type Call, nextId, type Row, service, type TableName } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged } from "#standin/query";
import { ok, refuse } from "#standin/reply";
import type { Where } from "#standin/routing";

const GONE = refuse("该知识不存在或已被删除");

const isPublished = (knowledge: Row) => knowledge["auditStatus"] === "3";
const newestFirst = (rows: Row[]) => rows.toSorted((a, b) => b["creationTime"] - a["creationTime"]);
const published = ({ tables }: Call) => newestFirst(tables.knowledges.filter(isPublished));
const own = ({ tables, user }: Call, table: TableName) =>
  newestFirst(tables[table].filter(({ creatorId }) => creatorId === user["person"].id));
const find = ({ tables }: Call, id: unknown) => tables.knowledges.find((one) => one["id"] === id);
const idsOf = ({ query }: Call) => String(query["ids"]).split(",");
const flag = (call: Call, table: TableName, id: unknown) =>
  Number(own(call, table).some(({ objId }) => objId === id));
const fresh = ({ user }: Call, kind: string) => ({
  id: nextId(kind),
  creationTime: Date.now(),
  ...writtenBy(user["person"]),
});

const pages = (where: Where, rows: (call: Call) => Row[]) =>
  service(where, (call) => ok(paged(rows(call), call.query)));

/** The labels and the recording are derived from what was saved. */
const whole = ({ refVoiceFile, ...knowledge }: Row): Row => ({
  ...knowledge,
  lables: labels.filter(({ lableId }) => String(knowledge["lableIds"]).split(",").includes(lableId)),
  voices: refVoiceFile ? [{ attachmentUrl: refVoiceFile }] : [],
});

function detail(call: Call) {
  const knowledge = find(call, call.query["id"]);
  if (!knowledge) return GONE;
  if (isPublished(knowledge)) knowledge["viewCount"]++;
  const { id } = knowledge;
  return ok({
    ...whole(knowledge),
    isLiked: flag(call, "knowledgeLikes", id),
    isCollected: flag(call, "knowledgeCollects", id),
  });
}

/** Outsiders learn no more of a document that isn't shared than why they can't read it. */
function publicDetail(call: Call) {
  const knowledge = find(call, call.query["id"]);
  if (!knowledge) return GONE;
  const { id, auditStatus, allowShare } = knowledge;
  return ok(
    isPublished(knowledge) && allowShare === 1
      ? { ...whole(knowledge), attachments: [] }
      : { id, auditStatus, allowShare },
  );
}

function search(call: Call) {
  const hits = published(call).filter(({ name, contentTxt }) =>
    `${name} ${contentTxt}`.includes(call.query["keywords"]),
  );
  return ok({ data: paged(hits, call.query).content, count: hits.length });
}

function related(call: Call) {
  const { id, storageId } = find(call, call.query["id"]) ?? {};
  return ok(published(call).filter((other) => other["storageId"] === storageId && other["id"] !== id));
}

function save(call: Call) {
  const { lables: _labels, voices: _voices, ...sent } = call.body;
  const catalog = subCatalogs.find(({ id }) => id === sent["catalogId"]);
  if (catalog?.["storageId"] !== sent["storageId"]) return refuse("知识目录不属于所选知识库");
  const knowledge = sent["id"] ? find(call, sent["id"]) : { ...fresh(call, "know"), viewCount: 0 };
  if (!knowledge) return GONE;
  if (!sent["id"]) call.tables.knowledges.push(knowledge);
  return ok(Object.assign(knowledge, sent, { auditStatus: String(sent["auditStatus"]) }));
}

function setStatus(call: Call) {
  for (const id of idsOf(call))
    Object.assign(find(call, id) ?? {}, { auditStatus: call.query["auditstatus"] });
  return ok();
}

/** Drops the caller's own rows whose field is among the ids. */
function removeOwn(call: Call, table: TableName, field: string): Row[] {
  const dropped = own(call, table).filter((row) => idsOf(call).includes(row[field]));
  call.tables[table] = call.tables[table].filter((row) => !dropped.includes(row));
  return dropped;
}

const removal = (where: Where, table: TableName, field: string) =>
  service(where, (call) => ok(removeOwn(call, table, field).length));

function add(call: Call, table: TableName): Row {
  const row = { ...call.body, ...fresh(call, table) };
  call.tables[table].push(row);
  return row;
}

function countLike({ tables }: Call, { objId }: Row, step: number): void {
  const liked = [...tables.knowledges, ...tables.knowledgeComments].find(({ id }) => id === objId);
  if (liked) liked["likeCount"] = (liked["likeCount"] ?? 0) + step;
}

function unlike(call: Call) {
  for (const like of removeOwn(call, "knowledgeLikes", "objId")) countLike(call, like, -1);
  return ok();
}

const counter = (where: Where, field: string) =>
  service(where, (call) => {
    const knowledge = find(call, call.query["knowledgeId"]);
    if (!knowledge) return GONE;
    knowledge[field] = (knowledge[field] ?? 0) + 1;
    return ok();
  });

const commentsOf = (call: Call) =>
  newestFirst(call.tables.knowledgeComments.filter(({ objId }) => objId === call.query["id"])).map(
    (comment) => ({
      ...comment,
      isLiked: flag(call, "knowledgeLikes", comment["id"]),
    }),
  );

provide({
  services: [
    service("HTTP_KNOWLEDGE_STORELIST", () => stores),
    service("POST HTTP_KNOWLEDGE_STORELIST", () => stores),
    service("HTTP_KNOWLEDGE_CATALOGS", ({ query }) =>
      ok(catalogs.filter(({ storageId }) => storageId === query["storageId"])),
    ),
    service("HTTP_KNOWLEDGE_TYPEANDLABELS", () => ok(labelGroups)),

    pages("HTTP_KNOWLEDGE_NEWLIST", published),
    pages("HTTP_KNOWLEDGE_HOTLIST", (call) =>
      published(call).sort((a, b) => b["viewCount"] - a["viewCount"]),
    ),
    pages("HTTP_KNOWLEDGE_LISTBYCATALOG", (call) =>
      published(call).filter(({ catalogId }) => catalogId === call.query["search_EQ_catalog.id"]),
    ),
    service("HTTP_KNOWLEDGE_KEYSEARCH", search),
    service("HTTP_KNOWLEDGE_DETAIL", detail),
    service("HTTP_KNOWLEDGE_RELATIONLIST", related),
    service("reze-kb/api/knowledges/knowledge-datails", publicDetail, { open: true }),

    service("POST HTTP_KNOWLEDGE_LIST", save),
    service("PUT HTTP_KNOWLEDGE_LIST", save),
    service("POST HTTP_KNOWLEDGE_BATCHUPDATESTATUS", setStatus),
    removal("POST HTTP_KNOWLEDGE_DELETE", "knowledges", "id"),
    counter("POST HTTP_KNOWLEDGE_DOWNLOAD", "downloadCount"),
    counter("POST HTTP_KNOWLEDGE_SHARE", "shareCount"),

    pages("HTTP_KNOWLEDGE_COMMENTS", commentsOf),
    service("POST HTTP_KNOWLEDGE_ADDCOMMENT", (call) => ok(add(call, "knowledgeComments"))),
    removal("POST HTTP_KNOWLEDGE_MYCOMMENTSDELETE", "knowledgeComments", "id"),
    service("POST HTTP_KNOWLEDGE_LIKE", (call) => ok(countLike(call, add(call, "knowledgeLikes"), 1))),
    service("POST HTTP_KNOWLEDGE_UNLIKE", unlike),
    service("POST HTTP_KNOWLEDGE_COLLECT", (call) => ok(add(call, "knowledgeCollects"))),
    removal("POST HTTP_KNOWLEDGE_CANCELCOLLECT", "knowledgeCollects", "objId"),

    pages("HTTP_KNOWLEDGE_MYLORE", (call) => own(call, "knowledges")),
    pages("HTTP_KNOWLEDGE_MYCOLLECTS", (call) =>
      own(call, "knowledgeCollects").map((collect) => ({
        ...collect,
        knowledge: find(call, collect["objId"]),
      })),
    ),
    pages("HTTP_KNOWLEDGE_MYCOMMENTS", (call) =>
      own(call, "knowledgeComments").map((comment) => ({
        ...comment,
        objName: find(call, comment["objId"])?.["name"],
      })),
    ),
    service("HTTP_KNOWLEDGE_MYCOUNTINFO", (call) =>
      ok({
        knowledgeCount: own(call, "knowledges").length,
        collectCount: own(call, "knowledgeCollects").length,
        commentCount: own(call, "knowledgeComments").length,
      }),
    ),
  ],
});
