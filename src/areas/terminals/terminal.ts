/** Terminals, the shops and restaurants that the field force serves: their record, their lists, their services. */

import type { Attachment, AttachmentGroup } from "#areas/terminals/attachment";
import { contentOf, getRows, listService } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import {
  type CallOptions,
  get,
  getRecord,
  type ListQuery,
  type Paged,
  type PostOptions,
  post,
} from "#core/service";

/** The record as the service sends it. List replies hold only some of the fields. */
export type Terminal = TerminalPlace &
  Nullable<{
    id: string;
    code: string;
    name: string;

    canalTypeId: string;
    canalTypeName: string;
    seniorTerminalTypeId: string;
    seniorTerminalTypeName: string;
    secondaryTerminalTypeId: string;
    secondaryTerminalTypeName: string; // ours
    terminalGradeId: string;
    terminalGradeCode: string;
    terminalGradeName: string;
    /** The dealer that a new agreement names unless another is picked. */
    customerCode: string;
    customerName: string;
    /** The activity type, where an activity brought the terminal. */
    applyTypeId: string;
    cityMarketId: string;
    cityMarketName: string; // ours
    /** The chain that it belongs to. */
    parentId: string;
    parentCode: string;
    parentName: string;

    contictsPerson: string;
    contictsPhone: string;
    businessName: string;
    socioCreditCode: string;
    remark: string;
    /** The stored path of the shop front's photo; of a group-purchase partner, that of a licence. */
    headPhoto: string;

    /** The business unit and the person that created it. */
    organizationId: string;
    personId: string;

    /** 1 while it is served; anything else stands for disabled. */
    isEnable: number | string;
    /** The reading user's own base row: the business number of a disable application. */
    baseId: string;
    /** The approval state of that application. */
    state: number | string;
    lastVisitTime: string;
    persistStatus: string;

    terminalSuppliers: TerminalSupplier[];
    terminalMarkets: TerminalMarket[];
    terminalPersons: TerminalPerson[];
    terminalBases: TerminalBase[];
    terminalScaleApplys: TerminalAgreement[];
    terminalAttachGroupDtos: TerminalAttachments[];
    /** What a save changes about the attachments. */
    terminalAttachments: Attachment[];
  }>;

export type TerminalPlace = Nullable<{
  /** Street and number. */
  address: string;
  /** The same, as the search answers it. */
  detailAddr: string;
  latitude: number | string;
  longitude: number | string;
  provinceId: string;
  provinceName: string;
  cityId: string;
  cityName: string;
  countyId: string;
  countyName: string;
  townName: string;
}>;

/** A dealer that supplies the terminal with some categories of goods. */
export type TerminalSupplier = Nullable<{
  id: string;
  customerId: string;
  customerCode: string;
  customerName: string;
  /** The wholesaler between the dealer and the terminal. */
  seniorCustomerId: string;
  seniorCustomerName: string; // ours
  /** Several are joined by ",". */
  productCategoryId: string;
  productCategoryName: string;
  organizationId: string;
  personId: string;
  personName: string;
  creator: string;
  creationTime: number | string;
  persistStatus: string;
}>;

export type TerminalMarket = Nullable<{
  id: string;
  cityMarketId: string;
  cityMarketCode: string;
  cityMarketName: string;
  organizationId: string;
  terminalStoreId: string;
  persistStatus: string;
}>;

/** Who is responsible for the terminal. */
export type TerminalPerson = Nullable<{
  id: string;
  personId: string;
  personCode: string;
  personName: string;
}>;

/** The terminal's state in one business unit. */
export type TerminalBase = Nullable<{
  id: string;
  organizationId: string;
  isEnable: number | string;
  state: number | string;
}>;

/** An agreement as listed in the terminal's record. */
export type TerminalAgreement = Nullable<{
  id: string;
  code: string;
  /** 1 while it is in force. */
  effectiveStatus: number | string;
  newLevelname: string;
  customerName: string;
  protocolBegindate: number;
  protocolEnddate: number;
}>;

export type TerminalAttachments = AttachmentGroup &
  Nullable<{
    attachmentCount: number;
  }>;

export const listTerminals = listService<Terminal, ListQuery>("HTTP_POS_GETLIST");

export const getTerminal = (id: Maybe<string>, options?: CallOptions): Promise<Terminal> =>
  getRecord<Terminal>("HTTP_POS_GETDETAIL", { id }, options);

/** Resolves with the terminal's id. That of a new one is answered alone or in a record. */
export async function saveTerminal(terminal: Terminal, options?: PostOptions): Promise<{ id: string }> {
  const endpoint = terminal.id ? "HTTP_POS_EDIT" : "HTTP_POS_SAVE";
  const reply = await post<string | number | { id: string }>(endpoint, terminal, options);
  return { id: String(terminal.id ?? (typeof reply === "object" ? reply?.id : reply) ?? "") };
}

export const enableTerminal = ({ baseId }: Terminal): Promise<unknown> =>
  post("HTTP_POS_ENABLE", undefined, { query: { ids: baseId } });

export function stopSupply({ id }: Terminal, dealerIds: readonly string[]): Promise<unknown> {
  const query = { customerIds: dealerIds.map((dealerId) => `${dealerId},`).join(""), terminalStoreId: id };
  return post("HTTP_POS_DELETE_BY_CUSTOMERANDTERMINAL", undefined, { query });
}

/** The terminal that is on file under this name and address already. */
export async function findDuplicate(query: object): Promise<Terminal | undefined> {
  const found = await post<Terminal>("HTTP_POS_ADD_DUPLICATE_CHECKING", query);
  return found?.id ? found : undefined;
}

export const isCreditCodeTaken = async (socioCreditCode: string): Promise<boolean> =>
  Number(await get("HTTP_POS_ADD_TRUST_DUPLICATE_CHECKING", { socioCreditCode })) === 1;

/** The kinds of attachment that a terminal can have. */
export const getFileGroup = (): Promise<TerminalAttachments[]> =>
  getRows("HTTP_POS_ATTACH_GROUP", { page: 0, size: 15 });

type Dealer = Nullable<{ id: string; code: string; name: string }>;

/** The dealer that forms start with, for a user who has exactly one to choose from. */
export async function onlyDealer(): Promise<Dealer | undefined> {
  const reply = await get<Dealer[] | Paged<Dealer>>("HTTP_POS_SUPPLY_DEALER");
  const dealers = contentOf(reply);
  return dealers.length === 1 ? dealers[0] : undefined;
}

export type ChannelType = Nullable<{
  id: string;
  name: string;
}>;

export const channelTypes = (): Promise<ChannelType[]> =>
  getRows("HTTP_POS_CHANNEL_TYPE", { page: 0, size: 15 });

export const isEnabled = ({ isEnable }: Terminal): boolean => Number(isEnable) === 1;

/** Province, city, county and town as one text. */
export const regionOf = ({ provinceName, cityName, countyName, townName }: TerminalPlace): string =>
  [provinceName, cityName, countyName, townName].filter((name) => name && name !== "null").join("");
