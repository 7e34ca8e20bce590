/** Activity policies: for each type one that is in force, and next year's, which waits for approval. */

import { DAY, toDate } from "#core/dates";
import { lecturers } from "#standin/areas/activities/components/teams";
import {
  type ActivityType,
  activityTypes,
  placeTypeFields,
  placeTypes,
  typeFields,
} from "#standin/areas/activities/types";
import { goods } from "#standin/data/goods";
import { marketAreas } from "#standin/data/organization";
import { billNumber, dayMs } from "#standin/data/random";
import { type Call, detail, list, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

const TOPICS: Record<string, [topic: string, target: string]> = {
  "20": ["新品品鉴订货会", "带动二级经销商订货，新品铺市率达到六成"],
  "10": ["团购客户答谢会", "维护核心团购客户，锁定节前订单"],
  "30": ["乡镇宴席推广", "开发乡镇宴席渠道，每场新增终端五家"],
  "40": ["酒厂参观", "让核心客户了解酿造工艺，增强合作信心"],
};

/** Per person, by the code of the place type. Scenic venues aren't sponsored. */
const STANDARDS: Row = { "01": 120.5, "02": 180, "03": 80 };

export const policyFees = [
  ["场地费", "01", "01", 3800],
  ["讲师费", "01", "03", 1200.5],
  ["餐饮费", "02", "02", 2600],
].map(([feeItemName, undertakeTypeCode, payObjectTypeCode, estimateFee], index) => ({
  ...{ feeItemId: `feeItem${index + 1}`, feeItemCode: `0${index + 1}`, feeItemName },
  ...{ undertakeTypeCode, payObjectTypeCode, estimateFee },
}));

export const policyPromItems = goods
  .filter(({ name }) => /品鉴杯|开瓶器|冰桶/.test(name))
  .map((item, index) => ({
    ...{ goodsId: item.id, goodsCode: item.code, goodAbbrName: item.name, goodsFullName: item.fullName },
    ...{ goodsModel: item.model, goodsSpecification: item.specification },
    ...{ unitId: "unit-piece", unitCode: "JIAN", unitName: "件", price: [36.5, 4.8, 22][index]! },
  }));

const range = (line: string) =>
  goods
    .filter((item: Row) => item["productLineName"] === line)
    .slice(0, 3)
    .map(({ code, name, specification }) => ({ goodsCode: code, goodsName: name, specification }));

function policyOf(type: ActivityType, index: number, isNext: boolean) {
  const id = `policy${(isNext ? 201 : 101) + index}`;
  const [topic, merTarget] = TOPICS[type.code]!;
  const merTopic = isNext ? `${topic}（下一年度）` : topic;
  const start = isNext ? 366 : -365;
  return {
    id,
    billCode: billNumber("ZC", Number(id.slice(-3)), 3),
    ...typeFields(type),
    processDefinitionKey: type.policyProcess,
    approveStatus: isNext ? 1 : 2,
    ...{ name: merTopic, merTopic, policyTopic: merTopic, merTarget },
    ...{ beginDate: dayMs(start), endDate: dayMs(isNext ? 730 : 365) },
    ...{ trackBeginDate: dayMs(start), trackEndDate: dayMs(isNext ? 760 : 395) },
    creationTime: dayMs(isNext ? -2 - index : -370, 10),
    policyApplyMarkets: marketAreas
      .slice(0, 3)
      .map(({ id, name }) => ({ marketAreaId: id, marketAreaName: name })),
    policyPromTeams: lecturers.map((lecturer, place) => ({ ...lecturer, id: `${id}-team${place + 1}` })),
    sponsorshipProducts: placeTypes.map((place, at) => ({
      ...placeTypeFields(place),
      ...{ goodsName: goods[at]!.name, price: 12 + at * 3 },
    })),
    policyInvestments: placeTypes
      .filter(({ code }) => STANDARDS[code])
      .map((place) => ({ ...placeTypeFields(place), feePerPerson: STANDARDS[place.code] })),
    policyPromItems,
    productRanges: { 高端酒: range("高端酒"), 中端酒: range("中端酒") },
    caterings: {
      聚丰园酒楼: [{ name: "晚餐桌餐", price: 1280 }],
      明湖国际酒店: [{ name: "自助午餐", price: 88.5 }],
    },
    accommodations: {
      明湖国际酒店: [
        { name: "标准双床房", price: 328 },
        { name: "商务大床房", price: 468.8 },
      ],
    },
    conferences: { 明湖国际酒店: [{ name: "三楼宴会厅", price: 3800 }] },
    policyPhotos: [{ name: "12寸塑封合影", price: 15 }],
    policyFees,
  };
}

export const policies = [false, true].flatMap((isNext) =>
  activityTypes.map((type, index) => policyOf(type, index, isNext)),
);

const DOCUMENTS = ["政策文件", "物料样式"];

/** What a policy shows of its rows in `activityAttachments`, by the name of their group. */
const attachmentsOf = (policy: Row, { tables }: Call) =>
  Object.fromEntries(
    DOCUMENTS.map((name, index) => [
      name,
      tables.activityAttachments
        .filter(
          (row) => row["applyId"] === policy["id"] && row["policyAttachGroupId"] === `documents${index + 1}`,
        )
        .map((row) => ({ type: "jpg", fileName: row["url"].replace(/^.*\//, ""), ...row })),
    ]),
  );

export const policyAttachments = policies.flatMap(({ id: applyId }) => [
  {
    ...{ id: `${applyId}-paper`, applyId, policyAttachGroupId: "documents1" },
    ...{ fileName: "活动政策（正式版）.pdf", url: "/group1/M00/01/policy2024.pdf", type: "pdf" },
  },
  ...["背景板", "桌卡", "签到墙", "易拉宝", "邀请函"].map((name, index) => ({
    ...{ id: `${applyId}-picture${index + 1}`, applyId, policyAttachGroupId: "documents2", type: "jpg" },
    ...{ fileName: `${name}.jpg`, url: `/standin/picture/${index + 3}/${encodeURIComponent(name[0]!)}.svg` },
  })),
]);

/** The application's form and the summary's read different fields of this reply. */
function policyOfDay({ query, tables }: Call) {
  const day = toDate(Number(query["beginDate"]) || query["beginDate"] || "").getTime();
  const policy = tables.policies.find(
    ({ policyTypeId, approveStatus, beginDate, endDate }) =>
      policyTypeId === query["policyTypeId"] && approveStatus === 2 && beginDate <= day && day <= endDate,
  );
  if (!policy) return ok({});
  const { id, policyTopic, merTopic, merTarget } = policy;
  const tracking = { trackBeginDate: day, trackEndDate: day + 30 * DAY };
  return ok({ id, policyBaseId: id, policyTopic, merTopic, merTarget, ...tracking });
}

function feePerPerson({ query, tables }: Call) {
  const standards: Row[] =
    tables.policies.find(({ id }) => id === query["policyBaseId"])?.["policyInvestments"] ?? [];
  return ok(standards.find(({ placeTypeId }) => placeTypeId === query["placeTypeId"])?.["feePerPerson"] ?? 0);
}

declare module "#standin/engine" {
  interface Tables {
    policies: Row[];
  }
}

provide({
  tables: { policies },
  services: [
    list("HTTP_ACT_GETPOLICYBASE", "policies", {
      only: ({ approveStatus }) => approveStatus === 2,
      row: ({ id, billCode, name }) => ({ id, code: billCode, name }),
    }),
    detail("HTTP_ACT_POLICYDETAIL", "policies", {
      row: (policy, call) => ({ ...policy, attachments: attachmentsOf(policy, call) }),
    }),
    service("HTTP_ACT_GETPOLICY", policyOfDay),
    service("HTTP_ACT_GETFRRPERPERSON", feePerPerson),
  ],
  bills: activityTypes.map(({ policyProcess: process, policyTypeName: name }) => ({
    process,
    name,
    table: "policies" as const,
    stateField: "approveStatus",
    about: (policy: Row) => policy["merTopic"],
    submitted: (policy: Row) =>
      policy["processDefinitionKey"] === process ? { by: "sales", code: policy["billCode"] } : undefined,
  })),
});
