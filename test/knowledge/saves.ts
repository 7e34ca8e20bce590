import type { SaveEntries } from "../support/saves";

const content = "少量多次送货，上一笔结清再送下一笔。";

export default {
  "a document": {
    open: ["pages/knowledgeMyLore", "自由态", "编辑"],
    change: { 内容: content },
    sends: ["PUT HTTP_KNOWLEDGE_LIST"],
    table: "knowledges",
    stores: { content, contentTxt: content, contentMain: content },
  },
} satisfies SaveEntries;
