import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/knowledgeIndex": { shows: "终端拜访八步骤" },
  "pages/knowledgeCatalog": { query: { storeId: "store2", storeName: "销售技巧" }, shows: "异议处理" },
  "pages/knowledgeList": { query: { type: "hot", title: "热搜榜" }, shows: "终端拜访八步骤" },
  "pages/knowledgeDetail": { query: { knowledgeId: "know1" }, shows: "留言(13)" },
  "pages/knowledgeDetail?knowledgeId=know23": { shows: "自由态" },
  "pages/knowledgeReport": { shows: "标题图" },
  "pages/knowledgeReport?knowledgeId=know23": { shows: "销售技巧" },
} satisfies SmokeEntries;
