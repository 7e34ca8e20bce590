/** Terminals, the shops and restaurants that the field force serves: their record, their lists, their services. */

import type { Attachment, AttachmentGroup } from "#areas/terminals/attachment";
import { listService } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { type CallOptions, get, getRecord, type ListQuery, type Paged } from "#core/service";

/** The service's own record. Lists bring the fields of a row alone. */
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
    terminalGradeId: string;
    terminalGradeName: string;
    /** The activity type, where an activity brought the terminal. */
    applyTypeId: string;
    cityMarketId: string;
    cityMarketName: string;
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
    /** How far that application has got, as bills tell it. */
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
  seniorCustomerName: string;
  /** Several are joined by ",". */
  productCategoryId: string;
  productCategoryName: string;
  organizationId: string;
  personId: string;
  personName: string;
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

/** What one business unit has laid down about the terminal. */
export type TerminalBase = Nullable<{
  id: string;
  organizationId: string;
  isEnable: number | string;
  state: number | string;
}>;

/** An agreement as its terminal knows it. */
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

export type ChannelType = Nullable<{
  id: string;
  name: string;
}>;

export async function channelTypes(): Promise<ChannelType[]> {
  const reply = await get<Paged<ChannelType>>("HTTP_POS_CHANNEL_TYPE", { page: 0, size: 15 });
  return reply?.content ?? [];
}

export const isEnabled = ({ isEnable }: Terminal): boolean => Number(isEnable) === 1;

/** Down to the town. */
export const regionOf = ({ provinceName, cityName, countyName, townName }: TerminalPlace): string =>
  [provinceName, cityName, countyName, townName].filter((name) => name && name !== "null").join("");
