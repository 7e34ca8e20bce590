/**
 * Stores a bill and starts its approval. If the start fails, the next try stores what the form shows by then under the
 * same id, and starts again: there is never a second bill, and never an approval without a bill id.
 *
 *     private readonly saving = new SaveThenSubmit<Claim>({
 *       create: (claim) => createClaim({ ...claim, state: 0 }),
 *       update: updateClaim,
 *       submit: ({ id, code }) => startApproval({ process: "claim", comment: "申请单发起", id, code }),
 *       read: getClaim,
 *     });
 *
 *     this.form.save(async (claim) => {
 *       await this.saving.submit(claim);
 *       await toast("提交成功", "success");
 *       await goBack();
 *     });
 *
 * Call it inside `form.save` or `host.write`, which report its failures. Services with other shapes, such as the
 * ERP gateway's, map their reply to the bill's fields in `create` and `update`. A bill whose save answers only the id is
 * read, because its approval needs the code.
 */
import { ApprovalStart } from "#blocks/approval/approvalStart";
import type { BillState } from "#blocks/approval/controls";
import { asReply, userText } from "#core/envelope";
import { type Maybe, withoutNulls } from "#core/nullable";
import { checkSavedId, savedRecord } from "#core/saveReply";
import { Saving, type SavingSettings } from "#core/saving";

type Saved<R> = R & { id: string };

export interface SaveThenSubmitSettings<R, Stored extends object> extends SavingSettings<R> {
  /** Sends a new bill; resolves with the stored bill, or at least its id. */
  create: (bill: R) => Promise<Maybe<Partial<R>>>;
  /** Sends a bill that has an id; resolves like `create`. */
  update: (bill: Saved<R>) => Promise<Maybe<Partial<R>>>;
  submit: (bill: Saved<R>) => Promise<unknown>;
  /** Reads the stored bill: its rows' ids after an earlier save, its state after a start without an answer. */
  read: (id: string) => Promise<Maybe<Stored>>;
  /** The bill's state, a value of APPROVESTATUS, if it isn't in `state`. */
  stateOf?: (stored: Stored) => BillState;
  /** Runs after each save, before the submission. */
  onSaved?: () => void;
  /** Runs when the bill is stored but not submitted, as far as is known, before that failure is thrown on. */
  onSubmitFailure?: (failure: unknown) => void;
  /** For a reply that has neither an id nor a message; "保存失败" by default. */
  noIdText?: string;
}

export class SaveThenSubmit<R extends { id?: Maybe<string> }, Stored extends object = R> {
  private readonly saving: Saving<R>;
  private saved?: Saved<R>;
  private readonly start = new ApprovalStart(() => this.readState());

  constructor(private readonly settings: SaveThenSubmitSettings<R, Stored>) {
    this.saving = new Saving(settings);
  }

  /** Resolves with the bill and what the service has added to it, such as its id and code. */
  async submit(bill: R): Promise<Saved<R>> {
    if (this.saved && (await this.start.hasArrived())) return this.saved;
    const { submit, read, onSaved, onSubmitFailure } = this.settings;
    // A later save is sent with the id and code of the first, and its reply may leave them out.
    let sent = bill;
    const reply = await this.saving.send(bill, (body) => {
      sent = body;
      return this.store(body);
    });
    const saved = { ...sent, ...(withoutNulls(reply) as object) } as Saved<R>;
    this.saved = saved;
    onSaved?.();
    try {
      // Read only now: a failure before would lose the new id, and the next try would store a second bill.
      if (!sent.id) Object.assign(saved, withoutNulls(await savedRecord(reply, read)));
      await this.start.send(() => submit(saved));
    } catch (failure) {
      onSubmitFailure?.(failure);
      throw failure;
    }
    return saved;
  }

  private async store(bill: R) {
    const { create, update, noIdText } = this.settings;
    if (!bill.id) return checkSavedId(await create(bill), noIdText);
    const reply = asReply(await update(bill as Saved<R>));
    // An update may be answered by nothing. But a reason without an id is a refusal.
    return userText(reply) ? checkSavedId(reply, noIdText) : { ...reply, id: bill.id };
  }

  private async readState(): Promise<BillState> {
    const { read, stateOf = (stored: Stored) => (stored as { state?: BillState }).state } = this.settings;
    const stored = await read(this.saved!.id);
    return stored && stateOf(stored);
  }
}
