/** The visit that a page works on: as the service has it, with what the user has changed and not saved yet. */

import { stepsOf, stepsOfCodes, withRecords } from "#areas/visits/steps";
import {
  cardCodesOfSubject,
  cardsOfSubject,
  getVisit,
  type LoadedVisit,
  type Side,
  updateVisit,
  type VisitCard,
  type VisitDetail,
  type VisitRecord,
} from "#areas/visits/visit";
import type { DateInput } from "#core/dates";

export interface Subject {
  subjectId: string;
  subjectCode?: string;
  subjectName?: string;
}

export type Changes = Partial<Subject> & Pick<VisitRecord, "visitDate">;

/** The visit with the steps that its subject prescribes, in place of those that its detail lists. */
export async function getVisitBySubject(side: Side, id: string): Promise<LoadedVisit> {
  const detail = await getVisit(side, id);
  return { ...detail, cards: withRecords(await cardsOfSubject(side, detail.record.subjectId ?? ""), detail) };
}

export class HeldVisit {
  steps: VisitCard[] = [];
  private detail?: LoadedVisit;

  constructor(
    private readonly side: Side,
    private readonly id: string,
    /** Lives on when the page is loaded anew, as a saved card makes it do. */
    private readonly kept: { of?: string; changes?: Changes },
    private readonly readVisit = getVisit,
  ) {
    if (kept.of !== id) Object.assign(kept, { of: id, changes: undefined });
  }

  /** As it is stored. */
  get record(): VisitRecord | undefined {
    return this.detail?.record;
  }
  get changes(): Changes | undefined {
    return this.kept.changes;
  }
  /** All that the subject prescribes, the sign-in included. */
  get cards(): readonly VisitCard[] {
    return this.detail?.cards ?? [];
  }

  async read(): Promise<void> {
    const detail = await this.readVisit(this.side, this.id);
    const { subjectId } = this.changes ?? {};
    this.steps = subjectId ? await this.stepsOfSubject(subjectId, detail) : stepsOf(detail.cards ?? []);
    this.detail = detail;
  }

  /** The steps as the subject has them now. */
  async readSteps(): Promise<void> {
    const { detail } = this;
    if (!detail || this.changes?.subjectId) return;
    const cards = await cardsOfSubject(this.side, detail.record.subjectId ?? "");
    detail.cards = withRecords(cards, detail);
    this.steps = stepsOf(detail.cards);
  }

  /** The subject that was there stays until the steps of the new one have come. */
  async chooseSubject(subject: Subject): Promise<void> {
    this.steps = await this.stepsOfSubject(subject.subjectId, this.detail!);
    this.kept.changes = { ...this.changes, ...subject };
  }

  chooseDay(visitDate: DateInput): void {
    this.kept.changes = { ...this.changes, visitDate };
  }

  /** Puts the changes into the record as it is by now: since it was read, the service has noted the sign-in. */
  async save(): Promise<VisitRecord> {
    const { record } = await getVisit(this.side, this.id);
    const changed = { ...record, ...this.changes };
    await updateVisit(this.side, changed);
    this.kept.changes = undefined;
    return changed;
  }

  /** What was noted before stays noted: saving it as new would double it. */
  private async stepsOfSubject(subjectId: string, detail: VisitDetail): Promise<VisitCard[]> {
    return withRecords(stepsOfCodes(await cardCodesOfSubject(this.side, subjectId)), detail);
  }
}
