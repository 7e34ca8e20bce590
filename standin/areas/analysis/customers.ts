/** Customer statistics, credit and visits by channel, each market area by market area. */
import { channelTypes } from "#standin/data/channels";
import {
  type Customer,
  customersIn,
  daily,
  daysOf,
  luck,
  type Measure,
  ownArea,
  ownPlace,
  type Place,
  percentOf,
  placeOf,
  placesBelow,
  portion,
  standing,
  total,
  unitOf,
} from "#standin/data/figures";
import { type Call, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok, refuse } from "#standin/reply";

/** How likely a customer is to be counted in a month, and in a year. */
const SHARES: Record<string, [month: number, year: number]> = {
  saleNum: [0.65, 0.92],
  returnNum: [0.3, 0.6],
  lostNum: [0.04, 0.1],
  addNum: [0.1, 0.35],
  addPotentialNum: [0.35, 0.8],
};

/** Who a count counts, so that a figure and the list behind it agree. */
function counted(place: Place, numType: string, dateType: string, { tables }: Call): Row[] {
  const isHere = ({ marketAreaId }: Row) => String(marketAreaId).startsWith(`area${place.code}`);
  const all: Row[] = /potential/i.test(numType) ? tables.prospects.filter(isHere) : place.customers;
  const [month = 1, year = 1] = SHARES[numType] ?? [];
  return all.filter(({ id }) => {
    const draw = luck(numType, id);
    // Last month's are others than this month's, and both are among the year's.
    if (dateType === "lastMonth") return draw >= year - month && draw < year;
    return draw < (dateType === "year" ? year : month);
  });
}

/** Always in the same order, so that a channel keeps its colour. */
const channelsOf = ({ customers }: Place): [name: string, customers: Customer[]][] =>
  channelTypes
    .map(({ name }): [string, Customer[]] => [name, customers.filter((one) => one.channelTypeName === name)])
    .filter(([, some], index) => some.length > 0 || index < 5);

function customerBlock(place: Place, call: Call): Row {
  const count = (numType: string) => counted(place, numType, call.params["dateType"], call).length;
  const counts = (...numTypes: string[]) => Object.fromEntries(numTypes.map((one) => [one, count(one)]));
  const all = place.customers.length;
  return {
    marketAreaId: place.kind === "unit" ? null : place.id,
    marketAreaName: place.name,
    organizationName: unitOf(place).name,
    baseMap: counts("totalNum", "potentialNum", "saleNum", "returnNum", "lostNum"),
    addCustMap: { ...counts("addNum", "addPotentialNum"), addRate: `${percentOf(count("addNum"), all)}%` },
    custTypeMap: {
      typeList: channelsOf(place).map(([name, some]) => ({
        name,
        num: Math.round((some.length / all) * 10_000) / 100 || 0,
      })),
    },
  };
}

/** An empty id stands for the user's business unit. */
const askedArea = (id: unknown, { user }: Call): Place => placeOf(id) ?? unitOf(ownArea(user));

const LIMIT_TYPES = [
  { limittypeid: "01", limitTypeName: "固定额度", typical: 300, share: 0.8 },
  { limittypeid: "02", limitTypeName: "临时额度", typical: 80, share: 0.4 },
];

/** In thousands. Not every customer holds credit, and not everyone who does owes money. */
function creditOf({
  limitTypeName,
  typical,
  share,
}: (typeof LIMIT_TYPES)[number]): Record<"limit" | "debt", Measure> {
  const limit: Measure = (one) =>
    luck(one.id, limitTypeName, "授信") < share ? standing(limitTypeName, typical)(one) : 0;
  return { limit, debt: (one) => (luck(one.id, "欠款") < 0.7 ? portion(limit, "欠款", 0.6)(one) : 0) };
}

const creditItem = (place: Place): Row => ({
  market: place.id,
  marketName: place.name,
  limitTypes: LIMIT_TYPES.map((type) => {
    const { limit, debt } = creditOf(type);
    const [all, used] = [total(place, limit), total(place, debt)];
    return {
      limittypeid: type.limittypeid,
      limitTypeName: type.limitTypeName,
      num1: used * 1000,
      num2: (all - used) * 1000,
    };
  }),
});

function creditCustomers(call: Call): Row[] {
  const { marketId, limittype, type } = call.query;
  const { limit, debt } = creditOf(
    LIMIT_TYPES.find(({ limittypeid }) => limittypeid === limittype) ?? LIMIT_TYPES[0]!,
  );
  return customersIn(askedArea(marketId, call))
    .filter((one) => total(one, type === "1" ? debt : limit) > 0)
    .map((one) => ({
      ...{ customerCode: one.customers[0]!["code"], customerName: one.name },
      ...{ creditAmount: total(one, limit) * 1000, debtAmount: total(one, debt) * 1000 },
    }));
}

function channelVisits(place: Place, dateType: string): Row {
  const visits = daily("客户拜访", 0.08, daysOf(dateType === "day" ? "yesterday" : dateType));
  const content = channelsOf(place).map(([channelTypeName, customers]) => ({
    channelTypeName,
    count: total({ ...place, customers }, visits),
    customerCount: customers.filter((one) => visits(one) > 0).length,
  }));
  return { marketAreaId: place.id, marketAreaName: place.name, content };
}

provide({
  services: [
    service("HTTP_CUSTOMER_ANALYSTAT_DETAIL", (call) => ok([customerBlock(ownArea(call.user), call)])),
    service("POST HTTP_CUSTOMER_CUSTOMERDATASDETAILJUMP", (call) =>
      ok(
        placesBelow(askedArea(call.body["currentMarketAreaId"], call)).map((place) =>
          customerBlock(place, call),
        ),
      ),
    ),
    service("POST HTTP_CUSTOMER_CUSTDATASDETAILNUMJUMP", (call) => {
      const { currentMarketAreaId, numType = "", dateType } = call.body;
      const content = counted(askedArea(currentMarketAreaId, call), numType, dateType, call);
      return {
        content: content.toSorted((a, b) => String(a["code"]).localeCompare(b["code"])),
        totalElements: content.length,
      };
    }),

    service("HTTP_BASE_ANALYCREDITQUERY", ({ user }) => {
      const own = ownArea(user);
      return ok((own.kind === "unit" ? placesBelow(own) : [own]).map(creditItem));
    }),
    service("HTTP_BASE_ANALYCREDITCROSS", (call) =>
      ok(placesBelow(askedArea(call.query["marketId"], call)).map(creditItem)),
    ),
    service("HTTP_BASE_ANALYCREDITCUST", (call) => ok(creditCustomers(call))),

    service("HTTP_VISIT_CHANNELTYPESTAT", ({ user, query }) =>
      ok(channelVisits(ownPlace(user), query["dateType"])),
    ),
    service("HTTP_VISIT_CHANNELTYPESTAT_MARKETAREA", (call) => {
      const below = placesBelow(askedArea(call.query["marketAreaId"], call));
      if (below.length === 0) return refuse("该市场区域没有下级");
      return ok(below.map((place) => channelVisits(place, call.query["dateType"])));
    }),
  ],
});
