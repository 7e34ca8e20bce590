/** Target years, whom targets are set for, and the lines entered so far. Every report is summed from these lines. */
import { FloatCalc } from "#core/numbers";
import { customers, isDealer } from "#standin/data/customers";
import { brands, productLines } from "#standin/data/goods";
import { marketAreas, persons } from "#standin/data/organization";
import { Chance } from "#standin/data/random";
import type { Row } from "#standin/query";

const thisYear = new Date().getFullYear();
export const ranges = [thisYear - 1, thisYear, thisYear + 1].map((year) => ({ id: `range${year}`, year }));
export const THIS_RANGE = `range${thisYear}`;
export const MONTHS = Array.from({ length: 12 }, (_, index) => index + 1);

export interface Holder {
  id: string;
  name: string;
  isBlank: boolean;
  marketCode: string;
  ownerId: string;
}

const BLANK_MARKETS = [
  ["唐王镇", "0212010105", "021201011"],
  ["桑梓店", "0212010104", "021201012"],
  ["房镇", "0212010201", "021201021"],
  ["齐都镇", "0212010202", "021201022"],
] as const;

export const holders: Holder[] = [
  ...customers.filter(isDealer).map(({ id, name, marketAreaCode, ownerId }) => ({
    id,
    name,
    isBlank: false,
    marketCode: marketAreaCode,
    ownerId,
  })),
  ...BLANK_MARKETS.map(([name, marketCode, owner], index) => ({
    id: `blank${index + 1}`,
    name,
    isBlank: true,
    marketCode,
    ownerId: `person${owner}`,
  })),
];

export const areaCode = (id: unknown): string => marketAreas.find((area) => area.id === id)?.code ?? "none";
export const ownersOf = (found: Holder[]) =>
  persons.filter(({ id }) => found.some(({ ownerId }) => ownerId === id));

/** What one holder has a line for in each month, and the field of its value. */
export interface Kind {
  table: "saleTargets" | "paybackTargets";
  value: "saleRangeValue" | "returnmoyRangeValue";
  products: Row[];
}

const GROUPS = ["高端产品组", "中端产品组", "光瓶产品组"];

export const SALES: Kind = {
  table: "saleTargets",
  value: "saleRangeValue",
  products: [
    [0, 0],
    [4, 0],
    [1, 1],
    [2, 1],
    [3, 2],
  ].map(([brand, group]) => ({
    productId: brands[brand!]!.id,
    productBrandId: brands[brand!]!.id,
    productBrandName: brands[brand!]!.name,
    productGroupId: `group${group! + 1}`,
    productGroupName: GROUPS[group!],
  })),
};

export const PAYBACK: Kind = {
  table: "paybackTargets",
  value: "returnmoyRangeValue",
  products: productLines
    .slice(0, 3)
    .map(({ id, name }) => ({ productId: id, productLineId: id, productLineName: name })),
};

/** A holder's lines of one range before anything is entered. */
export const emptyLines = (kind: Kind, holder: Holder, saleTargetRangeId: string): Row[] =>
  MONTHS.flatMap((month) =>
    kind.products.map((product) => ({
      id: "",
      saleTargetRangeId,
      customerId: holder.id,
      customerName: holder.name,
      month,
      ...product,
      [kind.value]: null,
    })),
  );

export const lineId = ({ saleTargetRangeId, customerId, month, productId }: Row): string =>
  [saleTargetRangeId, customerId, month, productId].join("-");

/** Spirits sell best before the New Year and in autumn. */
export const SEASON = [2, 1.6, 0.8, 0.7, 0.9, 0.6, 0.6, 1.1, 1.6, 1.2, 1, 1.5];

/** Last year's targets, and this year's but for the first dealer of "sales" and his blank market. */
function seed(kind: Kind, value: (size: number) => Row): Row[] {
  const chance = new Chance(26);
  const open = [holders.find(({ ownerId }) => ownerId === "person021201011")?.id, "blank1"];
  const entered = [
    ...holders.filter(({ id }) => !open.includes(id)).map((holder) => emptyLines(kind, holder, THIS_RANGE)),
    ...holders.map((holder) => emptyLines(kind, holder, ranges[0]!.id)),
  ];
  return entered.flatMap((lines) => {
    const sizes = kind.products.map(() => chance.whole(2, 12));
    return lines.map((line, index) => ({
      ...line,
      id: lineId(line),
      ...value(sizes[index % sizes.length]! * SEASON[line["month"] - 1]!),
    }));
  });
}

export const saleTargets = seed(SALES, (size) => ({
  saleRangeValue: Math.round(size) * 10,
  agreeValue: Math.round(size * 1.2) * 10,
}));
export const paybackTargets = seed(PAYBACK, (size) => ({ returnmoyRangeValue: Math.round(size * 5) / 10 }));

/** Null where nothing was entered. */
export function sum(lines: Row[], field: string): number | null {
  const values = lines.map((line) => line[field]).filter((value) => value !== null && value !== "");
  return values.length ? values.reduce((all, value) => FloatCalc.add(all, value), 0) : null;
}
