/**
 * Stores a bill and starts its approval. If the start fails, the next try saves any changes under the same id and
 * starts again: there is never a second bill, and never an approval without a bill id.
 *
 *     private readonly saving = new SaveThenSubmit<Claim>({
 *       create: (claim) => createClaim({ ...claim, state: 0 }),
 *       update: updateClaim,
 *       submit: ({ id, code }) => startApproval({ process: "claim", comment: "申请单发起", id, code }),
 *     });
 *
 *     this.form.save(async (claim) => {
 *       await this.saving.submit(claim);                // or `save(claim)`, which only stores it
 *       await toast("提交成功", "success");
 *       await goBack();
 *     });
 *
 * Call it inside `form.save` or `host.write`, which report its failures. Services with other shapes, such as the
 * ERP gateway's, map their reply to `{ id }` in `create` and `update`. Where a bill has rows marked "new",
 * resolve with the stored rows too (load the bill if need be), or a second save adds them again.
 */
import type { Maybe } from "#core/nullable";
import { checkSaved, checkSavedId } from "#core/saveReply";

type Saved<R> = R & { id: string };

export interface SaveThenSubmitSettings<R> {
  /** Sends a new bill; resolves with the stored bill, or at least its id. */
  create: (bill: R) => Promise<Maybe<Partial<R>>>;
  /** Sends a bill that has an id; resolves like `create`. */
  update: (bill: Saved<R>) => Promise<Maybe<Partial<R>>>;
  submit: (bill: Saved<R>) => Promise<unknown>;
  /** Runs after each save, before the submission. */
  onSaved?: (bill: R) => void;
  /** Runs when the bill is stored but not submitted, before that failure is thrown on. */
  onSubmitFailure?: (failure: unknown) => void;
  /** For a reply that has neither an id nor a message; "保存失败" by default. */
  noIdText?: string;
}

export class SaveThenSubmit<R extends { id?: Maybe<string> }> {
  private id: Maybe<string>;
  /** The bill as it was last stored, as JSON. */
  private stored?: string;

  constructor(private readonly settings: SaveThenSubmitSettings<R>) {}

  /** Only stores the bill. What the service added (id, code, the ids of its rows) is written into `bill`. */
  async save(bill: R): Promise<void> {
    await this.store(bill, checkSaved);
  }

  /** Stores the bill as `save` does, then submits it. */
  async submit(bill: R): Promise<Saved<R>> {
    await this.store(bill, (reply) => checkSavedId(reply, this.settings.noIdText));
    try {
      await this.settings.submit(bill as Saved<R>);
    } catch (failure) {
      this.settings.onSubmitFailure?.(failure);
      throw failure;
    }
    return bill as Saved<R>;
  }

  private async store(bill: R, check: (reply: Maybe<Partial<R>>) => Maybe<Partial<R>>): Promise<void> {
    const { create, update, onSaved } = this.settings;
    // A caller may build its bill anew for each try.
    if (this.id) bill.id = this.id;
    if (bill.id && JSON.stringify(bill) === this.stored) return;
    takeOver(bill, check(await (bill.id ? update(bill as Saved<R>) : create(bill))));
    this.id = bill.id;
    this.stored = JSON.stringify(bill);
    onSaved?.(bill);
  }
}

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
