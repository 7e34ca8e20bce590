/** The three roles that plan targets, from the bottom up. */
import { currentRole } from "#core/user";

const hasRole = (code: string) => (): boolean => currentRole().roleCode === code;

export const isSalesman = hasRole("0001");
export const isBranchManager = hasRole("0002");
export const isRegionManager = hasRole("0003");
