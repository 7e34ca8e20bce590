/** The documents of the knowledge base with their files, comments and collections. */
import { onePagePdf } from "#standin/areas/information/notices";
import { subCatalogs } from "#standin/areas/knowledge/filing";
import { COMMENTS, OWN, PUBLISHED, VISIT_STEPS } from "#standin/areas/knowledge/texts";
import { salesman } from "#standin/data/accounts";
import { persons } from "#standin/data/index";
import { Chance, dayMs } from "#standin/data/random";
import type { Row } from "#standin/engine";
import { provide } from "#standin/provide";

declare module "#standin/engine" {
  interface Tables {
    knowledges: Row[];
    knowledgeComments: Row[];
    knowledgeCollects: Row[];
    knowledgeLikes: Row[];
  }
}

const chance = new Chance(3017);
const colleagues: Row[] = persons.filter(({ id }) => id !== salesman["id"]);

export const writtenBy = (person: Row): Row => ({
  creatorId: person["id"],
  creator: person["name"],
  creatorPic: person["personPic"] ?? null,
});

/** A few seconds of a rising scale: 8 kHz, 8 bits, one channel. */
function chime(): Buffer {
  const rate = 8000;
  const notes = [262, 294, 330, 392, 440, 523, 440, 392, 330, 294, 262, 262];
  const samples = notes.flatMap((pitch) =>
    Array.from(
      { length: rate / 2 },
      (_, at) => 128 + 60 * Math.exp((-6 * at) / rate) * Math.sin((2 * Math.PI * pitch * at) / rate),
    ),
  );
  const header = Buffer.from("RIFF....WAVEfmt ....................data....");
  const sizes = { 4: 36 + samples.length, 16: 16, 24: rate, 28: rate, 40: samples.length };
  for (const [offset, value] of Object.entries(sizes)) header.writeUInt32LE(value, Number(offset));
  const format = { 20: 1, 22: 1, 32: 1, 34: 8 };
  for (const [offset, value] of Object.entries(format)) header.writeUInt16LE(value, Number(offset));
  return Buffer.concat([header, Buffer.from(samples)]);
}

const VOICE = "/group1/M00/30/lesson.wav";
const files = [{ path: VOICE, type: "wav", content: chime() }];

function attach(fileName: string): Row {
  const type = fileName.endsWith(".pdf") ? "pdf" : "txt";
  const path = `/group1/M00/30/paper${files.length}.${type}`;
  const content = type === "pdf" ? onePagePdf("Training material") : Buffer.from(`${fileName}\n`.repeat(300));
  files.push({ path, type, content });
  return { fileName, type, attachmentUrl: path, fileSize: `${Math.ceil(content.length / 1024)}k` };
}

let count = 0;

function knowledge(line: string, more: Row = {}): Row {
  const [catalogName = "", name, ...paragraphs] = line.split("|");
  const catalog = subCatalogs.find((one) => one["name"] === catalogName)!;
  const number = ++count;
  const scene = /陈列|堆头/.test(catalogName)
    ? "陈列"
    : /工艺|品鉴|防伪/.test(catalogName)
      ? "商品"
      : catalogName;
  return {
    id: `know${number}`,
    storageId: catalog["storageId"],
    catalogId: catalog["id"],
    name,
    content: paragraphs.join("\n\n"),
    contentTxt: paragraphs.join(""),
    contentMain: paragraphs[0],
    picUrl: number % 5 === 1 ? "" : `/standin/picture/${number}/${scene}`,
    lableIds: catalog["lables"].map(({ lableId }: Row) => lableId).join(","),
    allowComment: 1,
    allowShare: 1,
    allowDownload: 1,
    refVoiceFile: "",
    attachments: number % 3 === 0 ? [attach("培训讲义.pdf")] : [],
    auditStatus: "3",
    likeCount: chance.whole(0, 60),
    viewCount: chance.whole(40, 900),
    creationTime: dayMs(-2 * number, 10),
    ...writtenBy(chance.pick(colleagues)),
    ...more,
  };
}

/** Rules stay inside the company. */
const INTERNAL = { allowComment: 0, allowShare: 0, allowDownload: 0 };

const knowledges = [
  knowledge("拜访八步骤|终端拜访八步骤：从进店到离店|一次合格的终端拜访大约需要 15 分钟。", {
    content: VISIT_STEPS,
    refVoiceFile: VOICE,
    attachments: [attach("培训讲义.pdf"), attach("拜访自查表.txt")],
    viewCount: 1286,
    likeCount: 96,
  }),
  ...PUBLISHED.map((line) => knowledge(line, line.startsWith("价格与窜货") ? INTERNAL : {})),
  ...OWN.map((line) => {
    const unread = line[0] === "3" ? {} : { likeCount: null, viewCount: 0 };
    return knowledge(line.slice(2), { auditStatus: line[0], ...unread, ...writtenBy(salesman) });
  }),
];

const comment = (objId: string, index: number, person: Row): Row => ({
  id: `comment-${objId}-${index}`,
  objType: 1,
  objId,
  depth: 1,
  content: COMMENTS[(index + objId.length) % COMMENTS.length],
  likeCount: chance.whole(0, 9),
  creationTime: dayMs(-1, 20) - index * 1_800_000,
  ...writtenBy(person),
});

const knowledgeComments = [
  ...Array.from({ length: 13 }, (_, index) => comment("know1", index, chance.pick(colleagues))),
  ...knowledges.slice(1, 9).map(({ id }, index) => comment(id, index, salesman)),
];

const knowledgeCollects = knowledges.slice(3, 16).map(({ id }, index) => ({
  id: `collect${index + 1}`,
  objType: 1,
  objId: id,
  creatorId: salesman["id"],
  creationTime: dayMs(-1 - index, 12),
}));

provide({
  tables: { knowledges, knowledgeComments, knowledgeCollects, knowledgeLikes: [] },
  rows: { files },
});
