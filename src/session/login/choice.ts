/**
 * Works out from the authorization record which role, business unit and market area are current, which are implied, and
 * whether the user has to choose.
 */
import type { AuthorizationRecord } from "#core/user";

/** Everything the user may choose from. */
export const grants = ({ authority, organizationList = [], marketArea = [] }: AuthorizationRecord) => ({
  roles: authority?.roleList ?? [],
  units: organizationList,
  areas: marketArea,
});

/** Role code, business-unit id and market-area id; what is missing is "null", as it is remembered. */
export type Choice = [role: string, unit: string, area: string];

export const currentChoice = ({
  authority,
  organization,
  currentMarketArea,
}: AuthorizationRecord): Choice => [
  authority?.role?.[0]?.roleCode ?? "null",
  organization?.[0]?.organizationId ?? "null",
  currentMarketArea?.id ?? "null",
];

/** Selects any entry that is the only option, whatever the server held as current. */
export function withoutAlternatives(record: AuthorizationRecord, [role, unit, area]: Choice): Choice {
  const { roles, units, areas } = grants(record);
  if (roles.length === 1) record.role = roles;
  if (units.length === 1) record.organization = units;
  // The server may still name a former area. If it names none, the home shows the business unit instead.
  if (areas.length === 1) record.currentMarketArea &&= areas[0];
  const only = <T>(list: T[]): T | undefined => (list.length === 1 ? list[0] : undefined);
  return [only(roles)?.roleCode ?? role, only(units)?.organizationId ?? unit, only(areas)?.id ?? area];
}

/** True if the user has to choose, because the current choice is not among the available ones. */
export function isOpen(record: AuthorizationRecord, [role, unit, area]: Choice): boolean {
  const { roles, units, areas } = grants(record);
  const isAmong = (list: object[], chosen: string) =>
    list.length <= 1 || (chosen !== "" && JSON.stringify(list).includes(chosen));
  return !isAmong(roles, role) || !isAmong(units, unit) || !isAmong(areas, area === "null" ? "" : area);
}

/** The record of a session: role and business unit narrowed to the chosen ones, as every screen reads it. */
export function narrowed(
  record: AuthorizationRecord,
  roleCode: string,
  organizationId: string,
): AuthorizationRecord {
  const { authority, organization, organizationList } = record;
  const role = authority?.roleList?.find((one) => String(one.roleCode) === String(roleCode));
  const unit = organizationList?.find((one) => String(one.organizationId) === String(organizationId));
  return {
    ...record,
    authority: { ...authority, role: role ? [role] : authority?.role },
    organization: unit ? [unit] : organization,
    currentOrgnizeId: organizationId || record.currentOrgnizeId,
  };
}
