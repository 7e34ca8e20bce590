/** One keyword search for many lists. The list that opens it names its kind, and the kind decides the rest. */
import type { TemplateResult } from "lit-html";
import { agreementSearch, displayAgreementSearch } from "#areas/agreements/agreementSearch";
import type { CustomerScope } from "#areas/customers/customer";
import { customerSearches } from "#areas/customers/customerSearch";
import { routeSearch } from "#areas/routes/routeSearch";
import { terminalSearch } from "#areas/terminals/terminalSearch";
import { type KeywordSearch, keywordSearch } from "#blocks/search/keywordSearch";
import { Page } from "#screen/page";

interface Opening {
  listType?: string;
  /** The scope of the list that was left for the search. */
  search_dataType?: CustomerScope;
  /** The module of a terminal or agreement list. */
  selfPid?: string;
}

type Search = Pick<KeywordSearch<unknown>, "pageView">;

const KINDS: Partial<Record<string, (page: ClienteleSearchPage) => Search>> = {
  ...customerSearches,
  posTerminalType: terminalSearch,
  TerminalType: agreementSearch,
  DisplayAdjustFindTreminal: displayAgreementSearch,
  lineListType: routeSearch,
};

export default class ClienteleSearchPage extends Page<Opening> {
  static override pageName = "ClienteleSearch";
  /** A list that the table doesn't know has a history, but nothing to search in. */
  private readonly search: Search =
    KINDS[this.query.listType ?? ""]?.(this) ?? keywordSearch(this, { historyKey: "" });

  view(): TemplateResult {
    return this.search.pageView("搜索");
  }
}
