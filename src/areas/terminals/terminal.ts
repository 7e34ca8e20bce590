/** Terminals, the shops and restaurants that the field force serves: their record, their lists, their services. */

import type { Attachment, AttachmentGroup } from "#areas/terminals/attachment";
import { listService } from "#blocks/list/source";
import { get, type ListQuery, type Paged } from "#core/service";

type Text = string | null;

/** The service's own record. Lists bring the fields of a row alone, and any field may be empty. */
export interface Terminal extends TerminalPlace {
  id: string;
  code?: Text;
  name?: Text;

  canalTypeId?: Text;
  canalTypeName?: Text;
  seniorTerminalTypeId?: Text;
  seniorTerminalTypeName?: Text;
  secondaryTerminalTypeId?: Text;
  terminalGradeId?: Text;
  terminalGradeName?: Text;
  /** The activity type, where an activity brought the terminal. */
  applyTypeId?: Text;
  cityMarketId?: Text;
  cityMarketName?: Text;
  /** The chain that it belongs to. */
  parentId?: Text;
  parentCode?: Text;
  parentName?: Text;

  contictsPerson?: Text;
  contictsPhone?: Text;
  businessName?: Text;
  socioCreditCode?: Text;
  remark?: Text;
  /** The stored path of the shop front's photo; of a group-purchase partner, that of a licence. */
  headPhoto?: Text;

  /** The business unit and the person that created it. */
  organizationId?: Text;
  personId?: Text;

  /** 1 while it is served; anything else stands for disabled. */
  isEnable?: number | string | null;
  /** The reading user's own base row: the business number of a disable application. */
  baseId?: Text;
  /** How far that application has got, as bills tell it. */
  state?: number | string | null;
  lastVisitTime?: Text;
  persistStatus?: string;

  terminalSuppliers?: TerminalSupplier[] | null;
  terminalMarkets?: TerminalMarket[] | null;
  terminalPersons?: TerminalPerson[] | null;
  terminalBases?: TerminalBase[] | null;
  terminalScaleApplys?: TerminalAgreement[] | null;
  terminalAttachGroupDtos?: TerminalAttachments[] | null;
  /** What a save changes about the attachments. */
  terminalAttachments?: Attachment[] | null;
}

export interface TerminalPlace {
  /** Street and number. */
  address?: Text;
  latitude?: number | string | null;
  longitude?: number | string | null;
  provinceId?: Text;
  provinceName?: Text;
  cityId?: Text;
  cityName?: Text;
  countyId?: Text;
  countyName?: Text;
  townName?: Text;
}

/** A dealer that supplies the terminal with some categories of goods. */
export interface TerminalSupplier {
  id?: string;
  customerId?: Text;
  customerCode?: Text;
  customerName?: Text;
  /** The wholesaler between the dealer and the terminal. */
  seniorCustomerId?: Text;
  seniorCustomerName?: Text;
  /** Several are joined by ",". */
  productCategoryId?: Text;
  productCategoryName?: Text;
  organizationId?: Text;
  personId?: Text;
  personName?: Text;
  persistStatus?: string;
}

export interface TerminalMarket {
  id?: string;
  cityMarketId?: Text;
  cityMarketCode?: Text;
  cityMarketName?: Text;
  organizationId?: Text;
  terminalStoreId?: Text;
  persistStatus?: string;
}

/** Who is responsible for the terminal. */
export interface TerminalPerson {
  id?: string;
  personId?: Text;
  personCode?: Text;
  personName?: Text;
}

/** What one business unit has laid down about the terminal. */
export interface TerminalBase {
  id: string;
  organizationId?: Text;
  isEnable?: number | string | null;
  state?: number | string | null;
}

/** An agreement as its terminal knows it. */
export interface TerminalAgreement {
  id: string;
  code?: Text;
  /** 1 while it is in force. */
  effectiveStatus?: number | string | null;
  newLevelname?: Text;
  customerName?: Text;
  protocolBegindate?: number | null;
  protocolEnddate?: number | null;
}

export interface TerminalAttachments extends AttachmentGroup {
  attachmentCount?: number | null;
}

export const listTerminals = listService<Terminal, ListQuery>("HTTP_POS_GETLIST");

export const getTerminal = (id: string): Promise<Terminal> => get("HTTP_POS_GETDETAIL", { id });

export interface ChannelType {
  id: string;
  name: string;
}

export async function channelTypes(): Promise<ChannelType[]> {
  const reply = await get<Paged<ChannelType> | undefined>("HTTP_POS_CHANNEL_TYPE", { page: 0, size: 15 });
  return reply?.content ?? [];
}

export const isEnabled = ({ isEnable }: Terminal): boolean => Number(isEnable) === 1;

/** Down to the town. */
export const regionOf = ({ provinceName, cityName, countyName, townName }: TerminalPlace): string =>
  [provinceName, cityName, countyName, townName].filter((name) => name && name !== "null").join("");
