/** A customer transfer with its approval: its owner submits, changes or withdraws it, approvers decide on it. */
import { html, type TemplateResult } from "lit-html";
import { transferApproval } from "#areas/customers/approval";
import {
  type CustomerTransferBill,
  deleteTransfer,
  getTransfer,
  handedOver,
} from "#areas/customers/transfer";
import { ApprovalBlock } from "#blocks/approval/approvalBlock";
import { loadedRecord } from "#blocks/loadedRecord";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import { ask, toast } from "#screen/dialogs";
import { approveStatus, datetimefmt } from "#screen/helpers";
import { askMenu } from "#screen/menus";
import { Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content, fact, listRow, navbar, rows, section } from "#screen/views";

export default class ClientTransferMessagePage extends Page {
  static override pageName = "clientTransferMessage";

  private readonly bill = loadedRecord(this, {
    load: () => getTransfer(this.billId),
    onLoad: (bill) =>
      this.approval.show({ id: bill.id ?? this.billId, code: bill.code ?? undefined, state: bill.state }),
  });
  private readonly approval = new ApprovalBlock(this, transferApproval, {
    reload: () => this.bill.load(),
  });

  private get billId(): string {
    const { orderTaskType, billId, customerId } = this.page.addressQuery;
    return (orderTaskType ? billId : customerId) ?? "";
  }

  view(): TemplateResult {
    const { bill, approval } = this;
    return html`
      ${navbar({ title: "客户移交单", right: [approval.menuButton(() => this.openMenu())] })}
      ${content(bill.view((transfer) => this.billView(transfer)))}
      ${bill.value && approval.bar()}`;
  }

  private billView(bill: CustomerTransferBill): TemplateResult {
    const { trail } = this.approval;
    const customers = handedOver(bill);
    const photos = storedPhotos((bill.attachments ?? []).map(({ attachmentUrl }) => attachmentUrl));
    return html`
      ${trail.above()}
      ${section(
        html`<span class="num">${bill.code}</span>`,
        html`
          ${fact("移交人", bill.personTrs)}
          ${fact("接收人", bill.personAcc)}
          ${fact("移交日期", bill.outDate)}
          ${fact("备注", bill.remark || "无")}
          ${fact("创建时间", datetimefmt(bill.creationTime))}`,
        approveStatus(bill.state),
      )}
      ${section(
        "移交客户",
        rows(
          customers.map(({ customerName, customerCode }) =>
            listRow({ title: customerName, lines: [customerCode] }),
          ),
        ),
        `${customers.length} 家`,
      )}
      ${photos.length ? section("附件", photoStrip({ photos })) : ""}
      ${trail.below()}`;
  }

  private async openMenu(): Promise<void> {
    const bill = this.bill.value!;
    const entry = await askMenu({ edit: "编辑", delete: "删除" });
    if (entry === "edit") await openPage("pages/clientTransferAdd", { clientTransferData: bill });
    if (entry !== "delete" || !(await ask("确认删除此单据？"))) return;
    await deleteTransfer(bill);
    void goBack({ url: "pages/clientTransferApply", force: true });
    toast("删除成功", "success");
  }
}
