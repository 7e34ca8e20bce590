/** The levels at which demand plans are kept, and the production bases they are made for. */
import { settings } from "#core/config";
import { currentRole } from "#core/user";

export const TRADE = "reze-cooperation-trade/trade";

const places = settings.productionBases.split(",");

/** A base's id is also the organisation key `pkOrg` of the period and template services. */
export const ProductionBaseList = ["1", "1201", "1301", "1401"]
  .map((id, index) => ({ id, name: places[index]?.trim() }))
  .filter(({ name }) => name);

export const baseName = (id: unknown): string =>
  ProductionBaseList.find((base) => base.id === String(id))?.name ?? "";

export interface PlanLevel {
  roleCode: string;
  /** The path that the level's plan services share. */
  family: `${string}/${string}`;
  lines: "planmaintainSalesmanB" | "planmaintainBranchB" | "planmaintainRegionB";
  accuracy: `${string}/${string}`;
  /** The services that answer with the level below. A salesman has none. */
  drill?: `${string}/${string}`;
  accuracyDrill?: `${string}/${string}`;
}

export const SALESMAN: PlanLevel = {
  roleCode: "0001",
  family: `${TRADE}/planmaintain-salesmans`,
  lines: "planmaintainSalesmanB",
  accuracy: `${TRADE}/accuracy/salesman`,
};

export const BRANCH: PlanLevel = {
  roleCode: "0002",
  family: `${TRADE}/planmaintain-branchs`,
  lines: "planmaintainBranchB",
  accuracy: `${TRADE}/accuracy/branch`,
  drill: `${TRADE}/planmaintain-branchs/querySalesman`,
  accuracyDrill: `${TRADE}/accuracy/drill-into-salesman`,
};

export const REGION: PlanLevel = {
  roleCode: "0003",
  family: `${TRADE}/planmaintain-regions`,
  lines: "planmaintainRegionB",
  accuracy: `${TRADE}/accuracy/region`,
  drill: `${TRADE}/planmaintain-regions/queryBranch`,
  accuracyDrill: `${TRADE}/accuracy/drill-into-branch`,
};

export const LEVELS = [SALESMAN, BRANCH, REGION];

/** Other roles have no plans. */
export const userLevel = (): PlanLevel | undefined =>
  LEVELS.find(({ roleCode }) => roleCode === currentRole().roleCode);

export const lineFilterPath = ({ family }: PlanLevel) => `${family}/filter-in-detail` as const;
