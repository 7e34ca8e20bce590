/**
 * Which business units, market areas and roles go together. A business unit enables its market areas, and a market area
 * the roles of the user's posts there. Without market areas, a business unit enables its roles directly.
 */
import type { MarketArea, Organization, PersonPost, Role } from "#core/user";

export interface Offer {
  units: readonly Organization[];
  areas: readonly MarketArea[];
  roles: readonly Role[];
}

/** The selected entries and the currently enabled ones. Business units are always enabled. */
export interface Choosing {
  unit?: Organization;
  area?: MarketArea;
  role?: Role;
  openAreas: readonly MarketArea[];
  openRoles: readonly Role[];
}

/** Nothing is chosen beforehand, not even where there is only one entry. */
export const startChoosing = ({ areas, roles }: Offer): Choosing => ({
  openAreas: [],
  openRoles: areas.length ? [] : roles,
});

/** A second tap deselects, but keeps enabled what the first tap enabled. */
export function tapUnit(offer: Offer, now: Choosing, unit: Organization): Choosing {
  return {
    unit: now.unit === unit ? undefined : unit,
    openAreas: offer.areas.filter((area) => holds(area.organizationId, unit.organizationId)),
    openRoles: offer.areas.length ? [] : offer.roles.filter((role) => isIn(unit, role)),
  };
}

export function tapArea(offer: Offer, now: Choosing, area: MarketArea): Choosing {
  if (!now.openAreas.includes(area)) return now;
  const posts = offer.units
    .filter((unit) => holds(unit.organizationId, now.unit?.organizationId))
    .flatMap((unit) => unit.personPost ?? [])
    .filter((post) => holds(post.marketArea, area.id));
  return {
    unit: now.unit,
    area: now.area === area ? undefined : area,
    openAreas: now.openAreas,
    openRoles: offer.roles.filter((role) =>
      namesPost(role) ? posts.some((post) => fits(role, post)) : isIn(now.unit, role),
    ),
  };
}

export function tapRole(now: Choosing, role: Role): Choosing {
  if (!now.openRoles.includes(role)) return now;
  return { ...now, role: now.role === role ? undefined : role };
}

/** What the user still has to choose, in words; the role comes first. */
export function missingChoice(offer: Offer, { unit, area, role }: Choosing): string | undefined {
  if (!role) return "请选择角色";
  if (!unit) return "请选择事业部";
  if (offer.areas.length && !area) return "请选择区域市场";
  return undefined;
}

/** Warnings about entries that no business unit enables; an administrator has to fix the user's rights. */
export const warnings = ({ areas, roles }: Offer): string[] => [
  ...roles
    .filter((role) => !role.organizationList)
    .map(
      (role) => `该账户的【${role.roleName ?? role.roleCode ?? ""}】角色没有关联事业部ID，请联系管理员解决！`,
    ),
  ...areas
    .filter((area) => !area.organizationId)
    .map((area) => `该账户的【${area.name ?? ""}】角色没有关联区域市场ID，请联系管理员解决2！`),
];

const isIn = (unit: Organization | undefined, { organizationList }: Role): boolean =>
  holds(organizationList, unit?.organizationId);

/** A role without a post in its code, such as "0001", is held in the whole business unit. */
const namesPost = ({ roleCode }: Role): boolean => !/^\d+$/.test(roleCode ?? "");

const fits = (role: Role, post: PersonPost): boolean =>
  Boolean(post.post?.code) && holds(role.roleCode, `G${post.post?.code}`);

type Id = string | number;

/** Links come as one id, as a list of ids or as a text with several of them, and any id may be a number. */
function holds(links: Id | readonly Id[] | null | undefined, id: Id | undefined): boolean {
  if (!links || !id) return false;
  const held = typeof links === "string" ? links : [links].flat().map(String);
  return held.includes(String(id));
}
