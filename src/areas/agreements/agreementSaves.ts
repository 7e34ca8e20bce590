/**
 * The saves of one agreement form: there is one agreement, and each row is in it once, however often it is sent.
 */
import { type Agreement, getAgreement, listAgreements, saveAgreement } from "#areas/agreements/agreement";
import { replacing } from "#areas/agreements/agreementBody";
import { isSubmitted, refuseIfSubmitted } from "#blocks/approval/approvalStart";
import { refuseIfRecordChanged } from "#blocks/changedRecord";
import { enteredIn } from "#blocks/form/repeatedSave";
import type { TemplateForm } from "#blocks/form/templateForm";
import { allRows, rowsOf } from "#blocks/list/source";
import { LostSaves } from "#core/lostSaves";
import { NewRecords } from "#core/newRecords";
import type { Maybe } from "#core/nullable";
import { checkSavedId } from "#core/saveReply";
import { like } from "#core/service";

const ITEM_FIELDS = ["itemid", "displayNum", "totalPayment"];
const ENTERED = {
  fields: [
    ...["personId", "terminalid", "newLevelid", "customerId", "targetSalenum", "ext25"],
    ...["protocolBegindate", "protocolEnddate"],
  ],
  lists: { terminalScaleapplyItems: ITEM_FIELDS },
};

export class AgreementSaves {
  private id?: Maybe<string>;

  private readonly lost = new LostSaves<Agreement>({ keepsAnswered: true });
  private readonly newest = new NewRecords<Agreement>(
    async () =>
      this.terminalName ? allRows(listAgreements({ search_LIKE_terminalname: like(this.terminalName) })) : [],
    getAgreement,
  );

  /** `edited` is the stored agreement, if the form edits one. */
  constructor(
    private readonly form: TemplateForm,
    private readonly terminalName: Maybe<string>,
    private readonly edited?: Agreement,
  ) {
    this.id = edited?.id;
  }

  /** Call it when the form opens. */
  async open(): Promise<void> {
    if (!this.id) await this.newest.remember();
  }

  async save(agreement: Agreement): Promise<{ id: string; code?: Maybe<string> }> {
    if (!this.id) await this.findCreated();
    const body = this.id ? this.onTopOf(await getAgreement(this.id), agreement) : agreement;
    const { id, code } = checkSavedId(await this.lost.send(body, saveAgreement));
    this.id = id;
    return { id, code };
  }

  private async findCreated(): Promise<void> {
    const own = await this.newest.find(this.lost, { ...ENTERED, listed: ["terminalid"] });
    refuseIfSubmitted(isSubmitted(own?.auditStatus));
    this.id = own?.id;
  }

  private onTopOf(stored: Agreement, agreement: Agreement): Agreement {
    if (!this.lost.any) {
      refuseIfRecordChanged(undefined, this.edited ?? {}, stored, enteredIn(this.form));
      return agreement;
    }
    const own = this.lost.findAll(rowsOf(stored.terminalScaleapplyItems), {
      fields: ITEM_FIELDS,
      // Those of a resubmitted agreement were sent with the ids that they had in the old one.
      rows: (sent) => rowsOf(sent.terminalScaleapplyItems).map((item) => ({ ...item, id: "" })),
    });
    return replacing(stored, agreement, own);
  }
}
