/** The four types of activity, each with its policy type, its summary type and their components. */
import { list, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

const type = (code: string, name: string, policyProcess: string, apply: string, sum: string) => ({
  id: `applyType${code}`,
  code,
  name,
  isEnable: 1,
  ...{ policyTypeId: `policyType${code}`, policyTypeCode: code, policyTypeName: `${name}政策` },
  ...{ sumTypeId: `sumType${code}`, sumTypeCode: code, sumTypeName: `${name}总结` },
  policyProcess,
  applyComponents: apply.split(" ").map((number) => `apply${number}`),
  sumComponents: sum.split(" ").map((number) => `sum${number}`),
});

// biome-ignore format: one row a line
export const activityTypes = [
  type("20", "二级经销商会议", "mer_policy_secondary_conference", "08 01 03 06 04 05", "10 01 03 06 09 07 08 13 04 05"),
  type("10", "团购品鉴会", "mer_policy_senior_conference", "08 01 06 07 04 05", "10 01 06 09 07 08 04 05"),
  type("30", "专项活动", "mer_policy_village", "08 01 02 03 06 04 05", "10 01 02 03 06 04 05"),
  type("40", "回厂游", "mer_policy_visit_factory", "08 01 06 07 04 05", "10 01 07 08 09 13 04 05"),
];

export type ActivityType = (typeof activityTypes)[number];

/** How applications, policies and summaries name their types. */
export const typeFields = (type: ActivityType) => ({
  ...{ applyTypeId: type.id, applyTypeCode: type.code, applyTypeName: type.name },
  ...{ policyTypeId: type.policyTypeId, policyTypeCode: type.policyTypeCode },
  ...{ policyTypeName: type.policyTypeName, sumTypeId: type.sumTypeId },
  ...{ sumTypeCode: type.sumTypeCode, sumTypeName: type.sumTypeName },
});

export const placeTypes = ["本地酒店", "景区酒店", "本地会场", "景区会场"].map((name, index) => ({
  id: `placeType${index + 1}`,
  code: `0${index + 1}`,
  name,
  custDoc: { id: "archive-placeType", code: "placeType", name: "地点类型" },
  isEnable: 1,
}));

export const placeTypeFields = ({ id, code, name }: Row) => ({
  placeTypeId: id,
  placeTypeCode: code,
  placeTypeName: name,
});

declare module "#standin/engine" {
  interface Tables {
    activityTypes: Row[];
  }
}

provide({
  tables: { activityTypes },
  rows: { archives: placeTypes },
  services: [
    list("POST HTTP_ACT_ACTTYPE", "activityTypes"),
    service("HTTP_ACT_GETAPPLYCOMPONENT", ({ query, tables }) => {
      const type = tables.activityTypes.find(({ id }) => id === query["applyTypeId"]);
      return ok((type?.["applyComponents"] ?? []).map((code: string) => ({ applyComponentCode: code })));
    }),
    service("reze-act/mer/sum-types/get-detail", ({ query, tables }) => {
      const type = tables.activityTypes.find(({ sumTypeId }) => sumTypeId === query["sumTypeId"]);
      const codes: string[] = type?.["sumComponents"] ?? [];
      return ok({ compTemplateList: codes.map((code) => ({ sumComponentCode: code })) });
    }),
  ],
});
