/**
 * The work tiles that the server configures for a role. Each role's latest menu is cached until the next login, for
 * offline starts and for returns to the home page.
 */
import { isPresent, type Nullable } from "#core/nullable";
import { get, ServiceError } from "#core/service";
import { parseJSON, readLocalDB, setValueToLocalDB } from "#core/storage";
import { currentOrganization, currentRole } from "#core/user";
import { samePage } from "#screen/address";
import type { PagePath } from "#screen/links";

export type AppMenuEntry = Nullable<{
  /** "APP" and the module id. */
  applyCode: string;
  applyName: string;
  /** Icon classes: glyph and colour. */
  applyIcon: string;
  /** The page that the tile opens, with or without a query. */
  applyUrl: string;
  /** 1 shows the entry. */
  isshow: number | string;
  /** The business unit that the entry belongs to. */
  organizationCode: string;
}>;

export type AppMenuSection = Nullable<{
  applyName: string;
  childDto: AppMenuEntry[];
}>;

export interface HomeTile {
  moduleId: string;
  titleTap: string;
  className: string;
  /** Placeholder tiles, shown before there is a menu, open nothing. */
  applyUrl?: string;
}

export interface TileGroup {
  title: string;
  tiles: HomeTile[];
}

/** Where each block of tiles stands in the menu, and whether its entries belong to a single business unit. */
const BLOCKS = {
  MyTaps: { position: 1, byUnit: true },
  MyTaps2: { position: 2, byUnit: false },
  MyTaps3: { position: 3, byUnit: false },
  MyTaps6: { position: 5, byUnit: true },
};
export type HomeMenu = Record<keyof typeof BLOCKS, TileGroup>;

/** Rejects if the server has no menu; the cached one then stays. */
export async function fetchMenu(): Promise<HomeMenu> {
  const { roleId } = currentRole();
  const sections = await get<AppMenuSection[]>("zeb-base/app-area-applys/app/getondata", { roleId });
  if (!Array.isArray(sections)) throw new ServiceError("business");
  // Build first: a menu that can't be read must not replace the stored one.
  const menu = buildMenu(sections);
  setValueToLocalDB(String(roleId), JSON.stringify(sections));
  return menu;
}

/** This role's cached menu. */
export async function storedMenu(): Promise<HomeMenu | undefined> {
  const sections = parseJSON<AppMenuSection[]>(await readLocalDB(String(currentRole().roleId)));
  return Array.isArray(sections) ? buildMenu(sections) : undefined;
}

export function buildMenu(sections: readonly (AppMenuSection | null)[]): HomeMenu {
  const unit = currentOrganization().organizationCode;
  const blocks = Object.entries(BLOCKS).map(([name, { position, byUnit }]) => {
    const { applyName, childDto } = sections[position] ?? {};
    const isOurs = ({ organizationCode }: AppMenuEntry) =>
      !byUnit || !organizationCode || organizationCode === unit;
    const shown = (childDto ?? [])
      .filter(isPresent)
      .filter((entry) => Number(entry.isshow) === 1 && isOurs(entry));
    return [name, { title: applyName ?? "", tiles: shown.map(tileOf) }];
  });
  return Object.fromEntries(blocks);
}

/** A module's first tile, in block order, decides its address. */
export const findTile = (menu: HomeMenu, moduleId: string): HomeTile | undefined =>
  tilesOf(menu).find((tile) => tile.moduleId === moduleId);

/** Terminal and agreement lists, of channels and of group purchases: they serve two modules each. */
const SHARED_LISTS = ["201", "202", "216", "217"];
const ACTIVITY_LIST = "208";

/** The query of a module's page. */
export function tileQuery({ moduleId }: HomeTile): object {
  if (SHARED_LISTS.includes(moduleId)) return { selfPid: moduleId };
  return moduleId === ACTIVITY_LIST ? { junpPath: "homes" } : {};
}

/** The tile that shows the pending-approvals dot: the inbox, else "all modules". */
export function approvalTile(menu: HomeMenu): HomeTile | undefined {
  const tiles = tilesOf(menu);
  const opening = (page: PagePath) => tiles.find(({ applyUrl }) => samePage(applyUrl, page));
  return opening("pages/examineSubmit") ?? opening("pages/moreWorkModule");
}

const tilesOf = (menu: HomeMenu): HomeTile[] => Object.values(menu).flatMap(({ tiles }) => tiles);

const tileOf = ({ applyCode, applyName, applyIcon, applyUrl }: AppMenuEntry): HomeTile => ({
  moduleId: applyCode?.replace("APP", "") ?? "",
  titleTap: applyName ?? "",
  className: applyIcon ?? "",
  applyUrl: applyUrl ?? undefined,
});

/** What a phone without any menu shows. */
export const DEFAULT_TILES: HomeTile[] = [
  ["110", "签到", "icon-lijiqiandao i-color-cyan-gradient"],
  ["111", "终端", "icon-workbench_customer1 i-color-purple-gradient"],
  ["112", "协议查看", "icon-customer_requisition3 i-color-red-gradient"],
  ["114", "路线维护", "icon-delivery_plan_tracki i-color-purple-gradient"],
  ["115", "路线周期", "icon-delivery_plan_report i-color-red-gradient"],
  ["116", "活动参与", "icon-nanny_promotion i-color-green-gradient"],
  ["117", "英雄榜", "icon-workbench_r_listx i-color-blue-gradient"],
  ["118", "更多", "icon-workbench_morex"],
].map(([moduleId = "", titleTap = "", icon]) => ({ moduleId, titleTap, className: `uifont ${icon}` }));
