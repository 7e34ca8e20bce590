/** Agreements with terminals: on a new grade, and on the display of goods. */
import { listService } from "#blocks/list/source";
import type { ListQuery } from "#core/service";

type Text = string | null;

/** By which a terminal is to reach a grade. */
export interface Agreement {
  id: string;
  code?: Text;
  terminalid?: Text;
  terminalname?: Text;
  detailAddr?: Text;
  newLevelname?: Text;
  /** The dealer that supplies the terminal. */
  customerName?: Text;
  protocolBegindate?: number | null;
  protocolEnddate?: number | null;
  /** How far its approval has got. */
  auditStatus?: Text;
  /** The terminal's channel type. */
  ext27?: Text;
}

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
