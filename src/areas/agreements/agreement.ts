/** Agreements with terminals: on a new grade, and on the display of goods. */

import { listService } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import type { ListQuery } from "#core/service";

/** By which a terminal is to reach a grade. */
export type Agreement = Nullable<{
  id: string;
  code: string;
  terminalid: string;
  terminalname: string;
  detailAddr: string;
  newLevelname: string;
  /** The dealer that supplies the terminal. */
  customerName: string;
  protocolBegindate: number;
  protocolEnddate: number;
  /** How far its approval has got. */
  auditStatus: string;
  /** The terminal's channel type. */
  ext27: string;
}>;

export interface AgreementQuery extends ListQuery {
  /** Marks a search. */
  search_type?: "2";
}

export const listAgreements = listService<Agreement, AgreementQuery>(
  "HTTP_POS_GET_TERMINALSCALEAPPLYSAPPFINDALL",
);

/** By which a terminal shows goods, for a whole chain. */
export type DisplayAgreement = Pick<
  Agreement,
  "id" | "code" | "terminalname" | "detailAddr" | "protocolBegindate" | "protocolEnddate"
>;

export const listDisplayAgreements = listService<DisplayAgreement>("HTTP_POS_STORE_AGREE");
