/** Raises a promotional-goods application, blank or prepared by an activity or the stock inquiry, or edits one. */
import { billSaver, tellFailure } from "#areas/erp/actions";
import {
  type BillFormQuery,
  backToList,
  editedBill,
  formView,
  pickOption,
  saveWithSeenPrices,
  tellSubmitted,
} from "#areas/erp/form";
import {
  addRow,
  amountOf,
  type PromotionDraft,
  promotionDraft,
  promotionHead,
  shownRows,
} from "#areas/erp/promotion/draft";
import { type PromotionBill, promotionKind } from "#areas/erp/promotion/promotion";
import { RowLookups, rowSection } from "#areas/erp/promotion/rowSection";
import { WriteBack } from "#areas/erp/promotion/writeBack";
import { PickerForm, type Row, type Rows } from "#blocks/pickerForm/pickerForm";
import { addRowButton } from "#blocks/pickerForm/rowButtons";
import { salesOrganization } from "#core/user";
import { ask, confirmCaution, toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack, refreshPage, removePage } from "#screen/stack";

interface PromotionFormQuery extends BillFormQuery {
  isActivity?: string;
  isProinventory?: string;
  /** "proinventory": cancelling returns to the stock inquiry. */
  from?: string;
  /** The prepared bill of an activity or of the stock inquiry. */
  promoData?: PromotionBill;
}

function modeOf({ isNew, isActivity, isProinventory }: PromotionFormQuery) {
  if (isNew === "true") return "new";
  if (isActivity === "true") return "activity";
  return isProinventory === "true" ? "stock" : "edit";
}

export default class indentPromotionAdded extends Page<PromotionFormQuery> {
  private readonly mode = modeOf(this.query);
  private readonly isPrepared = this.mode === "activity" || this.mode === "stock";
  private readonly edited = editedBill(promotionKind, this.mode !== "edit", this.query);
  private readonly submit = billSaver(promotionKind, this.edited, () => this.startWriteBack());
  private readonly writeBack = new WriteBack();
  private writeBackProblem?: Promise<string | undefined>;

  private readonly form: PickerForm<PromotionDraft> = new PickerForm<PromotionDraft>(this, {
    record: promotionDraft(this.edited ?? (this.isPrepared ? { ...this.query.promoData } : { bvos: [{}] })),
    sections: (row, draft) => [
      headRows(row, draft),
      ...draft.shown.map((key, index) => rowSection(this.form, row, key, index)),
      this.mode !== "activity" && [
        row.custom(
          "",
          addRowButton("添加物料", () => this.add()),
        ),
      ],
    ],
    checks: (draft, rows) => [rows(), draft.shown.length === 0 && "物料不能为空!"],
  });

  override pageInit(): void {
    if (!this.isPrepared) return;
    for (const [key, row] of Object.entries(this.form.record.rows)) {
      const lookUp = new RowLookups(this.form, key);
      if (this.mode === "activity") lookUp.available();
      lookUp.price(this.mode === "activity" ? row.csendstockorgcode : salesOrganization().code);
      lookUp.yearAmount();
    }
  }

  private add(): void {
    addRow(this.form.record);
    this.render();
  }

  private onSave(): Promise<void> {
    const amounts = (draft: PromotionDraft) => shownRows(draft).map((row) => [row.norigprice, amountOf(row)]);
    return saveWithSeenPrices(this.form, amounts, async (draft) => {
      if (!(await ask("确认提交您的助促销品申请单？", "温馨提示"))) return;
      try {
        await this.submit(promotionHead(draft, this.isPrepared));
      } catch (failure) {
        return this.tellWriteBackAfter(tellFailure(failure));
      }
      await this.tellWriteBackAfter(tellSubmitted());
      // There the goods are still ticked, and the next tap would claim them again.
      removePage("pages/mkma/activityApplyChooseList");
      await (this.mode === "activity" ? goBack() : backToList(promotionKind));
    });
  }

  /** Runs beside the submission. */
  private startWriteBack(): void {
    if (this.mode === "activity") this.writeBackProblem = this.writeBack.send(shownRows(this.form.record));
  }

  private async tellWriteBackAfter(shownToast: Promise<unknown>): Promise<void> {
    const problem = await this.writeBackProblem;
    refreshPage("pages/mkma/activityApplyGenreList");
    if (!problem) return;
    await shownToast;
    void toast(problem, "tips");
  }

  override backRule(): BackRule {
    const leave = () => (this.query.from === "proinventory" ? goBack() : backToList(promotionKind));
    const cancel = async () => {
      if (await confirmCaution("是否取消？", "删除")) await (this.mode === "activity" ? goBack() : leave());
    };
    return { action: leave, button: { ask: false, action: cancel } };
  }

  view() {
    const isNew = this.mode !== "edit";
    const form = isNew || this.edited ? this.form : undefined;
    return formView({ name: promotionKind.name, isNew, form, save: () => this.onSave() });
  }
}

const headRows = (row: Rows<PromotionDraft>, draft: PromotionDraft): Row[] => [
  row.readOnly("单据日期", draft.dbilldate),
  row.picker("cfeecustomercode", "费用归集客户", {
    required: true,
    name: "cfeecustomername",
    pick: () => pickOption("cfeecustomerid"),
  }),
  row.picker("vdef4", "预算属性", { required: true, name: "budgetname", pick: () => pickOption("vdef4") }),
  row.switch("vdef3", "是否发货", { values: ["Y", "N"] }),
  row.textarea("vnote", "备注"),
];
