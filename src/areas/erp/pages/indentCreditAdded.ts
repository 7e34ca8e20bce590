/** Raises or edits a credit-limit application, and submits it. */
import { billSaver } from "#areas/erp/actions";
import { creditKind, getAlreadyCredit, getCreditGrade } from "#areas/erp/credit/credit";
import { type CreditDraft, creditDraft, creditHead } from "#areas/erp/credit/draft";
import { type BillFormQuery, editedBill, formView, pickOption, returnAfter } from "#areas/erp/form";
import { sumOf, textOf } from "#areas/erp/values";
import { rowsOf } from "#blocks/list/source";
import { PickerForm, type Row, type Rows } from "#blocks/pickerForm/pickerForm";
import { reportFailure } from "#core/service";
import { uploadImage } from "#phone/photos/uploadImage";
import { yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";

const upload = async () => (await uploadImage("HTTP_UPLOAD_FILE", undefined, "文件上传失败"))?.path;

export default class indentCreditAdded extends Page<BillFormQuery> {
  private readonly isNew = this.query.isNew === "true";
  private readonly edited = editedBill(creditKind, this.isNew, this.query);
  private readonly submit = billSaver(creditKind, this.edited);

  private readonly form: PickerForm<CreditDraft> = new PickerForm<CreditDraft>(this, {
    record: creditDraft(this.edited),
    sections: (row, draft) => [
      this.headRows(row, draft),
      { title: "申请额度", rows: this.quotaRows(row, draft) },
      // They are sent, too, but only a desk can change them.
      ...rowsOf(draft.bvos).map((quota, index) => ({
        title: `申请额度 ${index + 2}`,
        rows: [
          row.readOnly("额度类型", quota.climittypename),
          row.readOnly("本次申请", yuan(quota.currentapply)),
        ],
      })),
      [
        row.textarea("vnote", "备注"),
        row.photos("photos", "照片", { maximum: 10, fullText: "图片最多上传十张!", upload }),
      ],
    ],
    checks: (_, rows) => [rows("pk_org", "cust_code", "ctrantypeid")],
  });

  private headRows(row: Rows<CreditDraft>, draft: CreditDraft): Row[] {
    const onChange = () => {
      this.lookUpApplied();
      this.lookUpGrade();
    };
    return [
      row.picker("ctrantypeid", "单据类型", {
        required: true,
        name: "ctrantypename",
        pick: () => pickOption("ctrantypeid", { id: draft.ctrantypeid }),
      }),
      row.picker("pk_org", "信用控制域", {
        required: true,
        name: "org_name",
        // Each domain has its own quota types.
        clears: ["climittypeid", "climittypename"],
        pick: () => pickOption("pk_org_credit", { id: draft.pk_org }),
        onChange,
      }),
      row.picker("cust_code", "客户", {
        required: true,
        name: "cust_name",
        pick: () => pickOption("ccustid", { id: draft.cust_code }),
        onChange,
      }),
      row.readOnly("信用等级", textOf(draft.climitlevelName)),
    ];
  }

  private quotaRows(row: Rows<CreditDraft>, draft: CreditDraft): Row[] {
    return [
      row.picker("climittypeid", "额度类型", {
        required: true,
        name: "climittypename",
        blocked: !draft.pk_org && "请先选择信用控制域",
        pick: () => pickOption("climittypeid", { id: draft.climittypeid }, { pk_org: textOf(draft.pk_org) }),
        onChange: () => this.lookUpApplied(),
      }),
      row.readOnly("已申请额度", yuan(draft.norglimitmny)),
      row.number("currentapply", "本次申请", { required: true }),
      row.readOnly("累计额度", yuan(sumOf(draft.norglimitmny, draft.currentapply))),
      row.date("dfromdate", "有效期开始", { wheels: { mode: "datetime" } }),
      row.date("dtodate", "有效期结束", { required: true, wheels: {} }),
    ];
  }

  private lookUpGrade(): void {
    const { pk_org, cust_code } = this.form.record;
    const load = async () => (pk_org && cust_code ? getCreditGrade(pk_org, cust_code) : undefined);
    this.form.optionalLookup(["climitlevel", "climitlevelName"], load, reportFailure);
  }

  private lookUpApplied(): void {
    const { pk_org, cust_code, climittypeid } = this.form.record;
    const load = async () =>
      pk_org && cust_code && climittypeid ? getAlreadyCredit(pk_org, climittypeid, cust_code) : undefined;
    this.form.optionalLookup(["norglimitmny"], load, reportFailure);
  }

  private onSave(): Promise<void> {
    return this.form.save((draft) => returnAfter(this.submit(creditHead(draft)), creditKind));
  }

  view() {
    const { isNew, edited } = this;
    const form = isNew || edited ? this.form : undefined;
    return formView({ name: creditKind.name, isNew, form, save: () => this.onSave() });
  }
}
