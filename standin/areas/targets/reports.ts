/** The target reports. Every level is summed from the entered lines, so the levels agree. */
import {
  areaCode,
  type Holder,
  holders,
  type Kind,
  ownersOf,
  PAYBACK,
  paybackTargets,
  SALES,
  saleTargets,
  sum,
  THIS_RANGE,
} from "#standin/areas/targets/data";
import { releaseOf } from "#standin/areas/targets/entry";
import { marketAreas } from "#standin/data/organization";
import { type Call, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";
import type { Where } from "#standin/routing";

/** Whose targets a request is about. */
type Scope = (call: Call) => Holder[];

const within = (code: string) => holders.filter(({ marketCode }) => marketCode.startsWith(code));
const mine: Scope = ({ user }) => holders.filter(({ ownerId }) => ownerId === user["person"].id);
const inMarket: Scope = ({ params }) =>
  within(areaCode(params["superSaleMarketId"] ?? params["marketAreaId"] ?? params["marketId"]));
const ofPerson: Scope = (call) => inMarket(call).filter(({ ownerId }) => ownerId === call.params["personId"]);

function linesOf(kind: Kind, { tables, params }: Call, found: Holder[]): Row[] {
  const ids = new Set(found.map(({ id }) => id));
  return tables[kind.table].filter(
    ({ saleTargetRangeId, month, customerId }) =>
      saleTargetRangeId === params["saleTargetRangeId"] &&
      ids.has(customerId) &&
      (!params["month"] || month === Number(params["month"])),
  );
}

const sumRow = (kind: Kind, call: Call, { id, name }: Row, found: Holder[]): Row => ({
  id,
  name,
  [kind === SALES ? "saleRangeValue" : "rmRangeValue"]: sum(linesOf(kind, call, found), kind.value),
});

const productSum = (kind: Kind, lines: Row[], { productId }: Row) =>
  sum(
    lines.filter((line) => line["productId"] === productId),
    kind.value,
  );

function byGroup(value: (product: Row) => number | null): [name: string, brands: Row[]][] {
  const names = new Set(SALES.products.map(({ productGroupName }) => productGroupName));
  return [...names].map((name) => [
    name,
    SALES.products
      .filter(({ productGroupName }) => productGroupName === name)
      .map((product) => ({ brandName: product["productBrandName"], saleRangeValue: value(product) })),
  ]);
}

const salesGroups = (scope: Scope) => (call: Call) => {
  const lines = linesOf(SALES, call, scope(call));
  return byGroup((product) => productSum(SALES, lines, product)).map(([productName, brands]) => ({
    productName,
    sum: brands,
  }));
};

const paybackLines = (scope: Scope) => (call: Call) => {
  const lines = linesOf(PAYBACK, call, scope(call));
  return PAYBACK.products.map((product) => ({
    ...product,
    rmRangeValue: productSum(PAYBACK, lines, product),
  }));
};

/** What head office has handed down: near this year's first entries, whatever is entered later. */
function issued(kind: Kind, call: Call, product: Row): number {
  const first = {
    tables: { saleTargets, paybackTargets },
    params: { ...call.params, saleTargetRangeId: THIS_RANGE },
  };
  const entered = productSum(kind, linesOf(kind, first as unknown as Call, inMarket(call)), product) ?? 0;
  const factor = [1.08, 0.94, 1.03][kind.products.indexOf(product) % 3]!;
  return Math.round((entered * factor) / 10) * 10;
}

const holderRows = (kind: Kind, scope: Scope, blankField: string) => (call: Call) => {
  const rows = (isBlank: boolean) =>
    scope(call)
      .filter((holder) => holder.isBlank === isBlank)
      .map((holder) => ({
        ...sumRow(kind, call, holder, [holder]),
        isPublich: releaseOf(kind, call)["isPublish"],
      }));
  return { customer: rows(false), [blankField]: rows(true) };
};

const marketRows = (kind: Kind, call: Call): Row[] =>
  marketAreas
    .filter(({ parentId }) => parentId === call.params["superSaleMarketId"])
    .map((area) => ({
      ...sumRow(kind, call, area, within(area.code)),
      isBlank: within(area.code).every(({ isBlank }) => isBlank),
    }));

function salesMarkets(call: Call) {
  const rows = marketRows(SALES, call);
  return {
    saleMarket: rows.filter(({ isBlank }) => !isBlank),
    blankSaleMarket: rows.filter(({ isBlank }) => isBlank),
  };
}

const salesmen = (kind: Kind) => (call: Call) =>
  ownersOf(inMarket(call)).map(({ id, name }) => ({
    ...sumRow(
      kind,
      call,
      { id: call.params["marketAreaId"], name },
      inMarket(call).filter(({ ownerId }) => ownerId === id),
    ),
    personId: id,
  }));

const report = (where: Where, answer: (call: Call) => unknown) => service(where, (call) => ok(answer(call)));

provide({
  services: [
    report("HTTP_SALESTARGETS_GETSUMPRODUCTGROPSTAFF", salesGroups(mine)),
    report("HTTP_SALESTARGETS_CHARGELIST", holderRows(SALES, mine, "blankMarket")),
    report("POST HTTP_SALESTARGETS_PRODUCTGROUP", salesGroups(inMarket)),
    report("POST HTTP_SALESTARGETS_PRODUCTGROUPRELEASED", (call) =>
      byGroup((product) => issued(SALES, call, product)).map(([productGroupName, content]) => ({
        productGroupName,
        content,
      })),
    ),
    report("POST HTTP_SALESTARGETS_REGIONALMARKET", salesMarkets),
    report(
      "POST HTTP_SALESTARGETS_SUMSALETARGETMARKETIDCUSTOMERGROUP",
      holderRows(SALES, inMarket, "blankSaleMarket"),
    ),
    report("HTTP_SALESTARGETS_SUMSALETARGETSALESMAN", salesmen(SALES)),
    report("HTTP_SALESTARGETS_SUMSALETARGETSALESMANPRODUCT", salesGroups(ofPerson)),
    report(
      "HTTP_SALESTARGETS_SUMSALETARGETSALESMANCUSTORMER",
      holderRows(SALES, ofPerson, "blankSaleMarket"),
    ),

    report("HTTP_SALESTARGETS_RETURNGETSUMPRODUCTGROPSTAFF", paybackLines(mine)),
    report("HTTP_SALESTARGETS_RETURNCHARGELIST", holderRows(PAYBACK, mine, "blankMarket")),
    report("POST HTTP_SALESTARGETS_RETURNSUMSALETARGETPRODUCTGROUP", (call) => [
      { sum: paybackLines(inMarket)(call) },
    ]),
    report("POST HTTP_SALESTARGETS_RETURNSUMSALETARGETPRODUCTGROUPRELEASED", (call) => [
      { content: PAYBACK.products.map((product) => ({ saleRangeValue: issued(PAYBACK, call, product) })) },
    ]),
    report("POST HTTP_SALESTARGETS_RETURNSUMSALETARGETSALEMARKETGROUP", (call) => marketRows(PAYBACK, call)),
    report(
      "POST HTTP_SALESTARGETS_SUMSALETARGETCUSTOMERMARKETIDGROUP",
      holderRows(PAYBACK, inMarket, "blankSaleMarket"),
    ),
    report("HTTP_SALESTARGETS_RETURNGETSUMSTAFF", salesmen(PAYBACK)),
    report("HTTP_SALESTARGETS_RETURNGETSTAFFCONTENTS", paybackLines(ofPerson)),
    report("HTTP_SALESTARGETS_RETURNGETCUSTOMERCONTETN", holderRows(PAYBACK, ofPerson, "blankMarket")),
  ],
});
