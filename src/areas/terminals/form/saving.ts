/** Sends the terminal form. An edit, or the retry of a save whose reply was lost, first reads what is on file. */
import { type Attachment, unappliedFiles } from "#areas/terminals/attachment";
import { suppliersOf, type TerminalDraft } from "#areas/terminals/form/draft";
import { editBody } from "#areas/terminals/save";
import { findDuplicate, getTerminal, type Terminal, type TerminalSupplier } from "#areas/terminals/terminal";
import { refuseIfRecordChanged, sendChange } from "#blocks/changedRecord";
import { rowsOf } from "#blocks/list/source";
import { constant } from "#core/constant";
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
  /** That terminal, once a retry has found it: the retry may have renamed it. */
  private created?: Terminal;
  private readonly sentFiles: Attachment[] = [];

  constructor(
    private readonly draft: TerminalDraft,
    /** Somebody else's terminal stands in the way. */
    private readonly onDuplicate: (found: Terminal) => Promise<void>,
  ) {}

  /** Resolves with the terminal's id, or with nothing after `onDuplicate`: the form isn't the same then. */
  async send(entered: Terminal): Promise<string | undefined> {
    const body = entered.id || this.lost.any ? await this.onTopOfLatest(entered) : entered;
    if (!body) return undefined;
    const query = this.draft.duplicateQuery();
    if (!body.id && query) this.place = { query, wasFree: this.draft.isRuledOut };
    const save = () => post<SavedTerminal>(body.id ? "HTTP_POS_EDIT" : "HTTP_POS_SAVE", body);
    this.sentFiles.push(...rowsOf(body.terminalAttachments));
    const reply = await sendChange(this.lost, body, save);
    return String((typeof reply === "object" ? reply?.id : reply) ?? body.id ?? "");
  }

  /** Whether this is the terminal that a lost save has created. */
  isOwn(found: Terminal): boolean {
    return Boolean(this.place?.wasFree && this.lost.find([found], { fields: TERMINAL_FIELDS }));
  }

  private async onTopOfLatest(entered: Terminal): Promise<Terminal | undefined> {
    const { place, draft } = this;
    if (entered.id) {
      const stored = await getTerminal(entered.id);
      this.refuseOverwriting(stored);
      return this.onTopOf(stored, entered);
    }
    if (this.created?.id) {
      const stored = await getTerminal(this.created.id);
      refuseIfRecordChanged(this.lost, this.created, stored, { fields: TERMINAL_FIELDS });
      return this.onTopOf(stored, entered);
    }
    const hasMoved = JSON.stringify(place?.query) !== JSON.stringify(draft.duplicateQuery());
    const found = place && (await findDuplicate(place.query).catch(passRefusal(hasMoved)));
    if (!found) return entered;
    if (this.isOwn(found)) {
      this.created = found;
      return this.onTopOf(found, entered);
    }
    if (hasMoved) return entered;
    await this.onDuplicate(found);
    return undefined;
  }

  /** Several salespeople look after one terminal. A record taken over comes from another service than the stored one. */
  private refuseOverwriting(stored: Terminal): void {
    const { state, posDTO = {} } = this.draft;
    if (state !== "edit") return;
    const others = ["seniorTerminalTypeId", "secondaryTerminalTypeId", "latitude", "longitude", "isEnable"];
    const fields = [...TERMINAL_FIELDS, ...others];
    // A save resets `state`, so compare only whether a request to disable the terminal is in approval.
    const disabling = ({ state }: Terminal) => ({
      isInApproval: Number(state) === constant.APPROVESTATUS.APPROVING,
    });
    refuseIfRecordChanged(undefined, disabling(posDTO), disabling(stored), { fields: ["isInApproval"] });
    refuseIfRecordChanged(this.lost, posDTO, stored, {
      fields,
      lists: { terminalSuppliers: SUPPLIER_FIELDS },
    });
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
    // The form doesn't show the suppliers of a terminal that it takes over, so they stay as they are by now.
    const { state, myTerminalSuppliers } = this.draft;
    const isHidden = (row: TerminalSupplier) =>
      state === "takenOver" && myTerminalSuppliers.some(({ id }) => id && id === row.id);
    const latest = (row: TerminalSupplier) =>
      isHidden(row) ? suppliers.filter(({ id }) => id === row.id) : [row];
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
      terminalSuppliers: sent.filter((row) => !isStored(row)).flatMap(latest),
      terminalMarkets: [...rowsOf(base.terminalMarkets), ...addedMarkets],
      // The form doesn't change these, but others may have done so since it was opened.
      terminalPersons: base.terminalPersons,
      terminalScaleApplys: base.terminalScaleApplys,
      // The loaded groups would undo what the lost save has changed about the files.
      terminalAttachGroupDtos: base.terminalAttachGroupDtos,
      terminalAttachments: files.length ? files : null,
    };
  }
}
