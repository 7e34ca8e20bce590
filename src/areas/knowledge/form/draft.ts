/** The record that the form edits, and what is sent of it. */
import type { KnowledgeAttachment, KnowledgeLabel, KnowledgeRecord } from "#areas/knowledge/record";
import type { Enclosure } from "#phone/uploadPaper";

export const NEW_KNOWLEDGE: KnowledgeRecord = {
  catalogId: "",
  storageId: "",
  name: "",
  content: "",
  allowComment: 1,
  allowShare: 1,
  allowDownload: 1,
  refVoiceFile: "",
  auditStatus: 2,
  picUrl: "",
  lableIds: "",
  lableNames: "",
  contentTxt: "",
  attachments: [],
};

export const labelIds = (labels: readonly KnowledgeLabel[]): string =>
  labels.map(({ lableId }) => lableId).join(",");

/** The service wants the body three times, and fills in the labels' names itself. */
export function toSave(knowledge: KnowledgeRecord, auditStatus: number): KnowledgeRecord {
  const content = knowledge.content ?? "";
  const attachments = knowledge.attachments ?? [];
  return {
    ...knowledge,
    auditStatus,
    content,
    contentTxt: content,
    contentMain: content,
    lableNames: "",
    attachments,
  };
}

/** An attachment as the upload page lists it, which counts sizes in "k". */
export const toEnclosure = ({ attachmentUrl, fileName, fileSize, type }: KnowledgeAttachment): Enclosure => ({
  cFileName: attachmentUrl ?? "",
  cOriginalName: fileName ?? undefined,
  cFileSize: /^([\d.]+)kb?$/i.exec(fileSize ?? "")?.[1],
  type: type ?? undefined,
});

/** The upload page's files as attachments. Those that were attached before keep their entries. */
export const fromEnclosures = (
  files: readonly Enclosure[],
  earlier: readonly KnowledgeAttachment[],
): KnowledgeAttachment[] =>
  files.map(
    ({ cFileName, cOriginalName, cFileSize, type }) =>
      earlier.find(({ attachmentUrl }) => (attachmentUrl ?? "") === cFileName) ?? {
        fileName: cOriginalName,
        type,
        attachmentUrl: cFileName,
        fileSize: `${cFileSize ?? 0}k`,
      },
  );
