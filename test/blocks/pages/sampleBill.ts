/** A bill's detail page whose kind, state and settings come from the query. */
import { agreementApproval } from "#areas/agreements/approval";
import { deleteTransfer } from "#areas/customers/transfer";
import { refundApproval } from "#areas/refunds/approval";
import { paybackTargetApproval } from "#areas/targets/approval";
import { billDetail } from "#blocks/approval/billDetail";
import type { BillState } from "#blocks/approval/controls";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { fact } from "#screen/views";

const KINDS = { agreement: agreementApproval, refund: refundApproval, paybackTarget: paybackTargetApproval };

interface SampleQuery {
  kind: keyof typeof KINDS;
  state: BillState;
  bound?: string;
  ownerId?: string;
  ownerBack?: "list";
  approverBack?: "inbox" | "plain";
}

export default class SampleBillPage extends Page<SampleQuery> {
  private loads = 0;

  private readonly bill = billDetail(this, {
    ownerId: this.query.ownerId,
    ownerBack: this.query.ownerBack,
    approverBack: this.query.approverBack,
    title: "单据",
    approval: KINDS[this.query.kind],
    load: async (id) => ({ id, code: "C1", state: this.query.state, loads: ++this.loads }),
    list: "pages/clientele",
    whyBound: () => this.query.bound,
    edit: () => {},
    actions: ({ code }) => ({ 复制: () => toast(`已复制${code}`), 关闭: false }),
    delete: { send: ({ id }) => deleteTransfer({ id, state: 0 }), back: "previous" },
  });

  view() {
    return this.bill.view(({ id, loads }) => [fact("单号", id), fact("加载", loads)]);
  }
}
