/** The way to an agreement: its page chooses the form by the terminal, which therefore has to be known before. */
import type { Agreement } from "#areas/agreements/agreement";
import { getTerminal } from "#areas/terminals/terminal";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import { openPage } from "#screen/stack";

let isOpening = false;

/** `query` tells the page where it was opened from, and for which module. */
export async function openAgreement({ id, code, terminalid }: Agreement, query: object): Promise<void> {
  // Another tap while the terminal is on its way would open the agreement twice.
  if (isOpening) return;
  isOpening = true;
  try {
    const terminal = await getTerminal(terminalid ?? "");
    storeTerminalContext({
      chanalType: terminal.canalTypeId,
      seniorTerminalType: terminal.seniorTerminalTypeId,
      terminalGradeId: terminal.terminalGradeId,
      actScheme: terminal.applyTypeId,
    });
    await openPage(`pages/posadjustdetail?t=${Math.random()}`, { posId: id, code, ...query });
  } finally {
    isOpening = false;
  }
}
