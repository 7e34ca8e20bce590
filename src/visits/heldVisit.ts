/** The visit that a page works on: as the service has it, with what the user has changed and not saved yet. */
import type { DateInput } from "#core/dates";
import { stepsOf, stepsOfCodes, withRecords } from "#visits/steps";
import {
  cardCodesOfSubject,
  cardsOfSubject,
  getVisit,
  type Side,
  updateVisit,
  type VisitCard,
  type VisitDetail,
  type VisitRecord,
} from "#visits/visit";

export type Changes = Partial<Pick<VisitRecord, "subjectId" | "subjectName" | "visitDate">>;

export class HeldVisit {
  steps: VisitCard[] = [];
  private detail?: VisitDetail;

  constructor(
    private readonly side: Side,
    private readonly id: string,
    /** Lives on when the page is loaded anew, as a saved card makes it do. */
    private readonly kept: { of?: string; changes?: Changes },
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
    const detail = await getVisit(this.side, this.id);
    const steps = await this.newSteps(detail);
    this.detail = detail;
    this.steps = steps ?? stepsOf(detail.cards ?? []);
  }

  /** The steps as the subject has them now. */
  async readSteps(): Promise<void> {
    if (!this.detail || this.changes?.subjectId) return;
    const cards = await cardsOfSubject(this.side, this.detail.record.subjectId ?? "");
    this.steps = stepsOf(withRecords(cards, this.detail));
  }

  async chooseSubject(subjectId: string, subjectName = ""): Promise<void> {
    this.kept.changes = { ...this.changes, subjectId, subjectName };
    this.steps = [];
    if (this.detail) this.steps = (await this.newSteps(this.detail)) ?? [];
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
  private async newSteps(detail: VisitDetail): Promise<VisitCard[] | undefined> {
    const { subjectId } = this.changes ?? {};
    if (!subjectId) return undefined;
    return stepsOf(withRecords(stepsOfCodes(await cardCodesOfSubject(this.side, subjectId)), detail));
  }
}
