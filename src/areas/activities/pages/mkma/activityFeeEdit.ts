/** Edits the amounts and payees of an application's or a summary's fees. */

import { html, nothing, type TemplateResult } from "lit-html";
import {
  BEARERS,
  type Fee,
  type FeeAmount,
  listApplicationFees,
  listSummaryFees,
  payeeKind,
  saveFees,
} from "#areas/activities/fee";
import { pick } from "#blocks/optionPicker/pick";
import { type RowCard, rowEditor, totalLine } from "#blocks/rowEditor/rowEditor";
import { choiceText } from "#core/texts";
import { plainYuan, yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { bottomBar, content, formRow, navbar, type Part, tag } from "#screen/views";

/**
 * The page type decides which amount field is edited, and that field in turn picks the service
 * that rereads the fees and is passed along on saving.
 */
export default class ActivityFeeEditPage extends Page<{
  /** "apply" edits the estimates, "summary" the actual amounts. */
  pageType?: "apply" | "summary";
  activityFees?: Fee[];
  applyId?: string;
  activityTypeId?: string;
  /** Of a summary. */
  sumApplyId?: string;
  policyBaseId?: string;
}> {
  static override pageName = "ActivityFeeEdit";

  /**
   * Fixed when the page is built. A missing page type counts as an application, so only "summary"
   * leads to the actual amounts.
   */
  private readonly amount: FeeAmount = this.query.pageType === "summary" ? "actualFee" : "estimateFee";
  private readonly editor = rowEditor(this, {
    rows: this.query.activityFees,
    sends: "all",
    uniqueBy: "feeItemId",
    // The arrow function delays the call, so the query and the amount field are read when the
    // editor asks and not while the page is being built.
    read: () => this.storedFees(),
  });

  view(): TemplateResult {
    const { editor, amount } = this;
    const save = { text: "保存", disabled: editor.rows.length === 0, onClick: () => this.save() };
    return html`
      ${navbar({ title: "编辑费用" })}
      ${content(editor.cards((fee) => this.card(fee)))}
      ${bottomBar([save], totalLine({ 合计: plainYuan(editor.total(amount)) }))}`;
  }

  /**
   * In a summary the estimate stands as plain text above the input for the actual amount. In an
   * application the estimate is itself the input, so the first row is left out. A type code
   * without an entry in BEARERS gives a title without a tag.
   */
  private card(fee: Fee): RowCard {
    const { editor, amount } = this;
    const bearer = BEARERS[fee.undertakeTypeCode ?? ""];
    const isActual = amount === "actualFee";
    return {
      title: html`${fee.feeItemName} ${bearer ? tag(bearer, "grey") : nothing}`,
      body: [
        isActual ? editor.valueRow("预计费用", yuan(fee.estimateFee)) : nothing,
        editor.numberRow(fee, amount, isActual ? "实际费用" : "预计费用", { hasMinus: true }),
        this.payeeRow(fee),
      ],
    };
  }

  /**
   * A fee without a payee kind gets no row. Otherwise the kind's field serves as a prefix to which
   * Id, Code and Name are appended, so one row handles whichever kind the fee has.
   */
  private payeeRow(fee: Fee): Part {
    const kind = payeeKind(fee);
    if (!kind) return nothing;
    const { label, type, field } = kind;
    const choose = async () => {
      const payee = await pick("corpPages/NewActivityOptions", {
        type,
        payObjectTypeCode: fee.payObjectTypeCode,
      });
      // Leaving the picker without a choice keeps the payee the fee already has.
      if (!payee) return;
      // The three values change in one update, so the id, the code and the shown name belong to
      // the same payee.
      this.editor.update(fee, {
        [`${field}Id`]: payee.id,
        [`${field}Code`]: payee.code,
        [`${field}Name`]: payee.text,
      });
    };
    const shown = choiceText(fee[`${field}Id`], fee[`${field}Name`]);
    return formRow({ label: `收款${label}`, field: shown, onClick: choose });
  }

  /**
   * The page goes back only after the fees have been saved; a rejected request skips that step and
   * leaves the page open.
   */
  private save = () =>
    this.editor.save(async (fees) => {
      await saveFees(this.amount, fees);
      await goBack();
    });

  /**
   * This asks for the edited amount and not the page type again, so the fees read match the field
   * that is edited. The query's applyId is sent as applyBaseId for a summary.
   */
  private storedFees(): Promise<Fee[]> {
    const { applyId, policyBaseId, sumApplyId } = this.query;
    return this.amount === "actualFee"
      ? listSummaryFees({ applyBaseId: applyId, policyBaseId, sumApplyId })
      : listApplicationFees(applyId);
  }
}
