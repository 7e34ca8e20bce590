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
export const goodsCategories = named("category", ["浓香型", "清香型", "酱香型", "促销品"]);

export const goods = RANGE.flatMap(([brand, line, strengths, sizes, price], range) =>
  strengths.flatMap((strength) =>
    sizes.map((size) => {
      const category = goodsCategories[range % 3]!;
      return {
        name: `${brand}${strength}度${size}ml`,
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
      };
    }),
  ),
).map((item, index) => {
  const code = String(10001 + index);
  return {
    id: `goods${code}`,
    code,
    ...item,
    fullName: `${item.name} ${item.specification}`,
    description: `${item.brandName} ${item.model} ${item.specification}`,
    unitId: "unitBottle",
    unitCode: "PING",
    unitName: "瓶",
    basicUnit: "unitBottle",
    basicUnitName: "瓶",
    auxUnitId: "unitCase",
    auxUnitName: "箱",
    ispromotion: 0,
    isEnable: 1,
    sortNum: index + 1,
    organization: organizations.map(({ id }) => ({ id })),
  };
});
