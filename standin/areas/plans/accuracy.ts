/** Plan accuracy, worked out from the salesmen's submitted plans so that the levels agree. */
import { isAmong } from "#standin/areas/erp/gateway";
import { isWanted, materialsOf } from "#standin/areas/plans/materials";
import { TRADE, weeks } from "#standin/areas/plans/periods";
import { departmentOf, groupsOf, personOf } from "#standin/areas/plans/plans";
import { Chance } from "#standin/data/random";
import { type Call, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { totalOf } from "#standin/totals";

/** What a salesman planned and what his customers ordered; two goods outside every plan were ordered too. */
function resultsOf({ planmaintainSalesmanB, ...plan }: Row, side: string): Row[] {
  const lines: Row[] = planmaintainSalesmanB;
  const unplanned = materialsOf(plan["producebaseCode"])
    .slice(-2)
    .filter(({ cmaterialId }) => !lines.some((line) => line["cmaterialId"] === cmaterialId));
  return (side === "out" ? unplanned : lines).map((line) => {
    const chance = new Chance(
      Number(plan["owner"]) + Number(line["cmaterialCode"]) * 7 + Number(plan["weekCode"]),
    );
    const planNum = Number(line["plannumWeek"] || 0);
    const orderNum = planNum ? Math.round((planNum * chance.whole(60, 125)) / 100) : chance.whole(5, 40);
    return { ...line, ...plan, baseCode: plan["producebaseCode"], planNum, orderNum };
  });
}

/** The salesman or the department that the query names, else the user's own. */
function scopeOf({ body, user, tables }: Call, digits: number): string {
  const person = tables.persons.find(({ id }) => id === body["personId"]);
  const department = body["deptIdName"] && tables.departments.find(({ id }) => id === body["deptId"]);
  return (person || department || user["person"]).code.slice(0, digits);
}

/** Without a week or a base the query is about last week and the first base. */
const report = (path: string, digits: number, groupOf: (result: Row) => string) =>
  service(`POST ${TRADE}/accuracy/${path}`, (call) => {
    const { body, tables } = call;
    const week = body["planPeriodId"] ? body : weeks[1]!;
    const scope = scopeOf(call, digits);
    const results = tables.demandPlans
      .filter(({ owner, substateCode }) => owner.startsWith(scope) && substateCode !== "0")
      .filter(
        (plan) =>
          plan["planPeriodId"] === week["planPeriodId"] && plan["planWeekCode"] === week["planWeekCode"],
      )
      .filter(({ producebaseCode }) => isAmong(producebaseCode, body["baseCode"] || "1"))
      .flatMap((plan) => resultsOf(plan, body["inOrOut"]))
      .filter((result) => isWanted(result, body));
    return { code: 0, detail: groupsOf(results, groupOf).map(([, same]) => rowOf(same)) };
  });

function rowOf(same: Row[]): Row {
  const [planNum, orderNum] = [totalOf(same, "planNum"), totalOf(same, "orderNum")];
  const { owner } = same[0]!;
  const accuracy = planNum ? Math.max(0, 1 - Math.abs(orderNum - planNum) / planNum) : 0;
  return {
    ...same[0],
    planNum,
    orderNum,
    accuracy: `${Math.round(accuracy * 1000) / 10}%`,
    personName: personOf(owner).name,
    deptName: departmentOf(owner).name,
  };
}

const byGoods = ({ cmaterialCode, baseCode }: Row) => `${cmaterialCode} ${baseCode}`;

provide({
  services: [
    report("salesman", 9, byGoods),
    report("branch", 8, byGoods),
    report("region", 6, byGoods),
    report("drill-into-salesman", 8, ({ owner }) => owner),
    report("drill-into-branch", 6, ({ owner }) => owner.slice(0, 8)),
  ],
});
