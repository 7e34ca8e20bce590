/** Market areas, level by level: the organisation, large regions, branches, the salespeople's areas and below. */

import type { DrillSettings, Level, Point } from "#blocks/drillDown/drillDown";
import { contentOf } from "#blocks/list/source";
import { namedRows, withoutNulls } from "#core/nullable";
import { get, type Paged } from "#core/service";
import { currentOrganization, currentRole, type MarketArea, marketAreas } from "#core/user";
import { toast } from "#screen/dialogs";

export type Area = MarketArea & { id: string; name: string; parentCode?: string | null };

/** The level that each field role is responsible for. */
const LEVELS: Partial<Record<string, number>> = { "0001": 4, "0002": 3, "0003": 2 };

export interface AreaUser {
  organizationId: string;
  organizationCode?: string;
  roleCode: string;
  /** The level of the user's own areas; undefined for roles without one. */
  level?: number;
}

/** The user's ids for area requests; undefined, after a toast, if the user record lacks them. */
export function areaUser(): AreaUser | undefined {
  const { organizationId, organizationCode } = currentOrganization();
  const { roleCode } = currentRole();
  if (!organizationId) toast("没有获取到组织信息，请联系管理员", "tips");
  else if (!roleCode) toast("没有获取到角色信息，请联系管理员", "tips");
  else return { organizationId, organizationCode, roleCode, level: LEVELS[roleCode] };
  return undefined;
}

export const ownAreas = (): Area[] => marketAreas() as Area[];

/** Marks of lists without a parent: the user's own areas, and all areas of a level. */
export const OWN = "daqu";
export const WHOLE = "zongjingli";

/** The areas of a level: those below the one with this id, or all of them. */
async function listAreas(level: number, parentId?: string): Promise<Area[]> {
  const params = { search_type: level, search_id: parentId, size: 1000 };
  const reply = await get<Paged<Area>>("HTTP_CUSTOMERS_REFER_MARKETAREAS", params, {
    showPreloader: true,
  });
  return namedRows(withoutNulls(contentOf(reply)));
}

/** The `DrillDown` settings for market areas. */
export const areaWalk = {
  list: listAreas,
  // The user's own areas have a parent too, but going back must not list all its children.
  markOf: (area: Area, _level: number, isTop: boolean) => (isTop ? OWN : area.parentId || OWN),
  up({ mark, level }: Point): Level<Area> {
    if (mark === OWN) return { level, records: ownAreas() };
    return { level, parentId: mark === WHOLE ? undefined : mark };
  },
} satisfies Partial<DrillSettings<Area>>;
