/**
 * The saves of one agreement form: each row is in the agreement once, however often it is sent. A new agreement is
 * created again if the answer got lost, as nothing in the list tells it from an older one with the same terms.
 */
import { type Agreement, type AgreementItem, getAgreement, saveAgreement } from "#areas/agreements/agreement";
import { replacing } from "#areas/agreements/agreementBody";
import { rowsOf } from "#blocks/list/source";
import { isOwn } from "#core/lostSaves";
import type { Maybe } from "#core/nullable";
import { checkSavedId, mayHaveArrived } from "#core/saveReply";

const ITEM_FIELDS = ["itemid", "displayNum", "totalPayment"];

export class AgreementSaves {
  /** The earlier saves that have arrived or may have. */
  private readonly sent: Agreement[] = [];

  /** `id` is the stored agreement's, if the form edits one. */
  constructor(private id?: Maybe<string>) {}

  async save(agreement: Agreement): Promise<{ id: string; code?: Maybe<string> }> {
    const body =
      this.id && this.sent.length
        ? replacing(await getAgreement(this.id), agreement, (item) => this.isOwnItem(item))
        : agreement;
    try {
      const { id, code } = checkSavedId(await saveAgreement(body));
      this.sent.push(agreement);
      this.id = id;
      return { id, code };
    } catch (failure) {
      if (mayHaveArrived(failure)) this.sent.push(agreement);
      throw failure;
    }
  }

  private isOwnItem(stored: AgreementItem): boolean {
    const items = this.sent.flatMap((agreement) => rowsOf(agreement.terminalScaleapplyItems));
    return items.some((item) => isOwn({ ...item, id: "" }, stored, ITEM_FIELDS));
  }
}
