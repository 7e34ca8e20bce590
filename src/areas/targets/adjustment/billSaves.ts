/**
 * The saves of one adjustment form. Their answers don't tell the ids of new lines, so before a further save the bill is
 * loaded again: its lines are matched by their targets, and lines that somebody else has added are left alone.
 */
import {
  type AdjustmentBill,
  type AdjustmentKind,
  type AdjustmentLine,
  createBill,
  getBill,
  linesOf,
  targetIdOf,
  updateBill,
} from "#areas/targets/adjustment/bill";
import { isFreeState, refuseIfChanged, refuseIfSubmitted } from "#blocks/approval/approvalStart";
import { isOwn, LostSaves } from "#core/lostSaves";
import { ServiceError } from "#core/service";

export class BillSaves {
  private readonly lost = new LostSaves<AdjustmentBill>();
  /** The targets whose lines this form has loaded or stored. */
  private readonly known = new Set<string>();
  /** A save was sent. Even if it failed, the server may have stored it. */
  wasSent = false;

  constructor(private readonly kind: AdjustmentKind) {}

  private get lineFields(): string[] {
    return [`${this.kind.prefix}StandardContentId`, "updateRangeValue", "updateAgreeValue"];
  }

  create(bill: AdjustmentBill): Promise<AdjustmentBill> {
    return this.send(bill, (sent) => createBill(this.kind, sent));
  }

  /** `loaded` is the bill as the form opened it, if it wasn't new. */
  async update(bill: AdjustmentBill & { id: string }, loaded?: AdjustmentBill): Promise<AdjustmentBill> {
    const { kind } = this;
    for (const line of linesOf(kind, loaded ?? {})) this.known.add(targetIdOf(kind, line));
    const stored = await getBill(kind, bill.id);
    if (loaded && !this.wasSent) {
      const lists = { [`${kind.prefix}ApplyItems`]: this.lineFields };
      refuseIfChanged(!isOwn({ ...loaded, id: undefined }, stored, ["remark"], lists));
      return this.send(bill, (sent) => updateBill(kind, sent, linesOf(kind, loaded)));
    }
    refuseIfSubmitted(!isFreeState(stored.state));
    const own = this.identify(linesOf(kind, bill), linesOf(kind, stored));
    return this.send(bill, (sent) => updateBill(kind, { ...stored, ...changesIn(kind, sent) }, own));
  }

  private async send(bill: AdjustmentBill, save: (bill: AdjustmentBill) => Promise<AdjustmentBill>) {
    this.wasSent = true;
    const reply = await this.lost.send(bill, save);
    for (const line of linesOf(this.kind, bill)) this.known.add(targetIdOf(this.kind, line));
    return reply;
  }

  /** Gives the form's lines their stored ids, and returns those stored lines that are the form's own. */
  private identify(lines: AdjustmentLine[], stored: AdjustmentLine[]): AdjustmentLine[] {
    const { kind } = this;
    const isNew = (line: AdjustmentLine) => !this.known.has(targetIdOf(kind, line));
    const arrived = this.lost.findAll(stored.filter(isNew), {
      fields: this.lineFields,
      rows: (sent) => linesOf(kind, sent).filter(isNew),
    });
    const own = stored.filter((line) => !isNew(line) || arrived.includes(line));
    for (const line of lines) {
      const twin = stored.find((one) => targetIdOf(kind, one) === targetIdOf(kind, line));
      if (twin && !own.includes(twin)) throw new ServiceError("business", { message: clash(line) });
      line.id = twin?.id ?? "";
    }
    return own;
  }
}

const clash = ({ customerName }: AdjustmentLine) =>
  `单据中已有他人添加的“${customerName ?? ""}”调整目标，请删除该条后重试`;

/** What the form can change. The rest, such as the bill's status, stays as it is stored. */
function changesIn(kind: AdjustmentKind, bill: AdjustmentBill): AdjustmentBill {
  const { prefix, oldTotal, newTotal } = kind;
  const fields = [
    ...[`${prefix}TargetRangeId`, `${prefix}TargetRangeYear`, `${prefix}ApplyItems`],
    ...[oldTotal, newTotal, "remark"],
  ] as (keyof AdjustmentBill)[];
  return Object.fromEntries(fields.map((field) => [field, bill[field]]));
}
