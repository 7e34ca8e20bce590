/** The daily patrol of a terminal. */
import type { Terminal } from "#areas/terminals/terminal";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import { listService } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { openPage } from "#screen/stack";

export type PatrolledTerminal = Terminal & Nullable<{ lastPotrolTime: string }>;

export const listForPatrol = listService<PatrolledTerminal, object>("HTTP_POS_GETLIST_FINDALLFORDATE");

/** The form creates the bill itself. `url` is the opener's. */
export function openDailyPatrol(terminal: Terminal, url: string, plannedTime?: number): Promise<void> {
  const { id, code, name, address, canalTypeId, seniorTerminalTypeId, terminalGradeId } = terminal;
  storeTerminalContext({
    chanalType: canalTypeId,
    seniorTerminalType: seniorTerminalTypeId,
    terminalGradeId,
    inspectType: "uk_inspect_type_daily",
  });
  const handOver = { terminalStoreId: id, terminalCode: code, terminalName: name, address };
  return openPage("pages/vhactivitypatroladd", { plannedTime, ...handOver, url, search: false });
}
