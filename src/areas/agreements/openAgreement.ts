/** The way to an agreement: its page chooses the form by the terminal, which therefore has to be known before. */
import type { Agreement } from "#areas/agreements/agreement";
import { getTerminal } from "#areas/terminals/terminal";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import { openPage } from "#screen/stack";

/** `query` tells the page where it was opened from, and for which module. */
export async function openAgreement({ id, code, terminalid }: Agreement, query: object): Promise<void> {
  const terminal = await getTerminal(terminalid ?? "", { showPreloader: true });
  storeTerminalContext({
    chanalType: terminal.canalTypeId,
    seniorTerminalType: terminal.seniorTerminalTypeId,
    terminalGradeId: terminal.terminalGradeId,
    actScheme: terminal.applyTypeId,
  });
  await openPage(`pages/posadjustdetail?t=${Math.random()}`, { posId: id, code, ...query });
}
