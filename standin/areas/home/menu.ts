/** The home page's menu by role: the standard tiles below, and those that areas add with `provide({ tiles })`. */

import { ROLES } from "#standin/data/accounts";
import { service } from "#standin/engine";
import { type Menu, provide, provided, type Tile } from "#standin/provide";
import { ok } from "#standin/reply";

/** Module id, name, sign and page. */
const MODULES = {
  terminals: ["201", "渠道终端", "icon-workbench_customer1", "pages/posterminal"],
  groupTerminals: ["216", "团购终端", "icon-workbench_groupstore", "pages/posterminal"],
  agreements: ["202", "渠道协议", "icon-customer_requisition3", "pages/posadjustlist"],
  groupAgreements: ["217", "团购协议", "icon-workbench_groupagreement", "pages/posadjustlist"],
  nearby: ["204", "周边终端", "icon-peripheral_customers", "pages/aroundcustomer"],
  signIns: ["205", "今日签到", "icon-lijiqiandao", "pages/signToday"],
  routes: ["206", "路线维护", "icon-delivery_plan_tracki", "pages/lineMaintain"],
  cycles: ["207", "路线周期", "icon-delivery_plan_report", "pages/lineCycle"],
  patrol: ["209", "终端巡查", "icon-workbench_patrol", "pages/patrolRefer"],

  customers: ["203", "客户", "icon-customer", "pages/clientele?listType=commonClientType&type=22"],
  activities: ["208", "终端活动", "icon-workbench_zhongduan", "pages/vhactivitylist?activityTypeCode=01"],
  market: ["912", "市场活动", "icon-workbench_zhuanxiang", "pages/vhactivitylist?activityTypeCode=03"],
  groupActivities: [
    "911",
    "团购活动",
    "icon-workbench_groupactivity",
    "pages/vhactivitylist?activityTypeCode=02",
  ],
  orders: ["301", "销售订单", "icon-workbench_order", "pages/indentOrder"],
  stock: ["310", "商品库存", "icon-workbench_stock", "pages/goodsListquery?type=goods"],
  prices: ["412", "价格申请", "icon-workbench_price", "pages/indentPrice"],
  credit: ["413", "信用申请", "icon-workbench_credit", "pages/indentCredit"],
  refunds: ["411", "退款申请", "icon-workbench_refund", "pages/indentRefundList"],

  approvals: ["611", "审批", "icon-workbench_e_ax", "pages/examineSubmit?from=home"],
  report: ["612", "工作日报", "icon-workbench_w_report", "pages/dailyReport"],
  targets: ["210", "销量目标", "icon-workbench_target", "pages/saletargreportMarket"],
  payback: ["214", "回款目标", "icon-workbench_payback", "pages/returnTarget"],
  sales: ["302", "销售分析", "icon-workbench_sales", "pages/analysisSale"],
  analysis: ["303", "决策分析", "icon-workbench_analysis", "pages/analysis/analysisIndex"],
  ranking: ["710", "英雄榜", "icon-workbench_r_listx", "pages/saleBussRank"],
  knowledge: ["304", "知识库", "icon-workbench_knowledge", "pages/knowledgeIndex"],
  more: ["118", "更多", "icon-workbench_morex", "pages/moreWorkModule"],
} as const;

/** Group purchases are the business of this unit alone. */
const UNITS: Record<string, string> = { groupTerminals: "0212", groupAgreements: "0212" };

const section = (name = "", modules = "") => ({
  name,
  tiles: modules.split(" ").filter(Boolean).map(standardTile),
});

type Entry = Omit<Tile, "sections">;

function standardTile(module: string): Entry {
  const [id, name, icon, url] = MODULES[module as keyof typeof MODULES];
  return { id, name, icon, url, organizationCode: UNITS[module] };
}

/** The sections at 0 and 4 hold no tiles. */
const MANAGER = [
  section(),
  section("团队", "approvals report ranking patrol terminals agreements customers groupAgreements"),
  section("目标与分析", "targets payback sales analysis"),
  section("申请单据", "prices credit refunds activities"),
  section(),
  section("其他", "stock knowledge more"),
];
const SALESMAN = [
  section(),
  section("终端拜访", "terminals agreements nearby signIns routes cycles groupTerminals groupAgreements"),
  section("客户与活动", "customers activities market groupActivities orders"),
  section("办公", "report approvals ranking more"),
];
const MENUS = {
  manager: MANAGER,
  salesman: SALESMAN,
  patrol: [
    section(),
    section("巡查", "patrol nearby terminals routes"),
    section("办公", "report knowledge more"),
  ],
  dealer: [section(), section("订货"), section("查询", "orders stock")],
};

const MENU_OF_ROLE: Record<string, Menu> = {
  [ROLES.salesman.roleId]: "salesman",
  [ROLES.representative.roleId]: "salesman",
  [ROLES.patrol.roleId]: "patrol",
  [ROLES.dealer.roleId]: "dealer",
};

function sectionsOf(menu: Menu) {
  const sections = structuredClone(MENUS[menu]);
  for (const { sections: places, ...tile } of provided.tiles) {
    const standard = sections.flatMap(({ tiles }) => tiles).find(({ id }) => id === tile.id);
    const name = places[menu];
    if (standard) Object.assign(standard, tile);
    if (standard || !name) continue;
    if (!sections.some((one) => one.name === name)) {
      if (sections.length === 4) sections.push(section());
      sections.push(section(name));
    }
    const { tiles } = sections.find((one) => one.name === name)!;
    // "更多" stays the last tile of its section.
    tiles.splice(tiles.at(-1)?.id === MODULES.more[0] ? -1 : tiles.length, 0, tile);
  }
  return sections;
}

const entry = ({ id, name, icon, url, urlOfRole, organizationCode }: Entry, roleId: string) => ({
  applyCode: `APP${id}`,
  applyName: name,
  applyIcon: `uifont ${icon}`,
  applyUrl: urlOfRole?.[roleId] ?? url,
  isshow: 1,
  organizationCode,
});

provide({
  services: [
    service("zeb-base/app-area-applys/app/getondata", ({ query }) => {
      const sections = sectionsOf(MENU_OF_ROLE[query["roleId"]] ?? "manager");
      return ok(
        sections.map(({ name, tiles }) => ({
          applyName: name,
          childDto: tiles.map((tile) => entry(tile, query["roleId"])).filter(({ applyUrl }) => applyUrl),
        })),
      );
    }),
  ],
});
