/** Sends the terminal form. A save whose reply was lost may have been stored, so its retry first reads what is on file. */
import { type Attachment, unappliedFiles } from "#areas/terminals/attachment";
import { suppliersOf, type TerminalDraft } from "#areas/terminals/form/draft";
import { editBody } from "#areas/terminals/save";
import { findDuplicate, getTerminal, type Terminal, type TerminalSupplier } from "#areas/terminals/terminal";
import { rowsOf } from "#blocks/list/source";
import { isOwn, LostSaves } from "#core/lostSaves";
import { isRefusal, post } from "#core/service";

/** What a stored terminal and its supplier rows hold as they were sent. */
const TERMINAL_FIELDS = [
  ...([
    "name",
    "address",
    "headPhoto",
    "canalTypeId",
    "terminalGradeId",
    "parentId",
    "organizationId",
  ] as const),
  ...(["contictsPerson", "contictsPhone", "businessName", "socioCreditCode", "remark"] as const),
];
const SUPPLIER_FIELDS = ["customerId", "seniorCustomerId", "productCategoryId", "organizationId", "personId"];

/** The check is refused where several terminals share a name and address. Another name has to get the user past that. */
const passRefusal = (hasMoved: boolean) => (failure: unknown) => {
  if (!hasMoved || !isRefusal(failure)) throw failure;
  return undefined;
};

/** The terminal's id, alone or in a record. */
type SavedTerminal = string | number | { id?: string };

export class TerminalSaving {
  private readonly lost = new LostSaves<Terminal>();
  /** Finds the terminal that a lost save may have created. */
  private place?: { query: object; wasFree: boolean };
  private readonly sentFiles: Attachment[] = [];

  constructor(
    private readonly draft: TerminalDraft,
    /** Somebody else's terminal stands in the way. */
    private readonly onDuplicate: (found: Terminal) => Promise<void>,
  ) {}

  /** Resolves with the terminal's id, or with nothing after `onDuplicate`: the form isn't the same then. */
  async send(entered: Terminal): Promise<string | undefined> {
    const body = this.lost.any ? await this.repeated(entered) : entered;
    if (!body) return undefined;
    const query = this.draft.duplicateQuery();
    if (!body.id && query) this.place = { query, wasFree: this.draft.isRuledOut };
    const save = () => post<SavedTerminal>(body.id ? "HTTP_POS_EDIT" : "HTTP_POS_SAVE", body);
    this.sentFiles.push(...rowsOf(body.terminalAttachments));
    const reply = await this.lost.send(body, save);
    return String((typeof reply === "object" ? reply?.id : reply) ?? body.id ?? "");
  }

  private async repeated(entered: Terminal): Promise<Terminal | undefined> {
    const { lost, place, draft } = this;
    if (entered.id) return this.onTopOf(await getTerminal(entered.id), entered);
    const hasMoved = JSON.stringify(place?.query) !== JSON.stringify(draft.duplicateQuery());
    const found = place && (await findDuplicate(place.query).catch(passRefusal(hasMoved)));
    if (!found) return entered;
    if (place.wasFree && lost.find([found], { fields: TERMINAL_FIELDS })) return this.onTopOf(found, entered);
    if (hasMoved) return entered;
    await this.onDuplicate(found);
    return undefined;
  }

  /** The form's body as an edit of `stored`, without adding again what that has already. */
  private onTopOf(stored: Terminal, entered: Terminal): Terminal {
    const suppliers = suppliersOf(stored);
    const sent = this.lost.repeatedRows(suppliersOf(entered), suppliers, {
      fields: SUPPLIER_FIELDS,
      before: this.draft.posDTO && suppliersOf(this.draft.posDTO),
      rows: suppliersOf,
    });
    const isStored = (row: TerminalSupplier) =>
      !row.id && suppliers.some((other) => isOwn(row, other, SUPPLIER_FIELDS));
    const base = editBody(stored);
    const addedMarkets = rowsOf(entered.terminalMarkets).filter(
      ({ id, cityMarketId }) =>
        !id && !stored.terminalMarkets?.some((row) => row.cityMarketId === cityMarketId),
    );
    const files = unappliedFiles(
      stored.terminalAttachGroupDtos,
      rowsOf(entered.terminalAttachments),
      this.sentFiles,
    );
    return {
      ...base,
      ...entered,
      terminalSuppliers: sent.filter((row) => !isStored(row)),
      terminalMarkets: [...rowsOf(base.terminalMarkets), ...addedMarkets],
      // The loaded groups would undo what the lost save has changed about the files.
      terminalAttachGroupDtos: base.terminalAttachGroupDtos,
      terminalAttachments: files.length ? files : null,
    };
  }
}
