/** A new customer fee bill in the ERP system's shape. That system has no service for it yet, so the form only checks. */
import { html, type TemplateResult } from "lit-html";
import type { CustomerReim } from "#areas/activities/feeBills/feeBill";
import { dayFromNow } from "#blocks/filter/dates";
import type { ReferPickerResult } from "#blocks/optionPicker/answer";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm, type Row, type Rows, type Section } from "#blocks/pickerForm/pickerForm";
import { choiceText } from "#core/texts";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { reloadPage } from "#screen/stack";
import { bottomBar, content, emptytip, navbar } from "#screen/views";

/** The picker's answers, by their kind. */
type Picks = Partial<Record<string, ReferPickerResult>>;

interface Fee {
  picks: Picks;
  ncustpaymny?: string;
  frownote?: string;
}

interface Bill {
  picks: Picks;
  vbillcode?: string;
  dbilldate?: string;
  /** The rebate policy's name. */
  cmarketactid?: string;
  vnote?: string;
  bvos: Fee[];
}

function referenceRow(row: Rows<Bill>, picks: Picks, type: string, label: string, required?: string): Row {
  const chosen = {
    get: () => picks[type],
    set(answer: ReferPickerResult) {
      picks[type] = answer;
    },
  };
  return row.picker(chosen, label, {
    required,
    text: choiceText(picks[type]?.id, picks[type]?.text),
    pick: () => pick("corpPages/newAgentOptions", { type, selectValue: picks[type] }),
    value: (answer) => answer,
  });
}

const typed = (fee: Fee, field: "ncustpaymny" | "frownote") => ({
  get: () => fee[field],
  set(text: string) {
    fee[field] = text;
  },
});

export default class IndentCustomerReimbursementEdit extends Page<{
  isNew?: string;
  cusdetailData?: CustomerReim;
}> {
  private readonly isNew = this.query.isNew === "true";

  private readonly form: PickerForm<Bill> = new PickerForm<Bill>(this, {
    defaults: { picks: {}, dbilldate: dayFromNow(), bvos: [{ picks: {} }] },
    sections: (row, bill) => [
      this.headRows(row, bill),
      ...bill.bvos.map((fee, index) => this.feeSection(row, fee, index)),
    ],
  });

  /** A stored bill has the activities' shape, which the activities' form edits. */
  override async pageInit(): Promise<void> {
    const { cusdetailData } = this.query;
    if (!this.isNew && cusdetailData)
      await reloadPage("pages/mkma/activityCustomerReimbursementEdit", { cusdetailData });
  }

  view(): TemplateResult {
    if (!this.isNew) return html`${navbar({ title: "编辑客户费用单" })}${content(emptytip())}`;
    return html`
      ${navbar({ title: "新增客户费用单" })}
      <p class="page-notice" role="note">暂不支持保存，请从活动总结的“客户报销”新增。</p>
      ${content(this.form.view())}
      ${bottomBar([
        {
          text: "添加明细",
          kind: "plain",
          onClick: () => this.setFees([...this.form.record.bvos, { picks: {} }]),
        },
        { text: "保存", onClick: () => this.form.check() && toast("敬请期待", "tips") },
      ])}`;
  }

  override backRule(): BackRule {
    return { ask: false };
  }

  private headRows(row: Rows<Bill>, { picks }: Bill): Row[] {
    return [
      referenceRow(row, picks, "pk_org", "财务组织", "财务组织不能为空!"),
      referenceRow(row, picks, "ctrantypeid_C", "交易类型", "交易类型不能为空!"),
      referenceRow(row, picks, "csaleorgid", "销售组织"),
      referenceRow(row, picks, "cfeecustomerid", "费用归集客户"),
      referenceRow(row, picks, "vdef4", "预算属性"),
      row.text("vbillcode", "单据号"),
      row.date("dbilldate", "单据日期"),
      row.text("cmarketactid", "返利政策名称"),
      row.text("vnote", "备注"),
    ];
  }

  private feeSection(row: Rows<Bill>, fee: Fee, index: number): Section {
    const rows = [
      referenceRow(row, fee.picks, "cincomeprejectid", "费用项", "费用项不能为空!"),
      referenceRow(row, fee.picks, "cprodlineid", "产品线", "产品线不能为空!"),
      row.number(typed(fee, "ncustpaymny"), "金额", { unit: "元" }),
      referenceRow(row, fee.picks, "cpayorgid", "承担组织", "组织不能为空!"),
      referenceRow(row, fee.picks, "cpaydeptid", "承担部门", "部门不能为空!"),
      row.text(typed(fee, "frownote"), "行备注"),
    ];
    const remove = () => this.setFees(this.form.record.bvos.filter((one) => one !== fee));
    return {
      title: `费用明细 ${index + 1}`,
      after: html`<button type="button" class="edit-card-remove" @click=${remove}>删除</button>`,
      keyPrefix: String(index),
      rows,
    };
  }

  private setFees(bvos: Fee[]): void {
    this.form.assign({ bvos });
  }
}
