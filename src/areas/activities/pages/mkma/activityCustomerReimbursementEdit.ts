/** Completes the customer fee bill that the server prepares from a summary, or edits a stored one. */

import { html, nothing, type TemplateResult } from "lit-html";
import { type ComponentQuery, componentQuery } from "#areas/activities/componentPages";
import {
  type CustomerReim,
  type CustomerSubReim,
  createFeeBill,
  prepareFeeBill,
  updateFeeBill,
} from "#areas/activities/feeBills/feeBill";
import { amountOf, DETAIL_PAGES, feesOf, LIST_PAGES } from "#areas/activities/feeBills/feeBillView";
import { dayFromNow } from "#blocks/filter/dates";
import { loadedRecord } from "#blocks/loadedRecord";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm, type Row, type Rows, type Section } from "#blocks/pickerForm/pickerForm";
import { totalLine } from "#blocks/rowEditor/rowEditor";
import { eightOnDay, toDate } from "#core/dates";
import { checkSavedId } from "#core/saveReply";
import { alert } from "#screen/dialogs";
import { yuan } from "#screen/helpers/amounts";
import { standdatefmt } from "#screen/helpers/dates";
import { Page } from "#screen/page";
import { goBack, refreshPage, reloadPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

const EXCHANGE_TYPES = { "search_EQ_custDoc.code": "exchangeType" };

export default class ActivityCustomerReimbursementEdit extends Page<
  ComponentQuery & { cusdetailData?: CustomerReim }
> {
  private readonly isNew = !this.query.cusdetailData;

  private readonly form: PickerForm<CustomerReim> = new PickerForm<CustomerReim>(this, {
    sections: (row, bill) => [
      this.headRows(row, bill),
      ...feesOf(bill).map((fee, index) => this.feeSection(row, fee, index)),
    ],
  });

  private readonly given = loadedRecord<CustomerReim>(this, {
    load: async () => this.query.cusdetailData ?? this.prepare(),
    onLoad: (bill) => this.form.assign(bill),
  });

  view(): TemplateResult {
    const total = totalLine({ 金额合计: amountOf(this.form.record) });
    return html`
      ${navbar({ title: this.isNew ? "新增客户费用单" : "编辑客户费用单" })}
      ${content(this.given.view(() => this.form.view()))}
      ${this.given.value ? bottomBar([{ text: "保存", onClick: () => this.save() }], total) : nothing}`;
  }

  private async prepare(): Promise<CustomerReim | undefined> {
    const bill = await prepareFeeBill(this.query);
    if (!bill) alert("未发现需要支付给客户的费用，费用单生成失败！", "", () => void goBack());
    return bill && { ...bill, reimApplyDate: eightOnDay(dayFromNow()) };
  }

  private headRows(row: Rows<CustomerReim>, bill: CustomerReim): Row[] {
    const date = {
      get: () => standdatefmt(bill.reimApplyDate),
      set: (day: string) => this.form.assign({ reimApplyDate: toDate(day).getTime() }),
    };
    return [
      row.picker("financialOrganizationName", "财务组织", {
        required: "财务组织不能为空",
        pick: () => pick("pages/mkma/customerReimFilter", { type: "organizationRef" }),
        value: ({ name }) => name,
        onPick: ({ id, code }) =>
          this.form.assign({ financialOrganizationId: id, financialOrganizationCode: code }),
      }),
      row.picker("exchangeTypeId", "交易类型", {
        name: "exchangeTypeName",
        pick: () =>
          pick("corpPages/newAgentGoodOptions", { type: "custdocType", searchParams: EXCHANGE_TYPES }),
        onPick: ({ code }) => this.form.assign({ exchangeTypeCode: code }),
      }),
      row.picker("customerId", "客户", {
        name: "customerName",
        pick: () => pick("corpPages/newAgentGoodOptions", { type: "customers", searchParams: {} }),
        onPick: ({ code }) => this.form.assign({ customerCode: code }),
      }),
      row.date(date, "单据日期", { readOnly: !this.isNew }),
      row.readOnly("销售组织", bill.saleOrganizationName),
    ];
  }

  /** Prepared rows have no id yet, so they are told apart by position. */
  private feeSection(row: Rows<CustomerReim>, fee: CustomerSubReim, index: number): Section {
    const department = { get: () => fee.departmentName, set() {} };
    const rows = [
      row.readOnly("金额", yuan(fee.actualFee)),
      row.readOnly("承担组织", fee.saleOrganizationName),
      row.picker(department, "承担部门", {
        pick: () => pick("pages/mkma/customerReimFilter", { type: "departmentRef" }),
        onPick: ({ id, code, name }) =>
          Object.assign(fee, { departmentId: id, departmentCode: code, departmentName: name }),
      }),
    ];
    return { title: fee.feeItemName || "费用项", keyPrefix: String(index), rows };
  }

  private save = () => this.form.save((bill) => (this.isNew ? this.create(bill) : this.update(bill)));

  /** The detail takes the form's place, or the user could go back to the form and store the bill twice. */
  private async create(bill: CustomerReim): Promise<void> {
    const { id } = checkSavedId(await createFeeBill(bill));
    for (const page of LIST_PAGES) refreshPage(page);
    await reloadPage("pages/mkma/activityCustomerReimbursementDetail", { ...componentQuery(this.query), id });
  }

  private async update(bill: CustomerReim): Promise<void> {
    await updateFeeBill(bill);
    for (const page of [...LIST_PAGES, ...DETAIL_PAGES]) refreshPage(page);
    await goBack();
  }
}
