/** The promotion goods of applications. The policy's goods are offered until the application has stored its own. */
import { FloatCalc } from "#core/numbers";
import { activities } from "#standin/areas/activities/data";
import { policyPromItems } from "#standin/areas/activities/policies";
import { organizations } from "#standin/data/organization";
import { type Call, nextId, type Row, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";
import { totalOf } from "#standin/totals";

const { id: requireOrgId, code: requireOrgCode, name: requireOrgName } = organizations[0]!;

const offered = policyPromItems.map((item) => ({
  ...item,
  ...{ id: null, merApplyId: null, dr: 0, estimateAmount: null, estimateTotalFee: null, outboundAmount: 0 },
  ...{ requireOrgId, requireOrgCode, requireOrgName },
}));

const activityGoods = activities.flatMap(({ id: merApplyId }) =>
  offered.map((item, index) => {
    const estimateAmount = [10, 40, 6][index]!;
    const estimateTotalFee = FloatCalc.mult(item.price, estimateAmount);
    return { ...item, id: `${merApplyId}-${item.goodsId}`, merApplyId, estimateAmount, estimateTotalFee };
  }),
);

export const goodsOf = (tables: Tables, applyId: unknown): Row[] =>
  tables.activityGoods.filter(({ merApplyId }) => merApplyId === applyId);

function saveGoods({ body, tables }: Call) {
  for (const { persistStatus, ...sent } of Object.values<Row>(body)) {
    if (persistStatus === "new") tables.activityGoods.push({ ...sent, id: nextId("promItem") });
    else Object.assign(tables.activityGoods.find(({ id }) => id === sent["id"]) ?? {}, sent);
  }
  return ok(null);
}

/** The ERP form reports what it has claimed, by the id of each row. */
function addClaimed({ body, tables }: Call) {
  for (const row of tables.activityGoods.filter(({ id }) => id in body))
    row["outboundAmount"] = FloatCalc.add(row["outboundAmount"], Number(body[row["id"]]) || 0);
  return {};
}

declare module "#standin/engine" {
  interface Tables {
    activityGoods: Row[];
  }
}

provide({
  tables: { activityGoods },
  services: [
    service("HTTP_ACT_PROM_INIT", ({ query, tables }) => {
      const stored = goodsOf(tables, query["applyId"]);
      return ok(stored.length ? stored : offered);
    }),
    service("POST reze-act/mer/apply-prom-items/batch-save", saveGoods),
    service("POST reze-act/mer/apply-prom-items/apply-num-writeback", addClaimed),
    service("reze-act/mer/apply-prom-items/get-statistics", ({ query, tables }) => {
      const rows = goodsOf(tables, query["applyId"]).filter(({ estimateAmount }) => Number(estimateAmount));
      return ok([totalOf(rows, "estimateTotalFee"), totalOf(rows, "estimateAmount"), rows.length]);
    }),
  ],
});
