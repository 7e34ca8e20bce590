/** A dealer visit in progress: the live page with the dealer's links and subjects, and a plan that can be edited. */
import { LiveVisitPage } from "#areas/visits/livePage";
import { openDealer, orderEntry } from "#areas/visits/moreEntries";
import { type Side, stateOf, type VisitRecord } from "#areas/visits/visit";
import { samePage } from "#screen/address";
import { askMenu } from "#screen/menus";
import type { BackRule } from "#screen/page";
import { openPage } from "#screen/stack";
import { type Part, rows, section } from "#screen/views";

export class DealerLivePage extends LiveVisitPage {
  static override side: Side = "dealer";
  protected override readonly title = "客户拜访";
  protected override readonly canChangeDay: boolean = false;

  protected override subjectSearch({ distributorId }: VisitRecord) {
    return { type: "getDealerSubject", searchParams: { distributorId } } as const;
  }

  protected override openCustomer(): void {
    if (this.record) void openDealer(this.record);
  }

  /** Without the sales reports: there is no page for a dealer's. */
  protected override moreView(): Part {
    return section("", rows(orderEntry()));
  }

  protected override async openMenu(): Promise<void> {
    const record = this.record!;
    const chosen = await askMenu<string>(
      stateOf(record) === "0" ? { edit: "编辑", void: "作废" } : { void: "作废" },
    );
    if (chosen === "void") await this.write(() => this.makeVoid(record));
    else if (chosen) await this.editPlan(record);
  }

  private editPlan(record: VisitRecord): Promise<void> {
    const { distributorId, distributorCode, distributorName, organizationId } = record;
    return openPage("pages/scheduleVisitClienteleAdd", {
      ...{ customerid: distributorId, customerCode: distributorCode, customerName: distributorName },
      ...{ organizationId, record, pagefromurl: this.page.url },
    });
  }

  override backRule(): BackRule {
    const isFromList = samePage(this.query.pagefromurl, "pages/scheduleVisitList");
    return isFromList ? { ask: this.isChanged, button: { caution: true } } : super.backRule();
  }
}
