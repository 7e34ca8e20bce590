/** What the kinds of the reference picker may say besides what every kind says. */
import type { OptionKind, OptionKindTable, OptionQuery, Row } from "#blocks/optionPicker/kind";

export interface ReferenceQuery extends OptionQuery {
  /** False: the first page is all there is to choose from. */
  pageable?: boolean;
  /** What narrows the list: the id of a channel, a dealer, a customer or an activity, as the kind has it. */
  filterData?: unknown;
  /** The credit control domain whose quota types are wanted. */
  pk_org?: string;
  /** Whose delivery places are wanted, and for which way of transport. */
  organizationCode?: string;
  custCode?: string;
  pk_transporttype?: string;
  /** The outlet whose dealers are wanted, and its business unit; spelled like that everywhere. */
  terminalStoreId?: unknown;
  organzationId?: unknown;
}

export interface ReferenceKind extends OptionKind<ReferenceQuery> {
  /** Records a page; 15 unless given. */
  size?: number;
  /** There is only one page. */
  isWhole?: boolean;
  /** In place of a plain GET. An answer of nothing is not kept on the phone. */
  ask?: (params: Row) => Promise<unknown>;
}

export type ReferenceTable = OptionKindTable<ReferenceQuery, ReferenceKind>;
