/** Demand plans. Only the salesmen's are stored: a branch's or a region's is the sum of the submitted ones below it. */
import { isAmong } from "#standin/areas/erp/gateway";
import { BASES, isWanted, materialsOf } from "#standin/areas/plans/materials";
import { TRADE, weeks } from "#standin/areas/plans/periods";
import { ROLES } from "#standin/data/accounts";
import { departments, persons } from "#standin/data/organization";
import { Chance } from "#standin/data/random";
import { type Call, type Row, type Service, save, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged } from "#standin/query";
import { ok, refuse } from "#standin/reply";
import { totalOf } from "#standin/totals";

/**
 * Seeds six weeks of plans for the salesmen of one region and registers the services that list,
 * submit, draft and save plans. The demandPlans table holds the salesmen's plans with their own
 * state, while submittedPlans holds just the ids of submitted branch and region plans. Upper plans
 * are computed anew on each request: plansAt and partsOf call each other down to depth 0 and add
 * up what is submitted below. Submitting a plan therefore makes it count one level up, and a
 * submitted plan above locks those it sums.
 */
const chance = new Chance(2510);
/**
 * plansAt sums these fields and checkedSave checks them. A further field must also be written into
 * seededPlan and create, which spell the names out.
 */
const QUANTITIES = ["plannumWeek", "plannumMonth", "plannumSeason"];
const REGION = "021201";
const DEMO_SALESMAN = "021201011";

/** An owner's code starts with the code of the department above it: region, branch, salesman. */
const LEVELS = [
  { name: "salesmans", lines: "planmaintainSalesmanB", digits: 9, drill: "" },
  { name: "branchs", lines: "planmaintainBranchB", digits: 8, drill: "querySalesman" },
  { name: "regions", lines: "planmaintainRegionB", digits: 6, drill: "queryBranch" },
] as const;

/**
 * A unit's code that is one digit short also matches, so owner 021201 finds a person coded 021201
 * or 0212010. Somebody must match, since headOf reads the name straight away.
 */
export const personOf = (code: string) =>
  persons.find((one) => one.code === code || one.code === `${code}0`)!;
/**
 * Eight digits name the branch, so salesman 021201011 leads to department 02120101.
 */
export const departmentOf = (code: string) => departments.find((one) => one.code === code.slice(0, 8))!;

/**
 * Reads nothing but planWeek from week, so plansAt can pass a whole plan there. The code joins the
 * digits of the week without the first two, the base's position in BASES counted from 1, and the
 * owner from the fifth digit on: 021201011 ends in 01011. checkedSave relies on this code to tell
 * plans apart.
 */
const headOf = (owner: string, base: string, week: Row): Row => ({
  ...weeks.find(({ planWeek }) => planWeek === week["planWeek"]),
  owner,
  code: `YH${week["planWeek"].replace(/\D/g, "").slice(2)}${Object.keys(BASES).indexOf(base) + 1}${owner.slice(4)}`,
  creator: personOf(owner).name,
  producebaseCode: base,
  producebaseName: BASES[base],
  pkOrgCode: base,
});

/**
 * Cutting the owner gives the id of the plan above: plan021201011-1201 and its week become
 * plan02120101-1201 with the same week. Parts find their sum this way, without a stored link.
 */
const idOf = (owner: string, { producebaseCode, planWeek }: Row): string =>
  `plan${owner}-${producebaseCode}-${planWeek}`;

function seededPlan(owner: string, base: string, week: Row, isOpen: boolean): Row {
  const head = headOf(owner, base, week);
  const id = idOf(owner, head);
  const planmaintainSalesmanB = materialsOf(base)
    .slice(0, chance.whole(3, 5))
    .map((material, index) => {
      const plannumWeek = chance.whole(2, 30) * 10;
      // A draw of 7 gives 70 for the week, 280 for the month and 840 for the season.
      const later = { plannumMonth: plannumWeek * 4, plannumSeason: plannumWeek * 12 };
      return { id: `${id}-${index}`, ...material, plannumWeek, ...later, isOEM: Number(index === 2), dr: 0 };
    });
  return { id, ...head, substateCode: isOpen ? "0" : "1", planmaintainSalesmanB };
}

/** This week the demo salesman has still to plan for the first base, and to submit for the second. */
const demandPlans = persons
  .filter(({ code, postName }) => code.startsWith(REGION) && postName === "业务员")
  .flatMap(({ code }) =>
    weeks.slice(0, 6).flatMap((week, age) => {
      const isOpen = age === 0 && code === DEMO_SALESMAN;
      // Leaving out base 1 keeps its code free, so that a new plan for it does not count as a twin
      // in checkedSave.
      return (isOpen ? ["1201"] : ["1", "1201"]).map((base) => seededPlan(code, base, week, isOpen));
    }),
  );

/** The ids of the branches' and regions' plans that are submitted: at first, those of past weeks. */
const submittedPlans = [
  ...new Set(
    demandPlans
      .filter(({ planWeek }) => planWeek !== weeks[0]!.planWeek)
      .flatMap((plan) => LEVELS.slice(1).map(({ digits }) => idOf(plan["owner"].slice(0, digits), plan))),
  ),
].map((id) => ({ id }));

declare module "#standin/engine" {
  interface Tables {
    demandPlans: Row[];
    /**
     * A row has just an id, and its presence alone means submitted.
     */
    submittedPlans: Row[];
  }
}

/**
 * Groups come in the order in which their keys first appear, and rows keep their order. No group
 * is empty, which plansAt needs when it takes the first part.
 */
export const groupsOf = (rows: Row[], keyOf: (row: Row) => string): [string, Row[]][] =>
  [...new Set(rows.map(keyOf))].map((key) => [key, rows.filter((row) => keyOf(row) === key)]);

/** The submitted plans of the level below, by the id of the plan that sums them. */
const partsOf = (depth: number, tables: Tables) =>
  groupsOf(
    plansAt(depth - 1, tables).filter(({ substateCode }) => substateCode !== "0"),
    (plan) => idOf(plan["owner"].slice(0, LEVELS[depth]!.digits), plan),
  );

/**
 * Depth 0 returns the stored rows themselves, so changeState can write to them. Higher levels
 * return fresh objects, and a change made to one of those would be lost. An upper plan exists only
 * while at least one plan below it is submitted.
 */
function plansAt(depth: number, tables: Tables): Row[] {
  if (depth === 0) return tables.demandPlans;
  const { lines, digits } = LEVELS[depth]!;
  return partsOf(depth, tables).map(([id, parts]) => {
    const [first] = parts as [Row];
    const below = parts.flatMap((part) => part[LEVELS[depth - 1]!.lines]);
    // Lines of the same material are merged: two salesmen with 70 and 50 for the week give the
    // branch 120. The first line lends its other fields, so id, headId and the sums must come
    // after the spread to replace that line's own values.
    return {
      id,
      ...headOf(first["owner"].slice(0, digits), first["producebaseCode"], first),
      substateCode: tables.submittedPlans.some((one) => one["id"] === id) ? "1" : "0",
      [lines]: groupsOf(below, ({ cmaterialId }) => cmaterialId).map(([material, same]) => ({
        ...same[0],
        id: `${id}-${material}`,
        headId: id,
        ...Object.fromEntries(QUANTITIES.map((field) => [field, totalOf(same, field)])),
      })),
    };
  });
}

const businessError = (message: string) => ({ code: 501, message, businessExceptionMsg: message });

function levelServices({ name, lines, digits, drill }: (typeof LEVELS)[number], depth: number): Service[] {
  const family = `${TRADE}/planmaintain-${name}` as const;
  // For a user coded 021201011 the owner is 021201011, 02120101 or 021201, depending on the level.
  const own = ({ tables, user }: Call) =>
    plansAt(depth, tables).filter(({ owner }) => owner === user["person"].code.slice(0, digits));
  // Searching among the user's own plans makes another owner's id count as not found.
  const planOf = (call: Call, id: string) => own(call).find((plan) => plan["id"] === id);

  // Newest week first, then by code. The lines are blanked on a copy, so the stored plan keeps
  // them.
  function list(call: Call) {
    const { query } = call;
    const heads = own(call)
      .filter((plan) => isAmong(plan["producebaseCode"], query["search_EQ_producebase"]))
      .filter((plan) => isAmong(plan["planPeriodId"], query["search_EQ_planPeriod.id"]))
      .filter((plan) => isAmong(plan["planWeek"], query["search_EQ_planWeek"]))
      .sort((a, b) => b["planWeek"].localeCompare(a["planWeek"]) || a["code"].localeCompare(b["code"]))
      .map((plan) => ({ ...plan, [lines]: undefined }));
    return paged(heads, { page: query["page"], size: 10 });
  }

  const changeState = (state: "0" | "1") => (call: Call) => {
    const { tables, body } = call;
    const plan = planOf(call, body["id"]);
    if (!plan) return businessError("计划不存在或已被删除");
    // A region has no level above, so this is undefined and matches no submitted id.
    const above = LEVELS[depth + 1] && idOf(plan["owner"].slice(0, LEVELS[depth + 1]!.digits), plan);
    // Without this check the sums of a plan already submitted would still change.
    if (tables.submittedPlans.some(({ id }) => id === above))
      return businessError("上级计划已提交，不能再变更");
    // A salesman's state lives on the stored row, an upper plan's in the list of ids. Taking back
    // filters out every entry with the id, so repeated submissions are undone at once.
    if (depth === 0) plan["substateCode"] = state;
    else if (state === "1") tables.submittedPlans.push({ id: plan["id"] });
    else tables.submittedPlans = tables.submittedPlans.filter(({ id }) => id !== plan["id"]);
    return ok({ id: plan["id"] });
  };

  // Shows who is behind one summed line: the submitted lines of that material one level down, each
  // with its planner and department. An unknown headId gives an empty list. Salesmen have an empty
  // drill name and so no such service.
  function drillDown({ tables, body }: Call) {
    const parts = partsOf(depth, tables).find(([id]) => id === body["headId"])?.[1] ?? [];
    return parts.flatMap(({ owner, creator, ...part }) =>
      (part[LEVELS[depth - 1]!.lines] as Row[])
        .filter(({ cmaterialId }) => cmaterialId === body["cmaterialId"])
        .map((line) => ({ ...line, creator, submanName: creator, bedeptName: departmentOf(owner).name })),
    );
  }

  return [
    service(`${family}/app/get-all`, list),
    service(`${family}/detail`, (call) => planOf(call, call.query["id"]) ?? refuse("计划不存在或已被删除")),
    service(`POST ${family}/filter-in-detail`, (call) =>
      (planOf(call, call.body["headId"])?.[lines] ?? []).filter((line: Row) => isWanted(line, call.body)),
    ),
    service(`POST ${family}/submit`, changeState("1")),
    service(`POST ${family}/unsubmit`, changeState("0")),
    ...(drill ? [service(`POST ${family}/${drill}`, drillDown)] : []),
  ];
}

const SALESMEN = `${TRADE}/planmaintain-salesmans` as const;

function templateOf(base: string, { tables, user, body }: Call) {
  const id = `template${base}`;
  // Takes the first match in table order. Its materials are marked as followed, and without a plan
  // the set is empty and nothing is marked.
  const last = tables.demandPlans.find(
    (plan) => plan["owner"] === user["person"].code && plan["pkOrgCode"] === base,
  );
  const followed = new Set(last?.["planmaintainSalesmanB"].map(({ cmaterialId }: Row) => cmaterialId));
  const deliveryplanTemplateB = materialsOf(base)
    .filter((material) => isWanted(material, body))
    .map(({ cmaterialCode, ...material }) => ({
      id: `${id}-${cmaterialCode}`,
      dr: 0,
      deliveryplanTemplateId: id,
      cmaterialcode: cmaterialCode,
      isFollow: followed.has(material["cmaterialId"]),
      ...material,
    }));
  return { id, pkOrgCode: base, deliveryplanTemplateB };
}

/**
 * Stores nothing: it answers with a draft for the first week in the list, with empty quantities,
 * which the client sends back through checkedSave. Lines are built from the base's own materials,
 * so a chosen id that the base lacks is dropped.
 */
function create({ body, user }: Call) {
  const chosen = new Set(body["deliveryplanTemplateB"].map(({ cmaterialId }: Row) => cmaterialId));
  if (chosen.size === 0) return businessError("请至少选择一个商品");
  const planmaintainSalesmanB = materialsOf(body["pkOrgCode"])
    .filter(({ cmaterialId }) => chosen.has(cmaterialId))
    .map((material) => ({
      ...material,
      plannumWeek: null,
      plannumMonth: null,
      plannumSeason: null,
      isOEM: 0,
      dr: 0,
    }));
  const head = headOf(user["person"].code, body["pkOrgCode"], weeks[0]!);
  return { ...head, substateCode: "0", planmaintainSalesmanB };
}

function checkedSave(method: "POST" | "PUT"): Service {
  const saving = save(`${method} ${SALESMEN}`, "demandPlans");
  return service(`${method} ${SALESMEN}`, (call) => {
    const { body, tables } = call;
    // Text that is no number and a missing field become NaN, which fails the comparison just as -1
    // does.
    const isQuantity = (line: Row) => QUANTITIES.every((field) => Number(line[field]) >= 0);
    // Comparing ids lets a PUT keep its own code. Another plan with the same code has the same
    // owner, base and week.
    const isTwin = (plan: Row) => plan["id"] !== body["id"] && plan["code"] === body["code"];
    if (!body["planmaintainSalesmanB"].every(isQuantity))
      return businessError("计划数量必须是不小于 0 的数字");
    return tables.demandPlans.some(isTwin)
      ? businessError("该生产基地本周已有要货计划")
      : saving.answer(call);
  });
}

const places = {
  sections: { salesman: "客户与活动", manager: "目标与分析" },
  // Plans are made in the branches and regions, and the head of a unit has none.
  urlOfRole: { [ROLES.salesManager.roleId]: "" },
};

// flatMap passes each level's index as depth, so LEVELS must stay ordered from salesman up to
// region.
provide({
  tables: { demandPlans, submittedPlans },
  services: [
    ...LEVELS.flatMap(levelServices),
    service(`${SALESMEN}/productdetail`, (call) => templateOf(call.query["pkOrg"], call)),
    service(`POST ${TRADE}/deliveryplan-templates/filter-in-template`, (call) =>
      templateOf(call.body["headId"].replace("template", ""), call),
    ),
    service(`POST ${SALESMEN}/create`, create),
    checkedSave("POST"),
    checkedSave("PUT"),
  ],
  tiles: [
    { id: "213", name: "要货计划", icon: "icon-workbench_plan", url: "pages/deliveryplan", ...places },
    {
      id: "212",
      name: "计划准确率",
      icon: "icon-workbench_dashboard",
      url: "pages/deliveryplantrack",
      ...places,
    },
  ],
});
