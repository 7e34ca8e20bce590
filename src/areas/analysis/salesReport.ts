/** Sales against their targets: the reports, and which one answers each level for each role. */
import type { Figure } from "#areas/analysis/replies";
import { rowsOf } from "#blocks/list/source";
import { constant } from "#core/constant";
import type { Maybe, Nullable } from "#core/nullable";
import { type Endpoint, getRecord } from "#core/service";
import type { Role } from "#core/user";

/** Quantities and targets are in tonnes, ratios are fractions. */
export type SalesFigures = Nullable<
  Record<
    | `${"currentMonth" | "endMonth" | "total"}${"Quantity" | "Target"}`
    | `${"current" | "end" | "total"}${"MonthRapio" | "SumUp"}`,
    Figure
  >
>;
export type BrandRow = SalesFigures & Nullable<{ productBrandName: string }>;
export type ProductGroupEntry = SalesFigures & Nullable<{ productGroupName: string; list: BrandRow[] }>;
/** One unit: the own scope, a region, a branch, a market, a salesman or a customer. */
export type SalesGroup = SalesFigures &
  Nullable<{
    marketId: string;
    marketName: string;
    staffUserId: string;
    staffName: string; // ours
    customerName: string; // ours
    list: ProductGroupEntry[];
  }>;

export const unitName = (group: SalesGroup): Maybe<string> =>
  group.customerName || group.staffName || group.marketName;

/** A level below the own view: what it lists, and of which unit. */
export interface SalesLevel {
  lists: "regions" | "branches" | "markets" | "salesmen" | "marketCustomers" | "staffCustomers";
  name: Maybe<string>;
  marketId?: Maybe<string>;
  staffUserId?: Maybe<string>;
}

const { SALESMAN, BRANCH_MANAGER, REGION_MANAGER, SALES_MANAGER } = constant.ROLECODE;

const isTopChain = ({ roleCode, roleType = "" }: Role): boolean =>
  ["04", "05"].includes(roleType) || roleCode === SALES_MANAGER;

/** Where the drill button leads; nowhere for a role without a chain or a manager without a market area. */
export function firstLevel(
  role: Role,
  user: { id?: string; name?: string },
  area: { id?: string; name?: string },
): SalesLevel | undefined {
  if (isTopChain(role)) return { lists: "regions", name: "各大区" };
  if (role.roleCode === SALESMAN) return { lists: "staffCustomers", name: user.name, staffUserId: user.id };
  if (!area.id) return undefined;
  if (role.roleCode === REGION_MANAGER) return { lists: "branches", name: area.name, marketId: area.id };
  if (role.roleCode === BRANCH_MANAGER) return { lists: "markets", name: area.name, marketId: area.id };
  return undefined;
}

const BELOW: Partial<Record<SalesLevel["lists"], SalesLevel["lists"]>> = {
  regions: "branches",
  branches: "markets",
  markets: "marketCustomers",
};

/** Where a group's drill mark leads; nowhere from a customer. */
export function levelBelow({ lists }: SalesLevel, group: SalesGroup): SalesLevel | undefined {
  const name = unitName(group);
  if (lists === "salesmen") return { lists: "staffCustomers", name, staffUserId: group.staffUserId };
  const below = BELOW[lists];
  return below && { lists: below, name, marketId: group.marketId };
}

const REPORTS: Record<SalesLevel["lists"], Endpoint> = {
  regions: "HTTP_SALESTARGETS_MYSELFSALEFINISHRATE",
  branches: "HTTP_SALESTARGETS_MARKETOFFICE",
  markets: "HTTP_SALESTARGETS_OFFICEAGORA",
  salesmen: "HTTP_SALESTARGETS_OFFICESTAFF",
  marketCustomers: "HTTP_SALESTARGETS_AGORACUSTOMERANALY",
  staffCustomers: "HTTP_SALESTARGETS_STAFFCUSTOMER",
};

export interface SalesCompletionReport {
  groups: SalesGroup[];
  /** The service says that there is nothing to show, here or below. */
  isVoid: boolean;
}

/** Some reports send their groups bare, others in `data`. */
export async function getSalesReport(endpoint: Endpoint, query: object): Promise<SalesCompletionReport> {
  const reply = await getRecord<SalesGroup[] | { code: Figure; data: SalesGroup[] }>(endpoint, query);
  if (Array.isArray(reply)) return { groups: rowsOf(reply), isVoid: false };
  const isVoid = String(reply.code) === "1";
  return { groups: isVoid ? [] : rowsOf(reply.data), isVoid };
}

export function getSalesLevel(role: Role, level: SalesLevel | undefined): Promise<SalesCompletionReport> {
  const ownView = isTopChain(role) ? "HTTP_SALESTARGETS_SALEFINISHRATE_MANAGER" : REPORTS.regions;
  return getSalesReport(level ? REPORTS[level.lists] : ownView, {
    marketId: level?.marketId ?? "",
    staffUserId: level?.staffUserId ?? "",
    prodGroupId: "",
    productBrandId: "",
  });
}
