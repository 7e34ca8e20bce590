/** Bills that change targets. Once a bill has passed, its new values are the targets. */
import { STATE } from "#standin/approvalFlow";
import {
  holders,
  type Kind,
  PAYBACK,
  paybackTargets,
  SALES,
  saleTargets,
  sum,
  THIS_RANGE,
} from "#standin/areas/targets/data";
import { persons } from "#standin/data/organization";
import { dateTime, dayMs } from "#standin/data/random";
import { type Call, detail, type Row, save, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged } from "#standin/query";
import { ok } from "#standin/reply";

declare module "#standin/engine" {
  interface Tables {
    saleApplies: Row[];
    returnmoyApplies: Row[];
  }
}

const KINDS = [
  {
    targets: SALES,
    seeds: saleTargets,
    table: "saleApplies",
    prefix: "sale",
    totals: ["saleYearRangeValue", "updateYearRangeValue"],
    step: 20,
    process: "customer_sale_target",
    name: "销售目标调整",
    unit: "",
    code: "XLTZ",
    tile: ["211", "销量目标调整", "pages/targadjustment"],
    deleteKey: "id",
  },
  {
    targets: PAYBACK,
    seeds: paybackTargets,
    table: "returnmoyApplies",
    prefix: "returnmoy",
    totals: ["returnmoyYearrangeValue", "updateYearrangeValue"],
    step: 0.5,
    process: "returnmoy_apply",
    name: "回款目标调整",
    unit: "万元",
    code: "HKTZ",
    tile: ["215", "回款目标调整", "pages/returnTargetAdjustment"],
    deleteKey: "Id",
  },
] as const;
type BillKind = (typeof KINDS)[number];

const BILLS: [applicant: string, state: number, remark: string][] = [
  ["021201011", STATE.running, "客户新增两家团购单位，旺季目标上调。"],
  ["021201011", STATE.free, "宴席订单增加"],
  ["021201011", STATE.passed, "新店开业，追加目标"],
  ["021201011", STATE.rejected, ""],
  ["021201012", STATE.running, "片区调整后重新分配"],
];

const codeOf = (kind: BillKind, index: number) =>
  `${kind.code}${new Date().getFullYear()}${String(index + 1).padStart(4, "0")}`;

function seedBills(kind: BillKind): Row[] {
  const { prefix, targets, totals, step } = kind;
  return BILLS.map(([code, state, remark], index) => {
    const applicant = persons.find((person) => person.code === code)!;
    const own = holders.filter(({ ownerId }) => ownerId === applicant.id).map(({ id }) => id);
    const lines = kind.seeds
      .filter(({ customerId }) => own.includes(customerId))
      .slice(index * 7, index * 7 + 2);
    const items = lines.map((line) => {
      // The targets already hold the values of a bill that has passed.
      const before = line[targets.value] - (state === STATE.passed ? step : 0);
      return {
        ...line,
        id: `item-${line["id"]}`,
        [`${prefix}StandardContentId`]: line["id"],
        [targets.value]: before,
        updateRangeValue: before + step,
        updateAgreeValue: line["agreeValue"],
      };
    });
    return {
      id: `${prefix}Apply${index + 1}`,
      applyCode: codeOf(kind, index),
      marrkId: applicant.id,
      marrkName: applicant.name,
      [`${prefix}TargetRangeId`]: THIS_RANGE,
      [`${prefix}TargetRangeYear`]: String(new Date().getFullYear()),
      [`${prefix}ApplyItems`]: items,
      [totals[0]]: sum(items, targets.value),
      [totals[1]]: sum(items, "updateRangeValue"),
      remark,
      state,
      creationTime: dayMs(-1 - index * 3, 10),
    };
  });
}

const FILTERS = {
  customerIds: "customerId",
  productGroupIds: "productGroupId",
  brandIds: "productBrandId",
  productLine: "productLineId",
  months: "month",
};

/** A filter on a field that this kind of line doesn't have lets it through. */
const matches = (line: Row, filter: Row): boolean =>
  Object.entries(FILTERS).every(
    ([key, field]) => !filter[key]?.length || !(field in line) || filter[key].includes(String(line[field])),
  );

/** A salesman's own; a manager's are those of his area. */
function targetsOf(kind: Kind, { tables, body, user }: Call) {
  const isSalesman = user["posts"][0].role === "salesman";
  const ids = holders
    .filter(({ ownerId, marketCode }) =>
      isSalesman ? ownerId === user["person"].id : marketCode.startsWith(user["posts"][0].area),
    )
    .map(({ id }) => id);
  const found = tables[kind.table].filter(
    (line) =>
      line["saleTargetRangeId"] === body["saleTargetRangeId"] &&
      ids.includes(line["customerId"]) &&
      matches(line, body),
  );
  return ok(paged(found, { page: body["page"], size: body["size"] }));
}

/** All that is answered to a save. */
const savedBill = ({ id, applyCode }: Row): Row => ({ id, applyCode });

for (const kind of KINDS) {
  const { table, prefix, targets, totals } = kind;
  const base = `reze-sales-target/app/${prefix}-apply` as const;
  const itemsOf = (bill: Row): Row[] => bill[`${prefix}ApplyItems`];
  const own = ({ tables, user }: Call) =>
    tables[table]
      .filter(({ marrkId }) => marrkId === user["person"].id)
      .sort((a, b) => b["creationTime"] - a["creationTime"]);

  const listBills = (call: Call) => {
    const { startDate = "", endDate = "9999", page, size } = call.body;
    const isInTime = ({ creationTime }: Row) =>
      dateTime(creationTime) >= startDate && dateTime(creationTime) < endDate;
    const found = own(call).filter(
      (bill) => isInTime(bill) && itemsOf(bill).some((item) => matches(item, call.body)),
    );
    return ok(paged(found, { page, size }).content);
  };

  const searchBills = (call: Call) => {
    const textsOf = (bill: Row): string[] => [
      bill["applyCode"],
      ...itemsOf(bill).map(({ customerName }) => customerName),
    ];
    return ok(own(call).filter((bill) => textsOf(bill).some((text) => text.includes(call.query["keyword"]))));
  };

  const [id, name, url] = kind.tile;
  provide({
    tables: { [table]: seedBills(kind) },
    services: [
      service(`POST ${base}/staff-apply-content`, listBills),
      service(`${base}/staff-apply-search`, searchBills),
      detail(`${base}/get-detail`, table),
      save(`${base}/submit`, table, {
        fresh: ({ tables }) => ({ state: STATE.free, applyCode: codeOf(kind, 100 + tables[table].length) }),
        row: savedBill,
      }),
      save(`${base}/app-update`, table, { row: savedBill }),
      service(`${base}/delete`, ({ tables, query }) => {
        tables[table] = tables[table].filter((bill) => bill["id"] !== query[kind.deleteKey]);
        return ok();
      }),
      service(`POST reze-sales-target/app/${prefix}-man-apply/staff-apply-sale-content`, (call) =>
        targetsOf(targets, call),
      ),
    ],
    tiles: [
      {
        id,
        name,
        url,
        icon: "icon-workbench_apply",
        sections: { salesman: "办公", manager: "目标与分析" },
      },
    ],
    bills: [
      {
        process: kind.process,
        name: kind.name,
        table,
        about: (bill) =>
          `${itemsOf(bill).length} 条目标由 ${bill[totals[0]]} 调整为 ${bill[totals[1]]}${kind.unit}`,
        submitted: (bill) => ({
          by: persons.find((person) => person.id === bill["marrkId"])!.userId,
          code: bill["applyCode"],
        }),
        settle: (bill, state, tables) => {
          if (state !== STATE.passed) return;
          for (const item of itemsOf(bill)) {
            const line = tables[targets.table].find(
              (one) => one["id"] === item[`${prefix}StandardContentId`],
            );
            if (line)
              Object.assign(line, {
                [targets.value]: item["updateRangeValue"],
                agreeValue: item["updateAgreeValue"],
              });
          }
        },
      },
    ],
  });
}
