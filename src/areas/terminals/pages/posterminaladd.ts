/** The terminal form of the lists and of a terminal's page. */
import {
  TERMINAL_LIST,
  TerminalFormPage,
  type TerminalFormSettings,
} from "#areas/terminals/form/terminalFormPage";
import { isTerminalModule } from "#areas/terminals/modules";
import { marketAreas, person, userMarketArea } from "#core/user";
import { samePage } from "#screen/address";
import type { BackRule } from "#screen/page";
import { goBack } from "#screen/stack";

export default class POSTerminalAddPage extends TerminalFormPage {
  static override pageName = "POSTerminalAdd";

  protected settings(): TerminalFormSettings {
    const marketArea = marketAreas().length ? userMarketArea() : undefined;
    return { isStandalone: false, selfPid: this.query.selfPid, marketArea };
  }

  override pageInit(): void {
    super.pageInit();
    const { ownerWholesalerId, ownerWholesalerName } = person();
    const [first] = this.draft.suppliers;
    if (!this.draft.isNew || !first || !ownerWholesalerId) return;
    Object.assign(first, { seniorCustomerId: ownerWholesalerId, seniorCustomerName: ownerWholesalerName });
    this.render();
  }

  override backRule(): BackRule {
    const { selfPid, fromPageUrl = "" } = this.query;
    if (!isTerminalModule(selfPid) || samePage(fromPageUrl, "pages/referVisitCustomer")) return {};
    return { action: () => goBack({ url: TERMINAL_LIST, force: true, query: { selfPid } }) };
  }
}
