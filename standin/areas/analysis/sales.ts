/** Sales and payback against their targets, and the rankings. */
import { buyersIn, lastMonth, periods, type Result } from "#standin/areas/analysis/results";
import { PAYBACK, SALES } from "#standin/areas/targets/data";
import {
  ownPlace,
  type Place,
  percentOf,
  placeOf,
  placesBelow,
  staffOf,
  unitOf,
} from "#standin/data/figures";
import { type Call, type Row, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";
import type { Where } from "#standin/routing";

const GROUPS = [
  { id: "group1", name: "高端产品组", line: "高端酒", brands: ["泉城老窖", "千佛陈酿"] },
  { id: "group2", name: "中端产品组", line: "中端酒", brands: ["泉城特曲", "明湖春"] },
  { id: "group3", name: "光瓶产品组", line: "光瓶酒", brands: ["趵突清香"] },
];

const ratio = (part: number, whole: number): number => (whole ? Math.round((part / whole) * 1e4) / 1e4 : 0);

/** A case weighs about three kilograms. */
const tons = (cases: number): number => (cases * 3) / 1000;

function salesFigures(tables: Tables, place: Place, brands: string[]): Row {
  const before = periods(SALES, tables, place, brands, 1);
  const fields = periods(SALES, tables, place, brands).flatMap(({ done, target }, index) => {
    const period = ["current", "end", "total"][index]!;
    const stem = period === "total" ? period : `${period}Month`;
    return [
      [`${stem}Quantity`, tons(done)],
      [`${stem}Target`, tons(target)],
      [`${period}MonthRapio`, ratio(done, target)],
      [`${period}SumUp`, ratio(done - before[index]!.done, before[index]!.done)],
    ];
  });
  return Object.fromEntries(fields);
}

function salesGroup(tables: Tables, place: Place, prodGroupId = ""): Row {
  const { kind, id, name } = place;
  const chosen = GROUPS.filter((group) => !prodGroupId || group.id === prodGroupId);
  const list = chosen.map((group) => ({
    productGroupName: group.name,
    ...salesFigures(tables, place, group.brands),
    list: group.brands.map((brand) => ({ productBrandName: brand, ...salesFigures(tables, place, [brand]) })),
  }));
  const unit =
    kind === "person"
      ? { staffUserId: id, staffName: name }
      : kind === "customer"
        ? { customerName: name }
        : { marketId: id, marketName: name };
  return {
    ...unit,
    ...salesFigures(
      tables,
      place,
      chosen.flatMap(({ brands }) => brands),
    ),
    list,
  };
}

const ownReport = (where: Where, places: (own: Place) => Place[]) =>
  service(where, ({ tables, user, query }) => ({
    code: "0",
    data: places(ownPlace(user)).map((place) => salesGroup(tables, place, query["prodGroupId"])),
  }));

const report = (where: Where, below: (place: Place) => Place[]) =>
  service(where, ({ tables, query }) => {
    const place = placeOf(query["marketId"] || query["staffUserId"]);
    return place ? ok(below(place).map((one) => salesGroup(tables, one))) : { code: "1" };
  });

/** Ordered by this month; the change is against last month's order. */
function ranking(places: Place[], { tables, query }: Call, names: (place: Place) => Row) {
  const { brands } = GROUPS.find(({ id }) => id === query["prodGroupId"]) ?? GROUPS[0]!;
  const rate = ({ done, target }: Result) => percentOf(done, target);
  const rated = places.map((place) => {
    const [month = 0, , year = 0] = periods(SALES, tables, place, brands).map(rate);
    return { place, month, year, lastMonth: rate(lastMonth(SALES, tables, place, brands)) };
  });
  const before = rated.toSorted((a, b) => b.lastMonth - a.lastMonth);
  const rows = rated
    .toSorted((a, b) => b.month - a.month)
    .map((one, index) => ({
      ...names(one.place),
      rank: before.indexOf(one) - index,
      ...{ finishRapio: `${one.month}%`, pervRapio: `${one.lastMonth}%`, totalRapio: `${one.year}%` },
    }));
  return ok(rows);
}

const areaNames = (place?: Place): Row => ({ marketTargetId: place?.id, marketTargetName: place?.name });

const paybackRow =
  (tables: Tables) =>
  (place: Place): Row => {
    const { kind, id, name } = place;
    const listGroup = GROUPS.map(({ line }) => {
      const fields = periods(PAYBACK, tables, place, [line]).flatMap(({ done, target }, index) => {
        const period = ["month", "day", "year"][index];
        return [
          [`${period}Payback`, done],
          [`${period}RangeValue`, target],
          [`${period}Completion`, ratio(done, target)],
        ];
      });
      return { prodLineName: line, ...Object.fromEntries(fields) };
    });
    const prefix = { unit: "org", person: "staff", customer: "cust" }[kind as string] ?? "market";
    const level = {
      marketLevel: place.code.length / 2 - 1,
      marketIsLeaf: kind === "city",
      childIsLeaf: kind === "branch",
    };
    return { [`${prefix}Id`]: id, [`${prefix}Name`]: name, ...(prefix === "market" && level), listGroup };
  };

const tapped = ({ query, user }: Call): Place =>
  placeOf(query["orgId"] ?? query["marketId"] ?? query["staffId"]) ?? ownPlace(user);

provide({
  services: [
    ownReport("HTTP_SALESTARGETS_SALEFINISHRATE_MANAGER", (own) => [unitOf(own)]),
    ownReport("HTTP_SALESTARGETS_MYSELFSALEFINISHRATE", (own) =>
      own.kind === "unit" ? placesBelow(own) : [own],
    ),
    report("HTTP_SALESTARGETS_MARKETOFFICE", placesBelow),
    report("HTTP_SALESTARGETS_OFFICEAGORA", placesBelow),
    report("HTTP_SALESTARGETS_OFFICESTAFF", staffOf),
    report("HTTP_SALESTARGETS_AGORACUSTOMERANALY", buyersIn),
    report("HTTP_SALESTARGETS_STAFFCUSTOMER", buyersIn),

    service("HTTP_SALESTARGETS_MARKETRANGINGS", (call) =>
      ranking(placesBelow(unitOf(ownPlace(call.user))), call, areaNames),
    ),
    service("HTTP_SALESTARGETS_STAFFRANGINGS", (call) =>
      ranking(
        staffOf(placeOf(call.query["marketId"]) ?? unitOf(ownPlace(call.user))),
        call,
        ({ name, code }) => ({
          staffName: name,
          ...areaNames(placeOf(`area${code}`)),
        }),
      ),
    ),

    service("HTTP_SALESTARGETS_PAYBACKINDEX", ({ tables, user }) => ok([paybackRow(tables)(ownPlace(user))])),
    service("HTTP_SALESTARGETS_PAYBACKCROSS", (call) => {
      const place = tapped(call);
      const below = placesBelow(place);
      return ok((below.length > 0 ? below : buyersIn(place)).map(paybackRow(call.tables)));
    }),
    service("HTTP_SALESTARGETS_PAYBACKCROSSSTAFF", (call) =>
      ok({
        market: placesBelow(tapped(call)).map(paybackRow(call.tables)),
        staff: staffOf(tapped(call)).map(paybackRow(call.tables)),
      }),
    ),
  ],
});
