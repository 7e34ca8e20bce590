/** A patrol bill to read. */
import { type Bill, findBill } from "#areas/execution/bill";
import type { BillQuery } from "#areas/execution/billEditPage";
import { PATROL } from "#areas/execution/billKinds";
import { TemplateBillPage, type TemplateSettings } from "#areas/execution/templateBillPage";
import { terminalTemplate } from "#blocks/form/terminalContext";
import { currentOrganization } from "#core/user";
import type { BackRule } from "#screen/page";

export default class VHActivityPatrolDetailPage extends TemplateBillPage<BillQuery, Bill> {
  static override pageName = "VHActivityPatrolDetailController";

  protected readonly kind = PATROL;
  protected readonly title = "巡查单详情";

  override backRule(): BackRule {
    return { button: { ask: true } };
  }

  protected load(): Promise<Bill | undefined> {
    return findBill(PATROL, this.query.sumPotrolBaseId);
  }

  /** Not every opener knows the patrol's type. */
  protected template({ sumPotrolTypeId }: Bill): TemplateSettings {
    return {
      templateType: "mob-detail",
      ...terminalTemplate("actScheme", "inspectType"),
      ...(sumPotrolTypeId && { inspectType: sumPotrolTypeId }),
      organizationId: currentOrganization().organizationId,
    };
  }
}
