/** What the lists of both kinds of agreement share. */
import type { Agreement } from "#areas/agreements/agreement";
import { addressOf } from "#areas/customers/customer";
import { range } from "#blocks/filter/dates";
import { period } from "#screen/helpers";
import { openPage } from "#screen/stack";
import type { BarButton, Part, RowOptions } from "#screen/views";

type Listed = Pick<
  Agreement,
  "code" | "terminalname" | "detailAddr" | "protocolBegindate" | "protocolEnddate"
>;

/** The last line is the address, unless another is given. */
export function agreementRow(agreement: Listed, lastLine: Part = addressOf(agreement)): RowOptions {
  const { terminalname, code, protocolBegindate, protocolEnddate } = agreement;
  return { title: terminalname, lines: [code, period(protocolBegindate, protocolEnddate), lastLine] };
}

export const periodFilters = [
  range({
    label: "终端协议起始日期",
    startKey: "search_GTE_protocolBegindate_date",
    endKey: "search_LT_protocolBegindate_date",
  }),
  range({
    label: "终端协议结束日期",
    startKey: "search_GTE_protocolEnddate_date",
    endKey: "search_LT_protocolEnddate_date",
  }),
];

export const addTerminalButton = (fromPageUrl: string, selfPid?: string): BarButton => ({
  icon: "icon-newly",
  label: "新增终端",
  onClick: () => openPage("pages/posterminaladd?isNew=true", { fromPageUrl, selfPid }),
});
