/**
 * The saves of one agreement form: each row is in the agreement once, however often it is sent. A new agreement is
 * created again if the answer got lost, as nothing in the list tells it from an older one with the same terms.
 */
import { type Agreement, type AgreementItem, getAgreement, saveAgreement } from "#areas/agreements/agreement";
import { replacing } from "#areas/agreements/agreementBody";
import { refuseIfRecordChanged } from "#blocks/changedRecord";
import { enteredIn } from "#blocks/form/repeatedSave";
import type { TemplateForm } from "#blocks/form/templateForm";
import { rowsOf } from "#blocks/list/source";
import { isOwn } from "#core/lostSaves";
import type { Maybe } from "#core/nullable";
import { checkSavedId, mayHaveArrived } from "#core/saveReply";

const ITEM_FIELDS = ["itemid", "displayNum", "totalPayment"];

export class AgreementSaves {
  /** The earlier saves that have arrived or may have. */
  private readonly sent: Agreement[] = [];

  private id?: Maybe<string>;

  /** `edited` is the stored agreement, if the form edits one. */
  constructor(
    private readonly form: TemplateForm,
    private readonly edited?: Agreement,
  ) {
    this.id = edited?.id;
  }

  async save(agreement: Agreement): Promise<{ id: string; code?: Maybe<string> }> {
    const body = this.id ? this.onTopOf(await getAgreement(this.id), agreement) : agreement;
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

  private onTopOf(stored: Agreement, agreement: Agreement): Agreement {
    if (this.sent.length) return replacing(stored, agreement, (item) => this.isOwnItem(item));
    refuseIfRecordChanged(undefined, this.edited ?? {}, stored, enteredIn(this.form));
    return agreement;
  }

  private isOwnItem(stored: AgreementItem): boolean {
    const items = this.sent.flatMap((agreement) => rowsOf(agreement.terminalScaleapplyItems));
    return items.some((item) => isOwn({ ...item, id: "" }, stored, ITEM_FIELDS));
  }
}
