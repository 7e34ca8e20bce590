/** The visit that a page shows: the stored record, and the user's unsaved changes. */

import { stepsOf, stepsOfCodes } from "#areas/visits/steps";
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
import { ServiceError } from "#core/service";
import { asText } from "#core/texts";

export interface Subject {
  subjectId: string;
  subjectCode?: string;
  subjectName?: string;
}

export type Changes = Partial<Subject> & Pick<VisitRecord, "visitDate" | "remark">;

/** The visit with the steps that its subject prescribes, in place of those that its detail lists. */
export async function getVisitBySubject(side: Side, id: string): Promise<LoadedVisit> {
  const detail = await getVisit(side, id);
  try {
    return { ...detail, cards: await cardsOfSubject(side, detail.record.subjectId ?? "") };
  } catch (failure) {
    if (!(failure instanceof ServiceError)) throw failure;
    return { ...detail, cards: undefined, cardsFailure: failure };
  }
}

export class HeldVisit {
  steps: VisitCard[] = [];
  private detail?: LoadedVisit;

  constructor(
    private readonly side: Side,
    private readonly id: string,
    /** Survives the page's reload after a saved card. */
    private readonly kept: { of?: string; changes?: Changes; replaced?: VisitRecord },
    private readonly readVisit: () => Promise<LoadedVisit>,
  ) {
    if (kept.of !== id) Object.assign(kept, { of: id, changes: undefined, replaced: undefined });
  }

  /** The stored record, without the unsaved changes. */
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
  get cardsFailure(): ServiceError | undefined {
    return this.detail?.cardsFailure;
  }

  async read(): Promise<void> {
    const detail = await this.readVisit();
    this.dropOutdated(detail.record);
    const { subjectId } = this.changes ?? {};
    try {
      this.steps = subjectId ? await this.stepsOfSubject(subjectId, detail) : stepsOf(detail);
    } catch (failure) {
      if (!(failure instanceof ServiceError)) throw failure;
      this.steps = [];
      detail.cardsFailure = failure;
    }
    this.detail = detail;
  }

  /** The steps as the subject has them now. */
  async readSteps(): Promise<void> {
    const { detail } = this;
    if (!detail || this.changes?.subjectId) return;
    const cards = await cardsOfSubject(this.side, detail.record.subjectId ?? "");
    Object.assign(detail, { cards, cardsFailure: undefined });
    this.steps = stepsOf(detail);
  }

  /** The old subject stays until the new one's steps have loaded. */
  async chooseSubject(subject: Subject): Promise<void> {
    this.steps = await this.stepsOfSubject(subject.subjectId, this.detail!);
    this.change(subject);
  }

  change(changes: Partial<Subject> & Changes): void {
    this.kept.replaced ??= this.record;
    this.kept.changes = { ...this.changes, ...changes };
  }

  /** Drops an unsaved change if the same field has been saved elsewhere since, such as on the plan's form. */
  private dropOutdated(stored: VisitRecord): void {
    const { changes, replaced } = this.kept;
    if (!changes || !replaced) return;
    const isCurrent = (key: keyof VisitRecord) => asText(stored[key]) === asText(replaced[key]);
    const { visitDate, remark, ...subject } = changes;
    const left = {
      ...(isCurrent("subjectId") && subject),
      ...(visitDate !== undefined && isCurrent("visitDate") && { visitDate }),
      ...(remark !== undefined && isCurrent("remark") && { remark }),
    };
    this.kept.changes = Object.keys(left).length ? left : undefined;
    this.kept.replaced = this.kept.changes && stored;
  }

  /** Reads the record again first, so that the save doesn't overwrite a sign-in made since. */
  async save(): Promise<VisitRecord> {
    const { record } = await getVisit(this.side, this.id);
    const changed = { ...record, ...this.changes };
    await updateVisit(this.side, changed);
    Object.assign(this.kept, { changes: undefined, replaced: undefined });
    return changed;
  }

  /** Cards that were saved under the old subject keep their records; saving them as new would duplicate them. */
  private async stepsOfSubject(subjectId: string, detail: VisitDetail): Promise<VisitCard[]> {
    return stepsOf({ ...detail, cards: stepsOfCodes(await cardCodesOfSubject(this.side, subjectId)) });
  }
}
