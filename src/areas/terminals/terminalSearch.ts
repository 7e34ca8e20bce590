/** The search for terminals by name, those out of service included. */

import { isTerminalModule, terminalModule } from "#areas/terminals/modules";
import { isEnabled, listTerminals, type Terminal } from "#areas/terminals/terminal";
import { terminalRow } from "#areas/terminals/terminalRow";
import { type KeywordSearch, keywordSearch } from "#blocks/search/keywordSearch";
import { constant } from "#core/constant";
import { like } from "#core/service";
import type { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { tag } from "#screen/views";

export function terminalSearch(page: Page<{ selfPid?: string }>): KeywordSearch<Terminal> {
  const { selfPid } = page.query;
  const open = ({ id, code }: Terminal) =>
    openPage("pages/posterminaldetail", { posId: id, code, fromPageUrl: page.page.url, selfPid });
  return keywordSearch<Terminal>(page, {
    historyKey: constant.KEY_STORE_POS_SEARCH_HISTORY_JSON,
    placeholder: "请输入终端名称",
    results: {
      load: (keyword) =>
        listTerminals({
          ...(isTerminalModule(selfPid) ? { size: 100 } : { value: "" }),
          search_LIKE_name: like(keyword),
          ...terminalModule(selfPid).channels,
        }),
      row: (terminal) => ({
        ...terminalRow(terminal),
        after: isEnabled(terminal) ? tag("启用", "green") : tag("停用", "grey"),
        onClick: () => open(terminal),
      }),
    },
  });
}
