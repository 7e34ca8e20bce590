/** What can be done to a terminal from its page: the entries behind the button "…". */

import type { Terminal } from "#areas/terminals/terminal";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import { currentOrganization } from "#core/user";
import { openPage } from "#screen/stack";

/** Goes with the user to the page that opens. */
interface Way {
  fromPageUrl: string;
  selfPid?: string;
}

const ACTIONS = {
  编辑: (terminal: Terminal, { selfPid }: Way) =>
    openPage("pages/posterminaladd", {
      fromPageUrl: "pages/posterminaladd",
      posDTO: terminal,
      isFastAdd: true,
      selfPid,
    }),

  协议(terminal: Terminal, way: Way) {
    const { id, canalTypeId, seniorTerminalTypeId, terminalGradeId } = terminal;
    storeTerminalContext({
      chanalType: canalTypeId,
      seniorTerminalType: seniorTerminalTypeId,
      terminalGradeId,
    });
    return openPage(`pages/posadjustgrade?t=${Math.random()}`, {
      ...way,
      posDTO: terminal,
      isFastAdd: true,
      organzationId: currentOrganization().organizationId,
      terminalStoreId: id,
      canalTypeId,
    });
  },
};

export const terminalActions = (terminal: Terminal, way: Way) => ({
  编辑: () => ACTIONS.编辑(terminal, way),
  协议: () => ACTIONS.协议(terminal, way),
});
