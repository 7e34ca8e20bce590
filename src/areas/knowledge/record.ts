/** A document of the knowledge base and its audit states. The public page uses this too, so it calls no service. */
import { isOff, type Nullable } from "#core/nullable";

export type KnowledgeLabel = Nullable<{ lableId: string; lableName: string }>;

export type KnowledgeAttachment = Nullable<{
  fileName: string;
  /** The file's extension. */
  type: string;
  attachmentUrl: string;
  /** As it is shown, such as "128k". */
  fileSize: string;
}>;

export type KnowledgeRecord = Nullable<{
  id: string;
  storageId: string;
  storageName: string; // ours
  catalogId: string;
  catalogName: string; // ours
  name: string;
  /** Markup or plain text. */
  content: string;
  contentTxt: string;
  /** Describes a shared link. */
  contentMain: string;
  picUrl: string;
  /** Joined by ",". */
  lableIds: string;
  lableNames: string;
  lables: KnowledgeLabel[];
  allowComment: number;
  allowShare: boolean | number;
  allowDownload: number;
  /** The recording as it is saved; the detail service answers it in `voices`. */
  refVoiceFile: string;
  voices: { attachmentUrl: string }[];
  attachments: KnowledgeAttachment[];
  auditStatus: string | number;
  isCollected: number;
  isLiked: number;
  likeCount: number;
  viewCount: number; // ours
  creator: string;
  creationTime: number;
  /** Only in the phone's view history. */
  lookTime: number;
}>;

export const DRAFT = 0;
export const IN_REVIEW = 2;

/** "editable": a draft, or a rejected document. */
export type Stage = "editable" | "inReview" | "published" | "withdrawn";

const STAGES: Record<string, Stage> = {
  0: "editable",
  1: "editable",
  2: "inReview",
  4: "editable",
  5: "withdrawn",
};

/** An unknown state counts as published. */
export const stageOf = ({ auditStatus }: KnowledgeRecord): Stage =>
  STAGES[String(auditStatus)] ?? "published";

export const isDeletable = ({ auditStatus }: KnowledgeRecord): boolean =>
  !["2", "3"].includes(String(auditStatus));

export const WITHDRAWN = "该知识已经下架!";
export const SUBMITTED = "该知识已在别处提交";
export const NOT_SHARED = "该知识不允许分享";

/** Why outsiders may not read the document, or "" if they may. */
export function publicRefusal(knowledge: KnowledgeRecord): string {
  const stage = stageOf(knowledge);
  if (stage === "withdrawn") return WITHDRAWN;
  return stage !== "published" || isOff(knowledge.allowShare) ? NOT_SHARED : "";
}

const ELEMENTS =
  "p|div|section|h[1-6]|br|hr|[uod]l|li|table|tr|td|a|img|video|span|font|b|strong|i|em|u|s|sub|sup|blockquote|pre";
const TAG = new RegExp(`</?(${ELEMENTS})(\\s[^<>]*)?/?>`, "i");

/** The form saves plain text, in which "<lisa>" is only a word; the back office's editor saves markup. */
export const hasTags = (body: string): boolean => TAG.test(body);

export const voicePath = ({ voices }: KnowledgeRecord): string => voices?.[0]?.attachmentUrl ?? "";
