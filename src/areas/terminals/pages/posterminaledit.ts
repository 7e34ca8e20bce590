/** The terminal form on its own: it belongs to no module, locks nothing and takes a duplicate over unasked. */
import {
  TERMINAL_LIST,
  TerminalFormPage,
  type TerminalFormSettings,
} from "#areas/terminals/form/terminalFormPage";
import { userMarketArea } from "#core/user";
import type { BackRule } from "#screen/page";
import { goBack } from "#screen/stack";

export default class POSTerminalEditPage extends TerminalFormPage {
  static override pageName = "POSTerminalEdit";

  protected settings(): TerminalFormSettings {
    return { isStandalone: true, marketArea: userMarketArea() };
  }

  override backRule(): BackRule {
    return { action: () => goBack({ url: TERMINAL_LIST, force: true }) };
  }
}
