/** Opens an agreement. Its template depends on the terminal, so the terminal is read first. */
import type { Agreement } from "#areas/agreements/agreement";
import { getTerminal } from "#areas/terminals/terminal";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import type { CallOptions } from "#core/service";
import { openPage } from "#screen/stack";

export async function storeContextOf({ terminalid }: Agreement, options?: CallOptions): Promise<void> {
  const terminal = await getTerminal(terminalid ?? "", options);
  storeTerminalContext({
    chanalType: terminal.canalTypeId,
    seniorTerminalType: terminal.seniorTerminalTypeId,
    terminalGradeId: terminal.terminalGradeId,
    actScheme: terminal.applyTypeId,
  });
}

/** `query` tells the page where it was opened from, and for which module. */
export async function openAgreement(
  agreement: Agreement,
  query: { fromPageUrl: string; selfPid?: string },
): Promise<void> {
  await storeContextOf(agreement, { showPreloader: true });
  await openPage("pages/posadjustdetail", {
    posId: agreement.id,
    code: agreement.code,
    ...query,
  });
}
