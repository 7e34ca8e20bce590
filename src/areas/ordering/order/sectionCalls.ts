/** The services with the choices for an order's sections, and the dealer's ship-to addresses. */
import type { Id } from "#areas/ordering/product";
import { rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { checkSavedId } from "#core/saveReply";
import { shopGet, shopPost } from "#session/shop";

export type ShipToAddress = Nullable<
  Record<"cReceiver" | "cMobile" | "cDistrct" | "cAddress" | "cReceiveZipCode", string> & { id: Id }
>;

export const getShipToAddresses = async () =>
  rowsOf(await shopGet<ShipToAddress[]>("HTTP_AGENT_GETAGENTSHIPTOADDRESSLIST"));

/** Resolves with the address as it is stored, under its new id. */
export async function addShipToAddress(address: ShipToAddress): Promise<ShipToAddress> {
  const stored = await shopPost("HTTP_AGENT_ADDSHIPTOADDRESS", address, { adds: true });
  return { ...address, id: checkSavedId(stored).id };
}

export const getContacts = async () =>
  rowsOf(await shopGet<{ cFullName: string; cMobile: string }[]>("HTTP_AGENT_GETAGENTCONTACTLIST"));

type InvoiceKind = Nullable<{
  cCode: string; // ours
  cName: string; // ours
  /** It needs the tax number and the bank account. */
  bSpecial: boolean; // ours
}>;

export const getInvoiceKinds = async () => rowsOf(await shopGet<InvoiceKind[]>("HTTP_ORDER_GETINVOICEKINDS"));

/** A payment, shipping or settlement way. */
export type Way = Nullable<{
  id: Id;
  cCode: string;
  cName: string;
  /** Settlement ways form a tree, of which only the last level can be chosen. */
  iParentId: Id;
  bFinalLevel: boolean;
}>;

type Ways = Record<"payway" | "shipping" | "settlement", Way[]>; // ours

/** Everything that the order may be paid, shipped and settled by. */
export const getOrderWays = () => shopGet<Ways>("HTTP_ORDER_GETWAYS");
