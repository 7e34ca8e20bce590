/** A customer application with its approval: its owner edits, deletes or withdraws it, approvers decide on it. */
import type { TemplateResult } from "lit-html";
import { customerApplicationApproval } from "#areas/customers/approval";
import { type CustomerRecord, deleteCustomer, getCustomer } from "#areas/customers/customer";
import { businessScope, generalInfo } from "#areas/customers/detail/info";
import { headCard } from "#areas/customers/detail/views";
import { editCustomer } from "#areas/customers/forms/open";
import { refreshList } from "#areas/customers/lists";
import { loadTemplateCode } from "#areas/customers/lookupTables";
import { type BillDetail, billDetail } from "#blocks/approval/billDetail";
import { confirmCaution } from "#screen/dialogs";
import { approveStatus } from "#screen/helpers";
import { Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { tabStrip } from "#screen/views";

const LIST = "pages/clienteleApply";
const TABS = [
  { key: "info", text: "基本信息", reloads: true },
  { key: "scope", text: "经营范围" },
];

export default class ClienteleApplyMessagePage extends Page<{
  customerId?: string;
  code?: string;
  isFilter?: boolean;
}> {
  private tab = "info";

  private readonly bill: BillDetail<CustomerRecord> = billDetail(this, {
    title: "客户申请单",
    approval: customerApplicationApproval,
    ownerId: this.query.customerId,
    load: getCustomer,
    list: LIST,
    edit: async (record) =>
      editCustomer(record, await loadTemplateCode(record.channelTypeId, record.channelTypeCode)),
    delete: {
      confirm: () => confirmCaution("确认删除？"),
      send: () => deleteCustomer(this.bill.id),
      doneText: "",
      back: () => {
        refreshList(LIST);
        return goBack();
      },
    },
  });

  view(): TemplateResult {
    return this.bill.view((record) => [
      headCard(record, {
        after: approveStatus(record.state),
        line: record.creator && `申请人：${record.creator}`,
      }),
      tabStrip(TABS, this.tab, (tab) => this.showTab(tab), "customer-tabs"),
      this.tab === "info" ? generalInfo(record) : businessScope(record),
    ]);
  }

  private showTab(tab: string): void {
    this.tab = tab;
    if (tab === "info") void this.bill.record.load();
    this.render();
  }
}
