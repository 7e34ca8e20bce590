/** Sends the terminal form. A save whose reply was lost may have been stored, so its retry first reads what is on file. */
import { unappliedFiles } from "#areas/terminals/attachment";
import type { TerminalDraft } from "#areas/terminals/form/draft";
import { editBody } from "#areas/terminals/save";
import { findDuplicate, getTerminal, type Terminal, type TerminalSupplier } from "#areas/terminals/terminal";
import { rowsOf } from "#blocks/list/source";
import { checkSaved } from "#core/saveReply";
import { isRefusal, post } from "#core/service";

export class TerminalSaving {
  /** Set after a save without a reply: `query` finds the terminal that it may have created. */
  private unanswered?: { query?: object };

  constructor(private readonly draft: TerminalDraft) {}

  /** Resolves with the terminal's id. */
  async send(entered: Terminal): Promise<string> {
    const stored = await this.storedMeanwhile(entered);
    const body = stored ? onTopOf(stored, entered) : entered;
    try {
      const reply = checkSaved(await post(body.id ? "HTTP_POS_EDIT" : "HTTP_POS_SAVE", body));
      return typeof reply === "object" ? (body.id ?? "") : String(reply);
    } catch (failure) {
      if (!isRefusal(failure) && !stored) this.unanswered = { query: this.draft.duplicateQuery() };
      throw failure;
    }
  }

  private async storedMeanwhile({ id }: Terminal): Promise<Terminal | undefined> {
    if (!this.unanswered) return undefined;
    if (id) return getTerminal(id);
    const { query } = this.unanswered;
    const isSameShop = JSON.stringify(query) === JSON.stringify(this.draft.duplicateQuery());
    return query && isSameShop ? findDuplicate(query) : undefined;
  }
}

/** The form's body as an edit of `stored`, without adding again what that has already. */
function onTopOf(stored: Terminal, entered: Terminal): Terminal {
  const suppliers = rowsOf(stored.terminalSuppliers);
  const sent = rowsOf(entered.terminalSuppliers);
  const adopt = (row: TerminalSupplier): TerminalSupplier => {
    const twin = suppliers.find(
      ({ id, customerId, productCategoryId }) =>
        customerId === row.customerId &&
        productCategoryId === row.productCategoryId &&
        !sent.some((other) => other.id === id),
    );
    return twin && !row.id ? { ...row, id: twin.id, persistStatus: "upd" } : row;
  };
  const base = editBody(stored);
  const addedMarkets = rowsOf(entered.terminalMarkets).filter(
    ({ id, cityMarketId }) =>
      !id && !stored.terminalMarkets?.some((row) => row.cityMarketId === cityMarketId),
  );
  const files = unappliedFiles(stored.terminalAttachGroupDtos, rowsOf(entered.terminalAttachments));
  return {
    ...base,
    ...entered,
    terminalSuppliers: sent.map(adopt),
    terminalMarkets: [...rowsOf(base.terminalMarkets), ...addedMarkets],
    terminalAttachments: files.length ? files : null,
  };
}
