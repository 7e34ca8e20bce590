/** What a save of a terminal sends: the whole record, with the original values of its rows. */

import { type AttachmentGroup, fileChanges } from "#areas/terminals/attachment";
import { getTerminal, saveTerminal, type Terminal } from "#areas/terminals/terminal";
import type { Maybe } from "#core/nullable";

/** The body of an edit that changes nothing yet. A list that the record lacks stays out of it. */
export function editBody(loaded: Terminal): Terminal {
  const { terminalSuppliers, terminalMarkets, terminalPersons, ...record } = structuredClone(loaded);
  return {
    ...record,
    persistStatus: "upd",
    terminalSuppliers: terminalSuppliers?.map((row) => ({
      ...row,
      persistStatus: "upd",
      originalCustomerId: row.customerId,
      originalCustomerCode: row.customerCode,
      originalCustomerName: row.customerName,
    })),
    terminalMarkets: terminalMarkets?.map((row) => ({
      ...row,
      originalCityMarketId: row.cityMarketId,
      originalCityMarketCode: row.cityMarketCode,
      originalCityMarketName: row.cityMarketName,
    })),
    terminalPersons: terminalPersons?.map((row) => ({
      ...row,
      originalPersonId: row.personId,
      originalPersonCode: row.personCode,
      originalPersonName: row.personName,
    })),
  };
}

/**
 * Saves what the user has changed about the attachments, and nothing else. The service takes whole records only, so the
 * terminal is read first.
 */
export async function saveAttachments(id: Maybe<string>, groups: readonly AttachmentGroup[]): Promise<void> {
  const terminal = await getTerminal(id);
  const terminalAttachments = fileChanges(terminal.terminalAttachGroupDtos, groups);
  // An earlier save without an answer may have stored all changes.
  if (terminalAttachments.length === 0) return;
  await saveTerminal({ ...editBody(terminal), terminalAttachments });
}
