/** What the terminal form sends. Each save builds its body anew from what the form shows. */

import { fileChanges } from "#areas/terminals/attachment";
import { districtText } from "#areas/terminals/form/district";
import { suppliersOf, type TerminalDraft } from "#areas/terminals/form/draft";
import { editBody } from "#areas/terminals/save";
import type { Terminal, TerminalBase, TerminalSupplier } from "#areas/terminals/terminal";
import { constant } from "#core/constant";
import { asText } from "#core/texts";

const TEXTS = [
  "name",
  "address",
  "contictsPerson",
  "contictsPhone",
  "businessName",
  "socioCreditCode",
  "remark",
] as const;
const CHOICES = [
  ...(["canalTypeId", "seniorTerminalTypeId", "secondaryTerminalTypeId", "terminalGradeId"] as const),
  ...(["cityMarketId", "parentId", "parentCode", "parentName", "latitude", "longitude"] as const),
];
/** Sent only if the stored terminal has them: after another choice they would still name the former one. */
const NAMES = [
  "canalTypeName",
  "seniorTerminalTypeName",
  "secondaryTerminalTypeName",
  "cityMarketName",
] as const;

/** `takenPhoto` is the path of a photo taken in the form; it replaces a stored one. */
export function saveBody(draft: TerminalDraft, takenPhoto?: string): Terminal {
  const { fields, posDTO, user, district } = draft;
  const [provinceId, cityId, countyId] = district?.ids ?? [];
  const files = fileChanges(posDTO?.terminalAttachGroupDtos, fields.terminalAttachGroupDtos);
  // A text that was null stays so until the user types into it.
  const textOf = (key: (typeof TEXTS)[number]) => fields[key] ?? (posDTO ? posDTO[key] : "");
  const shown = {
    ...Object.fromEntries(TEXTS.map((key) => [key, textOf(key)])),
    ...Object.fromEntries(CHOICES.map((key) => [key, fields[key] || null])),
    addr: districtText(district),
    provinceId,
    cityId,
    countyId,
    headPhoto: takenPhoto ?? fields.headPhoto ?? null,
    terminalAttachments: files.length ? files : (posDTO?.terminalAttachments ?? null),
  };
  if (posDTO) {
    const names = Object.fromEntries(
      NAMES.filter((key) => posDTO[key]).map((key) => [key, fields[key] ?? null]),
    );
    return { ...editedRecord(draft, posDTO), ...shown, ...names };
  }
  const { organizationId, personId } = user;
  return { ...shown, isEnable: 1, organizationId, personId, terminalSuppliers: enteredSuppliers(draft) };
}

/** Whoever saves the form becomes responsible for the rows that it shows, except for those of another business unit. */
function enteredSuppliers({ suppliers, user, isStandalone }: TerminalDraft): TerminalSupplier[] {
  return suppliers.map(({ creator, creationTime, ...row }) => {
    const isOwn = !row.organizationId || asText(row.organizationId) === asText(user.organizationId);
    const { organizationId, personId } = isOwn ? user : row;
    return {
      ...choicesOf(row),
      persistStatus: row.persistStatus,
      organizationId,
      ...(!isStandalone && { personId, creator, creationTime }),
    };
  });
}

const choicesOf = ({
  id,
  customerId,
  seniorCustomerId,
  productCategoryId,
}: TerminalSupplier): TerminalSupplier => ({
  id,
  customerId,
  seniorCustomerId: seniorCustomerId ?? null,
  productCategoryId,
});

function editedRecord(draft: TerminalDraft, loaded: Terminal): Terminal {
  const body = draft.isStandalone ? standaloneEdit(draft, loaded) : trackedEdit(draft, loaded);
  const { marketArea, organizationId } = draft.user;
  const markets = body.terminalMarkets ?? [];
  if (!marketArea?.id || markets.some(({ cityMarketId }) => asText(cityMarketId) === asText(marketArea.id)))
    return body;
  const added = {
    cityMarketId: marketArea.id,
    organizationId,
    terminalStoreId: loaded.id,
    persistStatus: "new",
  };
  return { ...body, terminalMarkets: [...markets, added] };
}

const standaloneEdit = (draft: TerminalDraft, loaded: Terminal): Terminal => ({
  ...loaded,
  persistStatus: "upd",
  terminalSuppliers: [...enteredSuppliers(draft), ...draft.myTerminalSuppliers],
});

/** Adds each row's original values, and re-enables the terminal if the user's business unit had disabled it. */
function trackedEdit(draft: TerminalDraft, loaded: Terminal): Terminal {
  const withOriginal = (row: TerminalSupplier) => {
    const before = suppliersOf(loaded).find(({ id }) => id && id === row.id);
    if (!before) return row;
    const { customerId, customerCode, customerName } = before;
    return {
      ...row,
      originalCustomerId: customerId,
      originalCustomerCode: customerCode,
      originalCustomerName: customerName,
    };
  };
  const ofOtherDealer = (row: TerminalSupplier) =>
    withOriginal({
      ...choicesOf(row),
      organizationId: row.organizationId,
      personId: row.personId,
      persistStatus: "upd",
    });
  const reenabled = (base: TerminalBase) =>
    asText(base.organizationId) === asText(draft.user.organizationId) &&
    Number(base.state) === constant.APPROVESTATUS.PASS
      ? { ...base, isEnable: 1, state: 0 }
      : base;
  const hidden = draft.myTerminalSuppliers;
  return {
    ...editBody(loaded),
    ...(loaded.terminalBases && { terminalBases: loaded.terminalBases.map(reenabled) }),
    terminalSuppliers: [
      ...enteredSuppliers(draft).map(withOriginal),
      ...(draft.state === "edit" ? hidden.map(ofOtherDealer) : hidden),
    ],
  };
}
