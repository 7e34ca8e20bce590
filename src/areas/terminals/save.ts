/** What a save of a terminal sends: the whole record, with the original values of its rows. */

import {
  type Attachment,
  type AttachmentGroup,
  changedFiles,
  unappliedFiles,
} from "#areas/terminals/attachment";
import { getTerminal, type Terminal } from "#areas/terminals/terminal";
import type { Maybe } from "#core/nullable";
import { post } from "#core/service";

/** The body of an edit that changes nothing yet. */
export function editBody(loaded: Terminal): Terminal {
  const { terminalSuppliers, terminalMarkets, terminalPersons, ...record } = structuredClone(loaded);
  return {
    ...record,
    persistStatus: "upd",
    terminalSuppliers: (terminalSuppliers ?? []).map((row) => ({
      ...row,
      persistStatus: "upd",
      originalCustomerId: row.customerId,
      originalCustomerCode: row.customerCode,
      originalCustomerName: row.customerName,
    })),
    terminalMarkets: (terminalMarkets ?? []).map((row) => ({
      ...row,
      originalCityMarketId: row.cityMarketId,
      originalCityMarketCode: row.cityMarketCode,
      originalCityMarketName: row.cityMarketName,
    })),
    terminalPersons: (terminalPersons ?? []).map((row) => ({
      ...row,
      originalPersonId: row.personId,
      originalPersonCode: row.personCode,
      originalPersonName: row.personName,
    })),
  };
}

/**
 * Saves what the user has changed about the attachments, and nothing else. It starts from the record as it is now:
 * after a lost reply the files may be there already. `sent` collects the changes of the saves so far.
 */
export async function saveAttachments(
  id: Maybe<string>,
  groups: readonly AttachmentGroup[],
  sent: Attachment[],
): Promise<void> {
  const terminal = await getTerminal(id);
  const terminalAttachments = unappliedFiles(terminal.terminalAttachGroupDtos, changedFiles(groups), sent);
  if (terminalAttachments.length === 0) return;
  sent.push(...terminalAttachments);
  await post("HTTP_POS_EDIT", { ...editBody(terminal), terminalAttachments });
}
