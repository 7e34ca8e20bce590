/** A customer transfer with its approval: its owner submits, changes or withdraws it, approvers decide on it. */
import { html, type TemplateResult } from "lit-html";
import { transferApproval } from "#areas/customers/approval";
import {
  type CustomerTransferBill,
  deleteTransfer,
  getTransfer,
  handedOver,
} from "#areas/customers/transfer";
import { transferredCustomers } from "#areas/customers/transferViews";
import { billDetail } from "#blocks/approval/billDetail";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import { approveStatus, datetimefmt } from "#screen/helpers";
import { cardEmptytip } from "#screen/helpers/empty";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { fact, section } from "#screen/views";

export default class ClientTransferMessagePage extends Page<{ customerId?: string; code?: string }> {
  private readonly bill = billDetail(this, {
    title: "客户移交单",
    approval: transferApproval,
    ownerId: this.query.customerId,
    load: getTransfer,
    list: "pages/clientTransferApply",
    edit: (bill) => openPage("pages/clientTransferAdd", { clientTransferData: bill }),
    delete: { send: deleteTransfer },
    approverBack: "plain",
  });

  view(): TemplateResult {
    return this.bill.view((bill) => this.billView(bill));
  }

  private billView(bill: CustomerTransferBill): TemplateResult {
    const customers = handedOver(bill);
    const photos = storedPhotos((bill.attachments ?? []).map(({ attachmentUrl }) => attachmentUrl));
    return html`
      ${section(
        html`<span class="num">${bill.code}</span>`,
        html`
          ${fact("移交人", bill.personTrs)}
          ${fact("接收人", bill.personAcc)}
          ${fact("移交日期", bill.outDate)}
          ${fact("备注", bill.remark)}
          ${fact("创建时间", datetimefmt(bill.creationTime))}`,
        approveStatus(bill.state),
      )}
      ${section("移交客户", customers.length ? transferredCustomers(bill) : cardEmptytip(), `${customers.length} 家`)}
      ${photos.length ? section("附件", photoStrip({ photos })) : ""}`;
  }
}
