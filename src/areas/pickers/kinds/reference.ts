/** Extra settings of the reference picker's kinds. */
import type { OptionKind, OptionKindTable, OptionQuery, Row } from "#blocks/optionPicker/kind";

export interface ReferenceQuery extends OptionQuery {
  /** False: the first page is all there is to choose from. */
  pageable?: boolean;
  /** Filters the list: the id of a channel, dealer, customer or activity, depending on the kind. */
  filterData?: unknown;
  /** The credit control domain whose quota types are wanted. */
  pk_org?: string;
  /** The customer and transport mode whose delivery places are listed. */
  organizationCode?: string;
  custCode?: string;
  pk_transporttype?: string;
  /** The outlet whose dealers are wanted, and its business unit; spelled like that everywhere. */
  terminalStoreId?: unknown;
  organzationId?: unknown;
}

export interface ReferenceKind extends OptionKind<ReferenceQuery> {
  /** Records per page; 15 unless given. */
  size?: number;
  /** There is only one page. */
  isWhole?: boolean;
  /** Replaces the plain GET. An empty reply isn't cached. */
  ask?: (params: Row) => Promise<unknown>;
}

export type ReferenceTable = OptionKindTable<ReferenceQuery, ReferenceKind>;
