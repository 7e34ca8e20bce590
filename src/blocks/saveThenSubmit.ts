/**
 * Stores a bill and starts its approval. If the start fails, the next try saves any changes under the same id and
 * starts again: there is never a second bill, and never an approval without a bill id.
 *
 *     private readonly saving = new SaveThenSubmit<Claim>({
 *       create: (claim) => createClaim({ ...claim, state: 0 }),
 *       update: updateClaim,
 *       submit: ({ id, code }) => startApproval({ process: "claim", comment: "申请单发起", id, code }),
 *       readState: async (id) => (await getClaim(id)).state,
 *     });
 *
 *     this.form.save(async (claim) => {
 *       await this.saving.submit(claim);
 *       await toast("提交成功", "success");
 *       await goBack();
 *     });
 *
 * A start without an answer may have arrived, and after a refusal somebody else may have submitted the bill. So its
 * state is read before it is written to again: a bill that has left the free state stays as it is, and the user is told
 * that his later changes aren't in it. While the state can't be read, nothing is sent. In the same way, the first save
 * of an edited bill is refused if it has been submitted since the form was opened.
 *
 * Call it inside `form.save` or `host.write`, which report its failures. Services with other shapes, such as the
 * ERP gateway's, map their reply to `{ id }` in `create` and `update`. Where a bill has rows marked "new",
 * resolve with the stored rows too (load the bill if need be), or a second save adds them again.
 */
import { ApprovalStart, isSubmitted, refuseIfSubmitted } from "#blocks/approval/approvalStart";
import type { BillState } from "#blocks/approval/controls";
import type { Maybe } from "#core/nullable";
import { checkSavedId } from "#core/saveReply";

type Saved<R> = R & { id: string };

export interface SaveThenSubmitSettings<R> {
  /** Sends a new bill; resolves with the stored bill, or at least its id. */
  create: (bill: R) => Promise<Maybe<Partial<R>>>;
  /**
   * Sends a bill that has an id; resolves like `create`. `isOwn`: the service has answered an earlier save of this form,
   * and may have stored the bill a little differently.
   */
  update: (bill: Saved<R>, isOwn: boolean) => Promise<Maybe<Partial<R>>>;
  submit: (bill: Saved<R>) => Promise<unknown>;
  /** Reads the stored bill's state from its service: a value of APPROVESTATUS. */
  readState: (id: string) => Promise<BillState>;
  /** Runs after each save, before the submission. */
  onSaved?: (bill: R) => void;
  /** Runs when the bill is stored but not submitted, as far as is known, before that failure is thrown on. */
  onSubmitFailure?: (failure: unknown) => void;
  /** For a reply that has neither an id nor a message; "保存失败" by default. */
  noIdText?: string;
}

export class SaveThenSubmit<R extends { id?: Maybe<string> }> {
  /** What the service answered to the last save. */
  private reply?: Maybe<Partial<R>>;
  /** The bill as it was last sent, and with what the service added to it. */
  private stored: string[] = [];
  private readonly start = new ApprovalStart(() => this.settings.readState(this.reply!.id!));

  constructor(private readonly settings: SaveThenSubmitSettings<R>) {}

  /**
   * Stores the bill, then submits it. What the service added (id, code, the ids of its rows) is written into `bill`.
   * A caller may build its bill anew for each try.
   */
  async submit(bill: R): Promise<Saved<R>> {
    if (this.reply?.id) bill.id = this.reply.id;
    const isStored = this.stored.includes(textOf(bill));
    if (!(await this.start.hasArrived(!isStored))) {
      if (isStored) takeOver(bill, this.reply);
      else await this.store(bill);
      await this.start
        .send(() => this.settings.submit(bill as Saved<R>))
        .catch((failure) => {
          this.settings.onSubmitFailure?.(failure);
          throw failure;
        });
    }
    return bill as Saved<R>;
  }

  private async store(bill: R): Promise<void> {
    const { create, update, readState, onSaved, noIdText } = this.settings;
    const sent = textOf(bill);
    if (bill.id && !this.reply) refuseIfSubmitted(isSubmitted(await readState(bill.id)));
    // If no answer comes, nobody knows what is stored.
    this.stored = [];
    const reply = await (bill.id ? update(bill as Saved<R>, Boolean(this.reply)) : create(bill));
    this.reply = checkSavedId(reply, noIdText);
    takeOver(bill, reply);
    this.stored = [sent, textOf(bill)];
    onSaved?.(bill);
  }
}

/** The id is left out, as a bill that was built anew has none at first. */
const textOf = ({ id, ...fields }: { id?: unknown }): string => JSON.stringify(fields);

/** A null in the reply doesn't erase what the form shows: services often leave out display names. */
function takeOver(bill: object, reply: unknown): void {
  if (typeof reply !== "object") return;
  for (const [key, value] of Object.entries(reply ?? {})) {
    if (value !== null && value !== undefined)
      Object.assign(bill, { [key]: Array.isArray(value) ? storedRows(value) : value });
  }
}

/** Services may echo the rows' marks, which would add or remove those rows again at the next save. */
const storedRows = (rows: Maybe<{ id?: unknown; persistStatus?: unknown }>[]): unknown[] =>
  rows
    .filter((row) => row?.persistStatus !== "fdel")
    .map((row) => (row?.id && row.persistStatus === "new" ? { ...row, persistStatus: "nrm" } : row));
