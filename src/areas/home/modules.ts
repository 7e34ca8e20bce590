/** The catalogue of all work modules: its tiles by group, who may see them, and the page behind each module. */

import type { Role } from "#core/user";
import type { PageUrl } from "#screen/links";

export interface Module {
  contentData: string;
  /** The module's id, by which menus and pages name it. */
  pageId: string;
  icon: string;
  /** The role types that see the tile, joined by ",". */
  showRoleType: string;
  /** Set on the tile of a type of activities, which has no id of its own. */
  activityType?: ActivityType;
}

/** The query that tells the activity list which type to show. */
export type ActivityType = Partial<
  Record<`${"activityType" | "policyType" | "sumType"}${"Id" | "Code" | "Name"}` | "isShow", unknown>
>;

export interface ModuleGroup {
  title: string;
  modules: Module[];
}

const EVERYBODY = "01,02,03,04,05,09";

const group = (title: string, ...tiles: [text: string, id: string, glyph: string][]): ModuleGroup => ({
  title,
  modules: tiles.map(([contentData, pageId, glyph]) => ({
    contentData,
    pageId,
    icon: `uifont ${glyph}`,
    showRoleType: EVERYBODY,
  })),
});

export const moreflow: ModuleGroup[] = [
  group("客户管理", ["客户", "110", "icon-workbench_customer1"]),
  group(
    "终端管理",
    ["终端", "810", "icon-workbench_customer1"],
    ["终端协议", "811", "icon-customer_requisition3"],
    ["周边终端", "812", "icon-peripheral_customers"],
  ),
  group(
    "拜访管理",
    ["路线维护", "711", "icon-delivery_plan_tracki"],
    ["路线周期", "712", "icon-delivery_plan_report"],
  ),
  group(
    "活动管理",
    ["终端活动", "910", "icon-workbench_zhongduan"],
    ["市场活动", "912", "icon-workbench_zhuanxiang"],
  ),
  group("工作", ["审批", "611", "icon-workbench_e_ax"], ["工作日报", "612", "icon-workbench_w_report"]),
  group("英雄榜", ["英雄榜", "710", "icon-workbench_r_listx"]),
];

/** The groups with what a role may see; a role without a type sees everything. */
export const modulesFor = ({ roleType = "" }: Readonly<Role>): ModuleGroup[] =>
  moreflow
    .map(({ title, modules }) => ({
      title,
      modules: modules.filter(({ showRoleType }) => showRoleType.includes(roleType)),
    }))
    .filter(({ modules }) => modules.length > 0);

export interface Opening {
  page: PageUrl;
  query?: object;
}
/** Some modules open a different page for each role, and none for the other roles. */
type Route = Opening | ((role: Readonly<Role>) => Below<PageUrl> | undefined);

type Below<Url> = Url extends `pages/${infer Name}` ? Name : never;
const to = (page: Below<PageUrl>, query?: object): Opening => ({ page: `pages/${page}`, query });

const rankings = ({ roleCode = "", roleType }: Readonly<Role>): Below<PageUrl> | undefined => {
  if (roleType === "05" || ["0003", "0005"].includes(roleCode)) return "saleAreaRank";
  return ["0001", "0002"].includes(roleCode) ? "saleBussRank" : undefined;
};

const TARGET_REPORTS: Partial<Record<string, Below<PageUrl>>> = {
  "0001": "targreport",
  "0002": "saletargreportMarket",
  "0003": "saletargreportlarge",
};

const ROUTES: Record<string, Route> = {
  // Customers
  "110": to("varnholt/clientele", { type: "33" }),
  "111": to("clienteleApply?listType=applyClientType"),
  "112": to("clienteleProspective?listType=potentialClientType", { protype: "22" }),
  "113": to("aroundcustomer"),
  "114": to("clienteleRetail?listType=retailClientType", { type: "34" }),
  "115": to("clientTransferApply?listType=clientTransferApplyType"),
  // Terminals, routes, activities
  "810": to("posterminal"),
  "811": to("posadjustlist"),
  "812": to("aroundcustomer"),
  "711": to("lineMaintain"),
  "712": to("lineCycle"),
  "910": to("vhactivitylist", { activityTypeCode: "01" }),
  "911": to("vhactivitylist", { activityTypeCode: "02" }),
  "912": to("vhactivitylist", { activityTypeCode: "03" }),
  // Office work and rankings
  "611": to("examineSubmit?from=MoreWorkModule"),
  "612": to("dailyReport"),
  "710": rankings,
  "13": to("saleAreaRank"),
  "14": to("saleBussRank"),
  // Targets and plans
  "210": ({ roleCode = "" }) => TARGET_REPORTS[roleCode],
  "211": to("targadjustment"),
  "212": to("deliveryplantrack"),
  "213": to("deliveryplan"),
  "214": to("returnTarget"),
  "215": to("returnTargetAdjustment"),
  // Goods, prices and bills
  "77": to("promotionadjustment"),
  "88": to("addprodjustment"),
  "310": to("goodsListquery?type=goods"),
  "311": to("goodsListquery?type=promotion"),
  "312": to("zonepriceSelect"),
  "411": to("indentRefundList"),
  "412": to("indentPrice"),
  "413": to("indentCredit"),
  "414": to("indentPromotionApply"),
  "416": to("indentSecondarySales"),
  "417": to("indentCustomerReimbursementList"),
  "418": to("indentHalbrookList", { fromPage: "moreWorkModule" }),
};

/** Undefined for an unknown module, or one that has no page for this role. */
export function openingOf(module: Pick<Module, "pageId" | "activityType">, role: Readonly<Role>) {
  const { pageId, activityType } = module;
  if (activityType) return to("vhactivitylist", activityType);
  const route = Object.hasOwn(ROUTES, pageId) ? ROUTES[pageId] : undefined;
  if (typeof route !== "function") return route;
  const page = route(role);
  return page ? to(page) : undefined;
}
