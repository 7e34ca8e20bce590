/**
 * The saves of one adjustment form. Each loads the stored bill first, and writes nothing if somebody else has changed it.
 * A repeated save also needs the stored bill for the ids of new lines, which the reply to a save doesn't contain. If the
 * first save of a new bill got no answer, the bill is looked for among the user's newest.
 */
import {
  type AdjustmentBill,
  type AdjustmentKind,
  type AdjustmentLine,
  createBill,
  getBill,
  hasAgreement,
  linesOf,
  listNewBills,
  targetIdOf,
  updateBill,
} from "#areas/targets/adjustment/bill";
import { isSubmitted, refuseIfChanged, refuseIfSubmitted } from "#blocks/approval/approvalStart";
import { isStoredAs, LostSaves } from "#core/lostSaves";
import { NewRecords } from "#core/newRecords";

export class BillSaves {
  private readonly lost = new LostSaves<AdjustmentBill>();
  /** The bill as this form has last stored it. */
  private saved?: AdjustmentBill;
  /** A save was sent. Even if it failed, the server may have stored it. */
  wasSent = false;

  private readonly newest = new NewRecords<AdjustmentBill>(
    () => listNewBills(this.kind),
    (id) => getBill(this.kind, id),
  );

  constructor(private readonly kind: AdjustmentKind) {}

  /** Call it when the form opens for a new bill. */
  openNew(): Promise<void> {
    return this.newest.remember();
  }

  async create(bill: AdjustmentBill): Promise<AdjustmentBill> {
    const { fields, lists } = this.enteredIn(bill);
    const own = await this.newest.find(this.lost, { fields: ["marrkId", ...fields], lists });
    return own?.id
      ? this.update({ ...bill, id: own.id })
      : this.send(bill, (sent) => createBill(this.kind, sent));
  }

  /** `loaded` is the bill as the form opened it, if it wasn't new. */
  async update(bill: AdjustmentBill & { id: string }, loaded?: AdjustmentBill): Promise<AdjustmentBill> {
    const { kind } = this;
    const stored = await getBill(kind, bill.id);
    refuseIfSubmitted(isSubmitted(stored.state));
    refuseIfChanged(!this.isOwn(stored, this.saved ?? loaded ?? {}));
    const lines = linesOf(kind, stored);
    if (this.wasSent) this.takeIds(linesOf(kind, bill), lines);
    return this.send(bill, (sent) => updateBill(kind, { ...stored, ...changesIn(kind, sent) }, lines));
  }

  private isOwn(stored: AdjustmentBill, known: AdjustmentBill): boolean {
    const settings = this.enteredIn(known);
    return isStoredAs(known, stored, settings) || this.lost.hasStored(stored, settings);
  }

  private enteredIn(bill: AdjustmentBill) {
    const { prefix } = this.kind;
    const lineFields = [`${prefix}StandardContentId`, "updateRangeValue"];
    // In a bill without agreement targets the form sends this field empty, and the service may fill it in.
    if (linesOf(this.kind, bill).some((line) => hasAgreement(this.kind, line)))
      lineFields.push("updateAgreeValue");
    return { fields: ["remark"], lists: { [`${prefix}ApplyItems`]: lineFields } };
  }

  private takeIds(lines: AdjustmentLine[], stored: AdjustmentLine[]): void {
    const ids = new Map(stored.map((line) => [targetIdOf(this.kind, line), line.id]));
    for (const line of lines) line.id = ids.get(targetIdOf(this.kind, line)) ?? "";
  }

  private async send(bill: AdjustmentBill, save: (bill: AdjustmentBill) => Promise<AdjustmentBill>) {
    this.wasSent = true;
    const reply = await this.lost.send(bill, save);
    this.saved = structuredClone(bill);
    return reply;
  }
}

/** What the form can change. The rest, such as the bill's status, stays as it is stored. */
function changesIn(kind: AdjustmentKind, bill: AdjustmentBill): AdjustmentBill {
  const { prefix, oldTotal, newTotal } = kind;
  const fields = [
    ...[`${prefix}TargetRangeId`, `${prefix}TargetRangeYear`, `${prefix}ApplyItems`],
    ...[oldTotal, newTotal, "remark"],
  ] as (keyof AdjustmentBill)[];
  return Object.fromEntries(fields.map((field) => [field, bill[field]]));
}
