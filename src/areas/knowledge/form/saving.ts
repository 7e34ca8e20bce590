/**
 * Saves the form's document. A try without an answer may have stored or submitted it all the same, so the next one looks
 * for it first: there is never a second document, and one in review is not written to.
 */
import { toSave } from "#areas/knowledge/form/draft";
import { createKnowledge, getKnowledge, type Id, listOwn, updateKnowledge } from "#areas/knowledge/knowledge";
import { DRAFT, IN_REVIEW, type KnowledgeRecord, SUBMITTED, stageOf } from "#areas/knowledge/record";
import { ApprovalStart, refuseIfSubmitted } from "#blocks/approval/approvalStart";
import { refuseIfRecordChanged, sendChange } from "#blocks/changedRecord";
import { constant } from "#core/constant";
import { LostSaves } from "#core/lostSaves";
import { ServiceError } from "#core/service";

const { FREE, APPROVING } = constant.APPROVESTATUS;
const FIELDS = ["storageId", "catalogId", "name", "contentTxt", "lableIds", "picUrl"];
const EDITED = {
  fields: ["catalogId", "name", "content", "picUrl"],
  lists: { attachments: ["attachmentUrl"] },
};
/** The detail service returns these in another shape than was sent, so they can't show whether a lost save arrived. */
const DERIVED = { lables: ["lableId"], voices: ["attachmentUrl"] };

const latestOwn = async () => (await listOwn().fetchPage(0)).rows ?? [];

export class KnowledgeSaving {
  private readonly lost = new LostSaves<KnowledgeRecord>();
  /** The user's documents before this one; undefined if they couldn't be loaded. */
  private readonly before: Promise<readonly KnowledgeRecord[] | undefined>;
  /** The document as it was when the form opened. */
  private opened: KnowledgeRecord = {};

  private readonly submission = new ApprovalStart(async () => {
    const stored = await this.stored();
    return stored && stageOf(stored) !== "editable" ? APPROVING : FREE;
  });

  /** Without an id for a new document. */
  constructor(private readonly id: Id) {
    this.before = id ? Promise.resolve([]) : latestOwn().catch(() => undefined);
  }

  /** The document to edit, or nothing for a new one. */
  async open(): Promise<KnowledgeRecord | undefined> {
    if (!this.id) return undefined;
    this.opened = await getKnowledge(this.id);
    if (stageOf(this.opened) !== "editable") throw new ServiceError("business", { message: SUBMITTED });
    return this.opened;
  }

  /** Resolves with the state in which the document is stored now: an earlier submission stands. */
  async save(knowledge: KnowledgeRecord, auditStatus: number): Promise<number> {
    const record = toSave(knowledge, auditStatus);
    if (await this.submission.hasArrived()) return IN_REVIEW;
    if (this.id) {
      const latest = await getKnowledge(this.id);
      refuseIfSubmitted(stageOf(latest) !== "editable");
      const lists = this.lost.any ? EDITED.lists : { ...EDITED.lists, ...DERIVED };
      refuseIfRecordChanged(this.lost, this.opened, latest, { ...EDITED, lists });
    }
    const send = () => this.send(record);
    await (auditStatus === DRAFT ? send() : this.submission.send(send));
    return auditStatus;
  }

  private async send(record: KnowledgeRecord): Promise<void> {
    const id = this.id ?? (await this.stored())?.id;
    await sendChange(this.lost, id ? { id, ...record } : record, id ? updateKnowledge : createKnowledge);
  }

  private async stored(): Promise<KnowledgeRecord | undefined> {
    if (this.id) return getKnowledge(this.id);
    const before = this.lost.any && (await this.before);
    return before ? this.lost.find(await latestOwn(), { fields: FIELDS, before }) : undefined;
  }
}
