/** The business registry, in which forms look up a company by its name. */
import { type Listing, rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, post } from "#core/service";

export type RegistryCompany = Nullable<{
  id: string;
  corpname: string;
  /** The legal representative. */
  proxyer: string;
  taxNumber: string;
  phone: string;
  /** The unified social credit code. */
  creditcode: string;
}>;

/** At most 100 matches, all at once. */
export const findCompanies = (name: string, method: "GET" | "POST"): Listing<RegistryCompany> => ({
  size: 0,
  async fetchPage() {
    const send = method === "GET" ? get : post;
    return {
      rows: rowsOf(await send<RegistryCompany[]>("HTTP_CUSTOMERS_CERTIFIEDBYNAME", { size: "100", name })),
    };
  },
});

export const getCompany = (companyid: string) =>
  post<RegistryCompany>("HTTP_CUSTOMERS_CERTIFIEDBYID", { companyid }, { showPreloader: true });
