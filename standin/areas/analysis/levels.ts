/** The totals of the analysis home, the organisation levels below each, and the activity statistics. */
import { activities, askedDays, purchases } from "#standin/areas/analysis/subjects";
import { bottleCaps, terminals } from "#standin/data/fieldwork";
import {
  type Days,
  daysOf,
  type Measure,
  ownArea,
  type Place,
  parts,
  percentOf,
  placeOf,
  placesBelow,
  portion,
  standing,
  total,
} from "#standin/data/figures";
import { brands } from "#standin/data/goods";
import { type Call, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";
import type { Where } from "#standin/routing";

interface Item {
  id: string;
  name: string;
  unit: string;
  measure: Measure;
}
type Items = (days: Days) => Item[];

const capItems: Items = (days) =>
  parts(
    bottleCaps(days),
    brands.slice(0, 4).map(({ name }) => name),
  ).map((part) => ({ ...part, id: part.name, unit: "个" }));

const activityItems: Items = (days) =>
  ["陈列奖励", "企业团购", "新品品鉴"].map((name, index) => {
    const id = `activityType0${index + 1}`;
    return { id, name, unit: "场", measure: activities(days, id) };
  });

const stockItems: Items = (days) => {
  const bought = purchases(days);
  return [
    { id: "purchase", name: "进货", unit: "箱", measure: bought },
    { id: "sale", name: "销售", unit: "箱", measure: portion(bought, "终端销售(箱)", 0.9) },
    {
      id: "stock",
      name: "库存",
      unit: "箱",
      measure: (customer) => standing("库存", 25 * terminals(customer))(customer),
    },
  ];
};

const organizationType = ({ kind }: Place): number => ["unit", "region", "branch", "city"].indexOf(kind) + 2;

const totals = (where: Where, items: Items) =>
  service(where, (call) => {
    const analysisIndexs = items(askedDays(call)).map(({ measure, ...item }) => ({
      ...item,
      actTypeName: item.name,
      value: total(ownArea(call.user), measure),
    }));
    return ok({ analysisIndexs });
  });

const level = (where: Where, items: Items) =>
  service(where, (call: Call) => {
    const { busiProperty = {}, analysisOrgDto } = call.body;
    const item = items(askedDays(call)).find(({ id }) => id === (busiProperty.id ?? busiProperty.applyType));
    const below = placesBelow(placeOf(analysisOrgDto?.id) ?? ownArea(call.user));
    const rowOf = (place: Place, { name, unit, measure }: Item) => ({
      ...{ id: place.id, name: place.name, organizationType: organizationType(place) },
      ...{ itemName: name, unit, value: total(place, measure) },
    });
    return ok({
      manageRange: { busiProperty },
      analysisIndexs: item ? below.map((place) => rowOf(place, item)) : [],
    });
  });

function activityStat(place: Place, dateType: string) {
  const detail = activityItems(daysOf(dateType)).map(({ name, measure }, index) => {
    const planNum = total(place, measure);
    const finishNum = planNum - total(place, portion(measure, `${name}未完成`, [0.08, 0.2, 0.35][index]!));
    return { applyTypeName: name, planNum, finishNum, completionRate: `${percentOf(finishNum, planNum)}%` };
  });
  const own =
    place.kind === "unit" ? { organizationName: place.name } : { marketId: place.id, marketName: place.name };
  return { organizationId: place.kind === "city" ? "" : `org${place.code.slice(0, 4)}`, ...own, detail };
}

provide({
  services: [
    service("HTTP_ANALYSIS_MARKETAREAGROUP", ({ query }) => {
      const place = placeOf(query["id"]);
      return ok({
        personMarkets: place ? [{ id: place.id, organizationType: organizationType(place) }] : [],
      });
    }),
    totals("POST HTTP_ANALYSIS_TERMINALACTIVE_BOTTLEGETTOTALNUM", capItems),
    level("POST HTTP_ANALYSIS_TERMINALACTIVE_BOTTLEGETONELEVELNUM", capItems),
    level("POST HTTP_ANALYSIS_TERMINALACTIVE_BOTTLEGETCHILDLEVELNUM", capItems),
    totals("POST HTTP_ANALYSIS_TERMINALACT_ACTGETTOTALNUM", activityItems),
    level("POST HTTP_ANALYSIS_TERMINALACT_ACTGETONELEVELNUM", activityItems),
    level("POST HTTP_ANALYSIS_TERMINALACT_ACTGETCHILDLEVELNUM", activityItems),
    totals("POST HTTP_ANALYSIS_TERMINALSALE_PUSCHARSALE", stockItems),
    level("POST HTTP_ANALYSIS_TERMINALSALE_PUSCHARSALE_GETONELEVELNUM", stockItems),
    level("POST HTTP_ANALYSIS_TERMINALSALE_PUSCHARSALE_GETCHILDLEVELNUM", stockItems),

    service("HTTP_ACT_INDEXSTAT", ({ query, user }) => ok(activityStat(ownArea(user), query["dateType"]))),
    service("HTTP_ACT_CHILDSTAT", ({ query, user }) =>
      ok(placesBelow(ownArea(user)).map((place) => activityStat(place, query["dateType"]))),
    ),
  ],
});
