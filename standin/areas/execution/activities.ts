/** The activities that the field force signs up for: their classes and types, the lists and the detail. */

import { activityTypes } from "#standin/areas/activities/types";
import { schemes } from "#standin/areas/schedule/orders";
import { plannedDay } from "#standin/areas/visits/data";
import { customers } from "#standin/data/customers";
import { outlets } from "#standin/data/outlets";
import { billNumber } from "#standin/data/random";
import { type Call, detail, type Row, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged, search } from "#standin/query";

/** Each class with the code of the application type that it is applied for by, and its types of activity. */
const CLASSES = [
  { code: "01", name: "终端活动", appliedAs: "20", types: ["陈列奖励", "宴席赠酒"] },
  { code: "02", name: "团购活动", appliedAs: "10", types: ["企业团购", "团购品鉴"] },
  { code: "03", name: "市场活动", appliedAs: "30", types: ["新品品鉴", "社区推广"] },
  { code: "04", name: "回厂游", appliedAs: "40", types: ["酒厂参观", "封坛大典"] },
];

const classes = CLASSES.map(({ code, name, appliedAs }) => ({
  ...activityTypes.find((type) => type.code === appliedAs)!,
  code,
  name,
}));

const types = CLASSES.flatMap(({ code, types: names }) =>
  names.map((name, index) => ({ id: `activityType${code}${index || ""}`, name, applySeniorType: code })),
);

const STATES: Row = { "01": "未结案", "02": "已结案", "03": "已关闭" };

const programme = (merTopic: string, merTarget: string): string =>
  [
    `${merTopic}执行方案`,
    `一、活动目标\n${merTarget}。`,
    "二、执行要求\n业务员提前报名，活动当天到场填写执行单，并拍摄带水印的现场照片。",
    "三、费用核销\n巡查合格的，按执行单据实核销；不合格的不予核销。",
  ].join("\n\n");

/** What the schedule's schemes lack to be listed as activities. */
function particulars({ merTopic, merTarget }: Row, index: number, state = "01", startsIn = -10): Row {
  const outlet = outlets[index * 3]!;
  const customer = customers.find(({ id }) => id === outlet.terminalSuppliers[0]!.customerId);
  return {
    applyBillStatusCode: state,
    isSing: 1,
    beginDate: plannedDay(startsIn),
    endDate: plannedDay(startsIn + 30),
    masterCustomerId: customer?.id,
    masterCustomerName: customer?.name,
    saleMarketId: outlet.cityMarketId,
    saleMarketName: outlet.cityMarketName,
    applyStaffId: outlet.personId,
    applyStaffName: outlet.personName,
    terminalType: outlet.seniorTerminalTypeId,
    channelType: String(index % 2),
    productLineName: "中端酒",
    estimatePrice: 12000 + index * 3500,
    launchNumber: 20 + index * 5,
    programContent: programme(merTopic, merTarget),
  };
}

// biome-ignore format: one row a line
const OTHERS: [type: string, topic: string, target: string, state: string, startsIn: number][] = [
  ["01", "泉城特曲专柜陈列评比", "专柜陈列不少于 8 个排面，评比前十名奖励", "02", -60],
  ["011", "婚宴用酒买十赠一", "十桌以上宴席，每十瓶赠一瓶", "02", -75],
  ["011", "升学宴赠酒", "凭录取通知书，每桌赠品鉴酒一瓶", "03", -90],
  ["01", "趵突清香冰柜陈列", "餐饮终端冰柜首层陈列满 30 天", "01", 7],
  ["021", "商会会员品鉴晚宴", "邀请商会会员企业负责人，现场签订团购意向", "02", -50],
  ["031", "社区邻里节免费品尝", "社区设点品尝，每场触达 200 人", "02", -45],
  ["04", "核心客户酒厂参观", "组织核心终端店主参观酿造车间", "01", 3],
];

export const otherActivities = OTHERS.map(([type, merTopic, merTarget, state, startsIn], index): Row => {
  const number = schemes.length + index + 1;
  const { code, name } = CLASSES.find((one) => type.startsWith(one.code))!;
  return {
    ...{ id: `scheme${number}`, name: merTopic, billCode: billNumber("HD", number, 4), merTopic, merTarget },
    ...{ applySeniorTypeId: `activityKind${code}`, applySeniorTypeCode: code, applySeniorTypeName: name },
    applyTypeId: `activityType${type}`,
    ...particulars({ merTopic, merTarget }, number, state, startsIn),
  };
});

/** An approved application becomes an activity of its class, open for sign-ups. */
export function publishActivity(application: Row, { schemes, persons }: Tables): void {
  const { id, merTopic, merTarget, applyTypeCode, applyStaffId, estimateCost, productLineNames } =
    application;
  const { code, name } = CLASSES.find(({ appliedAs }) => appliedAs === applyTypeCode)!;
  if (schemes.some((one) => one["id"] === id)) return;
  schemes.unshift({
    ...application,
    ...{ applySeniorTypeId: `activityKind${code}`, applySeniorTypeCode: code, applySeniorTypeName: name },
    ...{ name: merTopic, applyTypeId: `activityType${code}`, applyBillStatusCode: "01", isSing: 1 },
    applyStaffName: persons.find((person) => person["id"] === applyStaffId)?.["name"],
    ...{ estimatePrice: estimateCost, productLineName: productLineNames },
    programContent: programme(merTopic, merTarget),
  });
}

/** Its approved summary concludes it. */
export function concludeActivity({ applyBaseId }: Row, { schemes }: Tables): void {
  Object.assign(schemes.find(({ id }) => id === applyBaseId) ?? {}, { applyBillStatusCode: "02" });
}

export const described = (activity: Row, { tables }: Call): Row => ({
  ...activity,
  applyTypeName: types.find(({ id }) => id === activity["applyTypeId"])?.name,
  applyBillStatusName: STATES[activity["applyBillStatusCode"]],
  applyAttendrCount: tables.signUps.filter(({ applyBaseId }) => applyBaseId === activity["id"]).length,
});

const FILTERS: Row = {
  search_EQ_applySeniorType: "search_EQ_applySeniorTypeCode",
  search_EQ_applyBillStatus: "search_EQ_applyBillStatusCode",
  search_EQ_saleMarket: "search_IN_saleMarketId",
};

function findActivities(call: Call, conditions: Row) {
  const query = Object.fromEntries(
    Object.entries(conditions).map(([name, value]) => [FILTERS[name] ?? name, value]),
  );
  const activities = call.tables.schemes.map((activity) => described(activity, call));
  return paged(search(activities, query), query);
}

const TYPE = "search_EQ_applyType.id";
const tile = (id: string, name: string, url: string) => ({
  id,
  name,
  url,
  icon: "icon-workbench_zhuanxiang",
});

provide({
  rows: { schemes: otherActivities },
  afterLoad: (seeds) => {
    for (const [index, scheme] of seeds.schemes.entries())
      if (!scheme["applyBillStatusCode"]) Object.assign(scheme, particulars(scheme, index));
  },
  services: [
    service("HTTP_VH_ACTIVITY_GETLISTTYPE", ({ query }) => paged(classes, query)),
    service("HTTP_VH_ACTIVITY_GETTYPE", ({ query }) =>
      paged(search(types, { search_EQ_applySeniorType: query["search_EQ_applySeniorType"] }), query),
    ),
    service("HTTP_VH_ACTIVITY_GETLIST", (call) => findActivities(call, call.query)),
    // Without a type in its body, this service lists the types themselves.
    ...classes.map(({ id, code }) =>
      service(
        "POST HTTP_ACT_ACTTYPE",
        (call) => findActivities(call, { ...call.body, [TYPE]: "", search_EQ_applySeniorType: code }),
        { when: { [TYPE]: id } },
      ),
    ),
    detail("HTTP_VH_ACTIVITY_GETDETAIL", "schemes", { row: described }),
  ],
  // No page links to these.
  tiles: [
    { ...tile("921", "终端活动查询", "pages/terminalactivitylist"), sections: { patrol: "巡查" } },
    {
      ...tile(
        "922",
        "活动检查",
        `pages/vhactivityinspect?activityTypeId=${classes[0]!.id}&activityTypeCode=20`,
      ),
      sections: { patrol: "巡查" },
    },
  ],
});
