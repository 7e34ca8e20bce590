/** A bill of any kind with its approval, for those whose pages have more to them than that. */
import { html } from "lit-html";
import { agreementApproval } from "#areas/agreements/approval";
import { refundApproval } from "#areas/refunds/approval";
import { paybackTargetApproval } from "#areas/targets/approval";
import { ApprovalBlock } from "#blocks/approval/approvalBlock";
import type { BillState } from "#blocks/approval/controls";
import { loadedRecord } from "#blocks/loadedRecord";
import { Page } from "#screen/page";
import { content, fact, navbar } from "#screen/views";

const KINDS = { agreement: agreementApproval, refund: refundApproval, paybackTarget: paybackTargetApproval };

interface SampleQuery {
  kind: keyof typeof KINDS;
  state: BillState;
  bound?: string;
}

export default class SampleBillPage extends Page<SampleQuery> {
  static override pageName = "sampleBill";
  private loads = 0;

  private readonly bill = loadedRecord(this, {
    load: async () => ({ id: "B1", code: "C1", state: this.query.state, loads: ++this.loads }),
    onLoad: (bill) => this.approval.show(bill),
  });
  private readonly approval = new ApprovalBlock(this, KINDS[this.query.kind], {
    reload: () => this.bill.load(),
    whyBound: () => this.query.bound,
  });

  view() {
    const { trail } = this.approval;
    return html`
      ${navbar({ title: "单据", right: [this.approval.menuButton(() => {})] })}
      ${content(this.bill.view(({ loads }) => [trail.above(), fact("加载", loads), trail.below()]))}
      ${this.approval.bar()}`;
  }
}
