/** Entering targets, and the region manager's publishing of them. */
import {
  emptyLines,
  holders,
  type Kind,
  lineId,
  MONTHS,
  PAYBACK,
  paybackTargets,
  ranges,
  SALES,
  saleTargets,
} from "#standin/areas/targets/data";
import { ROLES } from "#standin/data/accounts";
import { type Call, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";
import type { Where } from "#standin/routing";

declare module "#standin/engine" {
  interface Tables {
    saleTargets: Row[];
    paybackTargets: Row[];
    /** One for each kind of target and range. */
    targetReleases: Row[];
  }
}

/** Head office has released last year's targets. */
const targetReleases = [SALES, PAYBACK].flatMap(({ table }) =>
  ranges.map(({ id }, index) => ({
    table,
    rangeId: id,
    isPublish: index ? 0 : 1,
    billMarketStatus: index ? "01" : "06",
  })),
);

export const releaseOf = (kind: Kind, { tables, params }: Call): Row =>
  tables.targetReleases.find(
    ({ table, rangeId }) => table === kind.table && rangeId === params["saleTargetRangeId"],
  ) ?? {};

function linesOf(kind: Kind, { tables, body }: Call): Row[] {
  const holder = holders.find(({ id }) => id === (body["customerId"] ?? body["blankMarketId"]));
  const stored = new Map(tables[kind.table].map((line) => [line["id"], line]));
  return holder
    ? emptyLines(kind, holder, body["saleTargetRangeId"]).map((line) => stored.get(lineId(line)) ?? line)
    : [];
}

function salesByMonth(call: Call) {
  const productGropResult: Row = {};
  for (const line of linesOf(SALES, call)) {
    productGropResult[line["month"]] ??= {};
    const groups = productGropResult[line["month"]];
    groups[line["productGroupId"]] ??= { saleStandardContentDtos: [] };
    groups[line["productGroupId"]].saleStandardContentDtos.push(line);
  }
  return ok({ productGropResult });
}

function paybackByProduct(call: Call) {
  const lines = linesOf(PAYBACK, call);
  return ok(
    PAYBACK.products.map(({ productLineId, productLineName }) => ({
      productLineName,
      months: lines
        .filter((line) => line["productLineId"] === productLineId)
        .map((line) => ({ ReturnmoyStandardContentDtos: [line] })),
    })),
  );
}

const saves = (where: Where, kind: Kind, field?: string) =>
  service(where, ({ tables, body }) => {
    const sent: Row[] = field ? body[field] : Object.values(body);
    const ids = new Set(sent.map(lineId));
    tables[kind.table] = [
      ...tables[kind.table].filter(({ id }) => !ids.has(id)),
      ...sent.map((line) => ({ ...line, id: lineId(line) })),
    ];
    return ok({ 1: "保存成功" });
  });

const publishes = (where: Where, kind: Kind, isPublish: number) =>
  service(where, (call) => {
    const release = releaseOf(kind, call);
    if (release["billMarketStatus"] === "06") return ok(-1);
    release["isPublish"] = isPublish;
    return ok(1);
  });

const salesStatus = (call: Call) => ok({ contents: releaseOf(SALES, call) });
const paybackStatus = (call: Call) => ok({ mapStatus: releaseOf(PAYBACK, call) });

provide({
  tables: { saleTargets, paybackTargets, targetReleases },
  services: [
    service("HTTP_SALESTARGETS_YEAR", () => ok(ranges)),
    service("HTTP_SALESTARGETS_GETALLMONTHS", () => ok(MONTHS)),

    service("POST HTTP_SALESTARGETS_DETAILESLISTMARRK", salesByMonth),
    service("POST HTTP_SALESTARGETS_DETAILESLIST", salesByMonth),
    service("POST HTTP_SALESTARGETS_CHARGEMARKETQUERY", salesByMonth),
    saves("POST HTTP_SALESTARGETS_DETAILESSAVE", SALES),
    saves("POST HTTP_SALESTARGETS_SALETARGETCREATE", SALES, "saleStandardContents"),
    saves("POST HTTP_SALESTARGETS_SALETARGETUPDATE", SALES, "saleStandardContents"),
    service("HTTP_SALESTARGETS_GETISPUBLISH", salesStatus),
    service("HTTP_SALESTARGETS_GETISPUBLISHBYCUSTOMERID", salesStatus),
    service("HTTP_SALESTARGETS_GETISPUBLISHBYMARKETID", salesStatus),
    publishes("HTTP_SALESTARGETS_MARKETPUBLISH", SALES, 1),
    publishes("HTTP_SALESTARGETS_MARKETWITHDRAW", SALES, 0),
    service("POST HTTP_SALESTARGETS_REPORTED", () => ok()),

    service("POST HTTP_SALESTARGETS_RETURNQUERYCUSTOMERSALETARGETMARK", paybackByProduct),
    service("POST HTTP_SALESTARGETS_RETURNQUERYCUSTOMERSALETARGET", paybackByProduct),
    service("POST HTTP_SALESTARGETS_RETURNSALETARGETQUERY", paybackByProduct),
    saves("POST HTTP_SALESTARGETS_RETURNSALEMARKETTARGESAVE", PAYBACK),
    saves("POST HTTP_SALESTARGETS_RETURNSALTARGETQUERY", PAYBACK, "returnmoyStandardContentDtos"),
    saves("POST HTTP_SALESTARGETS_RETURNSALETARGETUPDATE", PAYBACK, "returnmoyStandardContentDtos"),
    service("HTTP_SALESTARGETS_RETURNGETISPUBLISH", paybackStatus),
    service("HTTP_SALESTARGETS_RETURNGETISPUBLISHBYCUSTOMERID", paybackStatus),
    service("HTTP_SALESTARGETS_RETURNGETISPUBLISHBYMARKETID", paybackStatus),
    publishes("HTTP_SALESTARGETS_RETURNMARKETPUBLISH", PAYBACK, 1),
    publishes("HTTP_SALESTARGETS_RETURNMARKETWITHDRAW", PAYBACK, 0),
  ],
  tiles: [
    {
      id: "210",
      name: "销量目标",
      icon: "icon-workbench_target",
      url: "pages/saletargreportMarket",
      urlOfRole: {
        [ROLES.salesman.roleId]: "pages/targreport",
        [ROLES.representative.roleId]: "pages/targreport",
        [ROLES.regionManager.roleId]: "pages/saletargreportlarge",
        // Targets are entered and reported for market areas, and the head of a unit has none.
        [ROLES.salesManager.roleId]: "",
      },
      sections: { salesman: "办公" },
    },
    {
      id: "214",
      name: "回款目标",
      icon: "icon-workbench_payback",
      url: "pages/returnTarget",
      // The page shows nothing to other roles.
      urlOfRole: {
        [ROLES.salesManager.roleId]: "",
        [ROLES.representative.roleId]: "",
        [ROLES.officeHead.roleId]: "",
      },
      sections: { salesman: "办公" },
    },
  ],
});
