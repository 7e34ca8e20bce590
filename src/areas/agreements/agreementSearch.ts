/** The searches for agreements by the name of their terminal. They share one history. */
import { type Agreement, type AgreementQuery, listAgreements } from "#areas/agreements/agreement";
import { agreementRow } from "#areas/agreements/agreementRow";
import { type DisplayAgreement, listDisplayAgreements } from "#areas/agreements/displayAgreement";
import { openAgreement } from "#areas/agreements/openAgreement";
import { type KeywordSearch, keywordSearch } from "#blocks/search/keywordSearch";
import { settings } from "#core/config";
import { like } from "#core/service";
import { approveStatus } from "#screen/helpers";
import type { Host, Page } from "#screen/page";
import { openPage } from "#screen/stack";

const SEARCH = { historyKey: "", placeholder: "请输入终端名称" };

/** By the module of the list: agreements of channel terminals, and those of group purchases. */
const MODULES: Partial<Record<string, AgreementQuery>> = {
  "202": { size: 50, search_LIKE_name: "", search_NOTEQ_ext27: settings.groupPurchaseChannelId },
  "217": { size: 50, search_LIKE_name: "", search_EQ_ext27: settings.groupPurchaseChannelId },
};
const ALL = {
  value: "",
  search_name_union: "",
  search_LIKE_remark: "",
  search_type: "2",
  sort: "ts,desc",
} as const;

export function agreementSearch(page: Page<{ selfPid?: string }>): KeywordSearch<Agreement> {
  const { selfPid = "" } = page.query;
  return keywordSearch<Agreement>(page, {
    ...SEARCH,
    results: {
      load: (keyword) =>
        listAgreements({ ...(MODULES[selfPid] ?? ALL), search_LIKE_terminalname: like(keyword) }),
      row: (agreement) => ({
        ...agreementRow(agreement),
        after: approveStatus(agreement.auditStatus),
        onClick: () => openAgreement(agreement, { fromPageUrl: page.page.url, selfPid }),
      }),
    },
  });
}

export const displayAgreementSearch = (page: Host): KeywordSearch<DisplayAgreement> =>
  keywordSearch<DisplayAgreement>(page, {
    ...SEARCH,
    results: {
      load: (keyword) => listDisplayAgreements({ size: 50, search_LIKE_terminalname: like(keyword) }),
      row: (agreement) => ({
        ...agreementRow(agreement),
        onClick: () => openPage("pages/posdisplayadjustdetail", { storeAdjustId: agreement.id }),
      }),
    },
  });
