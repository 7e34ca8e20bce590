/** Sales and payback against their targets, and the rankings. */
import {
  customersIn,
  type Days,
  daily,
  daysOf,
  luck,
  ownPlace,
  type Place,
  percentOf,
  placeOf,
  placesBelow,
  staffOf,
  total,
  unitOf,
} from "#standin/data/figures";
import { type Call, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";
import type { Where } from "#standin/routing";

const GROUPS = [
  { id: "group1", name: "高端产品组", line: "高端酒", brands: ["泉城老窖", "千佛陈酿"] },
  { id: "group2", name: "中端产品组", line: "中端酒", brands: ["泉城特曲", "明湖春"] },
  { id: "group3", name: "光瓶产品组", line: "光瓶酒", brands: ["趵突清香", "历山红高粱"] },
];

/** What was reached in the days, and the target for `planned` days; both in hundredths. */
function result(place: Place, names: string[], days: Days, planned = days.to - days.from + 1) {
  const sum = (figure: (name: string) => number) => names.reduce((all, name) => all + figure(name), 0);
  const perDay = (name: string) => 2 + 4 * luck(name);
  const target = (name: string) => total(place, () => Math.round(perDay(name) * planned * 1.02));
  return { done: sum((name) => total(place, daily(name, perDay(name), days))), target: sum(target) };
}

const ratio = (part: number, whole: number): number => (whole ? Math.round((part / whole) * 1e4) / 1e4 : 0);

/** The month, the year to date and the whole year. */
function periods(place: Place, names: string[], yearsAgo = 0) {
  const back = ({ from, to }: Days) => ({ from: from - 365 * yearsAgo, to: to - 365 * yearsAgo });
  const [month, year] = [back(daysOf("month")), back(daysOf("year"))];
  return [result(place, names, month, 30), result(place, names, year), result(place, names, year, 365)];
}

function salesFigures(place: Place, brands: string[]): Row {
  const before = periods(place, brands, 1);
  const fields = periods(place, brands).flatMap(({ done, target }, index) => {
    const period = ["current", "end", "total"][index]!;
    const stem = period === "total" ? period : `${period}Month`;
    return [
      [`${stem}Quantity`, done / 100],
      [`${stem}Target`, target / 100],
      [`${period}MonthRapio`, ratio(done, target)],
      [`${period}SumUp`, ratio(done - before[index]!.done, before[index]!.done)],
    ];
  });
  return Object.fromEntries(fields);
}

function salesGroup(place: Place, prodGroupId = ""): Row {
  const { kind, id, name } = place;
  const chosen = GROUPS.filter((group) => !prodGroupId || group.id === prodGroupId);
  const list = GROUPS.map((group) => ({
    productGroupName: group.name,
    ...salesFigures(place, group.brands),
    list: group.brands.map((brand) => ({ productBrandName: brand, ...salesFigures(place, [brand]) })),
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
      place,
      chosen.flatMap(({ brands }) => brands),
    ),
    list,
  };
}

const ownReport = (where: Where, places: (own: Place) => Place[]) =>
  service(where, ({ user, query }) => ({
    code: "0",
    data: places(ownPlace(user)).map((place) => salesGroup(place, query["prodGroupId"])),
  }));

const report = (where: Where, below: (place: Place) => Place[]) =>
  service(where, ({ query }) => {
    const place = placeOf(query["marketId"] || query["staffUserId"]);
    return place ? ok(below(place).map((one) => salesGroup(one))) : { code: "1" };
  });

/** Ordered by this month; the change is against last month's order. */
function ranking(places: Place[], { query }: Call, names: (place: Place) => Row) {
  const { brands } = GROUPS.find(({ id }) => id === query["prodGroupId"]) ?? GROUPS[0]!;
  const rate = ({ done, target }: ReturnType<typeof result>) => percentOf(done, target);
  const rated = places.map((place) => {
    const [month = 0, , year = 0] = periods(place, brands).map(rate);
    return { place, month, year, lastMonth: rate(result(place, brands, daysOf("lastMonth"))) };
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

function paybackRow(place: Place): Row {
  const { kind, id, name } = place;
  const listGroup = GROUPS.map(({ line }) => {
    const fields = periods(place, [`${line}货款`, `${line}预付款`, `${line}欠款`]).flatMap(
      ({ done, target }, index) => {
        const period = ["month", "day", "year"][index];
        return [
          [`${period}Payback`, done / 10],
          [`${period}RangeValue`, target / 10],
          [`${period}Completion`, ratio(done, target)],
        ];
      },
    );
    return { prodLineName: line, ...Object.fromEntries(fields) };
  });
  const prefix = { unit: "org", person: "staff", customer: "cust" }[kind as string] ?? "market";
  const level = {
    marketLevel: place.code.length / 2 - 1,
    marketIsLeaf: kind === "city",
    childIsLeaf: kind === "branch",
  };
  return { [`${prefix}Id`]: id, [`${prefix}Name`]: name, ...(prefix === "market" && level), listGroup };
}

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
    report("HTTP_SALESTARGETS_AGORACUSTOMERANALY", customersIn),
    report("HTTP_SALESTARGETS_STAFFCUSTOMER", customersIn),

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

    service("HTTP_SALESTARGETS_PAYBACKINDEX", ({ user }) => ok([paybackRow(ownPlace(user))])),
    service("HTTP_SALESTARGETS_PAYBACKCROSS", (call) => {
      const place = tapped(call);
      const below = placesBelow(place);
      return ok((below.length > 0 ? below : customersIn(place)).map(paybackRow));
    }),
    service("HTTP_SALESTARGETS_PAYBACKCROSSSTAFF", (call) =>
      ok({ market: placesBelow(tapped(call)).map(paybackRow), staff: staffOf(tapped(call)).map(paybackRow) }),
    ),
  ],
});
