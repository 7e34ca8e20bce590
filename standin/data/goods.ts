/** Brands, product lines, categories and the spirits themselves, sold by the bottle and by the case. */
import { organizations } from "#standin/data/organization";

/** Brand, product line, strengths (度), sizes (ml), price of the smallest bottle. */
const RANGE: [string, string, number[], number[], number][] = [
  ["泉城老窖", "高端酒", [52, 42], [500, 1000], 468],
  ["泉城特曲", "中端酒", [52, 42, 38], [500], 168],
  ["明湖春", "中端酒", [46, 38], [250, 500], 88],
  ["趵突清香", "光瓶酒", [52, 42, 38], [100, 500], 12],
  ["千佛陈酿", "高端酒", [53], [500, 750, 1500], 1288],
  ["历山红高粱", "光瓶酒", [56, 50], [125, 450], 18],
  ["舜耕小坛", "定制酒", [52, 45, 39], [500, 2500], 298],
];

/** What is given away with the spirits: category, names. */
const GIFTS: [string, string[]][] = [
  ["品鉴用品", ["品鉴杯六只装", "开瓶器", "冰桶"]],
  ["陈列物料", ["端架围挡", "堆头地贴", "泉城老窖五十周年纪念款双面发光门头灯箱（含安装支架与防雨罩）"]],
];

const named = (kind: string, names: string[]) =>
  [...new Set(names)].map((name, index) => ({
    id: `${kind}${index + 1}`,
    code: `0${index + 1}`,
    name,
    sortNum: index + 1,
    isEnable: 1,
  }));

export const brands = named(
  "brand",
  RANGE.map(([brand]) => brand),
);
export const productLines = named(
  "line",
  RANGE.map(([, line]) => line),
);

/** The first level has no parent; the last of it is for promotional goods. */
const aromas = named("category", ["浓香型", "清香型", "酱香型", "促销品"]).map((category, index) => ({
  ...category,
  parentId: "",
  nodeLevel: 0,
  ispromotion: index === 3 ? 1 : 0,
}));
const gifts = aromas[3]!;
const seriesOf = (line: string, range: number) => `${aromas[range % 3]!.name.slice(0, 2)}${line}`;
const series = [
  ...RANGE.map(([, line], range) => ({ name: seriesOf(line, range), parent: aromas[range % 3]! })),
  ...GIFTS.map(([name]) => ({ name, parent: gifts })),
].map(({ name, parent }, index) => ({
  ...parent,
  id: `series${index + 1}`,
  code: `${parent.code}0${index + 1}`,
  name,
  parentId: parent.id,
  nodeLevel: 1,
}));
export const goodsCategories = [...aromas, ...series];

const UNITS = { 瓶: { id: "unitBottle", code: "PING" }, 件: { id: "unitPiece", code: "JIAN" } };

const spirits = RANGE.flatMap(([brand, line, strengths, sizes, price], range) =>
  strengths.flatMap((strength) =>
    sizes.map((size) => {
      const category = aromas[range % 3]!;
      return {
        name: `${brand}${strength}度${size}ml`,
        unit: "瓶" as const,
        model: `${strength}度`,
        specification: `${size}ml×${size > 1000 ? 2 : 6}`,
        packnum: size > 1000 ? 2 : 6,
        price: Math.round((price * size) / sizes[0]!),
        brandId: brands.find(({ name }) => name === brand)?.id,
        brandName: brand,
        productLineId: productLines.find(({ name }) => name === line)?.id,
        productLineName: line,
        goodsCategoryId: category.id,
        goodsCategoryName: category.name,
        goodsSeriesId: series[range]!.id,
        technology: price > 100 ? "固态法" : "固液法",
        component: range % 2 ? "高粱" : "多粮",
        ispromotion: 0,
      };
    }),
  ),
);

/** Tasting bottles belong to the spirits they advertise. */
const presents = [
  ...RANGE.map(([brand], range) => ({
    name: `${brand}品鉴装`,
    category: series[range]!,
    unit: "瓶" as const,
  })),
  ...GIFTS.flatMap(([, names], kind) =>
    names.map((name) => ({ name, category: series[RANGE.length + kind]!, unit: "件" as const })),
  ),
].map(({ name, category, unit }) => ({
  name,
  unit,
  model: "赠品",
  specification: `1${unit}`,
  packnum: 1,
  price: 0,
  brandName: "促销品",
  goodsCategoryId: category.parentId,
  goodsSeriesId: category.id,
  ispromotion: 1,
}));

export const goods = [...spirits, ...presents].map(({ unit, ...item }, index) => {
  const code = String(10001 + index);
  const { id: unitId, code: unitCode } = UNITS[unit];
  return {
    id: `goods${code}`,
    code,
    ...item,
    fullName: item.name,
    imgUrl: item.ispromotion ? "" : `/group1/goods/${code}-front.svg,/group1/goods/${code}-back.svg`,
    description: `${item.brandName} ${item.model} ${item.specification}`,
    unitId,
    unitCode,
    unitName: unit,
    basicUnit: unitId,
    basicUnitName: unit,
    auxUnitId: "unitCase",
    auxUnitName: "箱",
    isEnable: 1,
    sortNum: index + 1,
    organization: organizations.map(({ id }) => ({ id })),
  };
});
