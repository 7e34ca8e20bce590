/** The products that dealers order, with their SKUs and price ladders. */
import type { Row } from "#standin/engine";
import { pictureUrl } from "#standin/pictures";

const unit = (id: number, cName: string, unitPrecision = 0) => ({
  id,
  cName,
  unitPrecision,
  unitRoundType: 0,
});
export const UNITS = [unit(1, "瓶"), unit(2, "箱", 2), unit(3, "套"), unit(4, "盒"), unit(5, "千克", 3)];
const [BOTTLE, CASE, SET, BOX] = UNITS;

const SPECS = { 度数: ["38度", "42度", "52度"], 容量: ["250ml", "500ml", "1000ml"] };
const ITEMS = Object.entries(SPECS).flatMap(([cName, names], group) =>
  names.map((cSpecItemName, index) => ({ id: (group + 1) * 10 + index, cSpecItemName, oSpec: { cName } })),
);

export const PARAMETERS = ["香型", "产地", "保质期"].map((cName, index) => ({ id: index + 1, cName }));

/** Name, class, unit, price, and the SKUs' items where there is a choice. */
const RANGE: [string, string, Row | undefined, number, string[]?][] = [
  ["泉城老窖", "010102", BOTTLE, 468, ["42度 500ml", "52度 500ml", "52度 1000ml"]],
  ["泉城特曲", "010101", BOTTLE, 168, ["38度 500ml", "42度 250ml", "42度 500ml", "52度 500ml"]],
  ["千佛陈酿 53度 500ml", "010201", BOTTLE, 1288],
  ["明湖春", "010101", BOTTLE, 88, ["38度 250ml", "38度 500ml"]],
  ["趵突清香 42度 500ml", "0103", BOTTLE, 36],
  ["历山红高粱 56度 450ml", "0103", BOTTLE, 28.5],
  ["舜耕小坛 45度 500ml", "010102", BOTTLE, 298],
  ["千佛陈酿 十五年 53度 750ml", "010201", BOTTLE, 2680],
  ["泉城纯生啤酒 500ml", "0201", BOTTLE, 6.5],
  ["泉城原浆白啤 330ml", "0201", BOTTLE, 9.9],
  ["品鉴杯六只装", "0301", SET, 45],
  ["陶瓷分酒器", "0301", SET, 32],
  ["端架围挡", "0302", SET, 60],
  ["泉城老窖五十周年纪念双瓶礼盒（含手提袋与品鉴杯）", "04", BOX, 1088],
];

const AROMAS: Row = { "0101": "浓香型", "0102": "酱香型", "0103": "清香型" };

function skuOf(id: number, listPrice: number, names: string, isBottled: boolean): Row {
  const size = Number(/(\d+)ml/.exec(names)?.[1] ?? 500);
  const price = (listPrice * size) / 500;
  const share = (percent: number) => Math.round(price * percent) / 100;
  return {
    id,
    cCode: `S${id}`,
    iStatus: 1,
    fSalePrice: price,
    fMarkPrice: share(120),
    lInventoryCount: 600,
    cInventoryDisplay: "充足",
    iMinOrderQuantity: isBottled ? 6 : 0,
    lsSkuSpecItems: ITEMS.filter((item) => names.split(" ").includes(item.cSpecItemName)),
    oProductAuxUnit: isBottled ? { iConversionRate: 6, oUnit: CASE } : null,
    lsPriceJustifyItems: isBottled
      ? [
          { iLowerlimit: 30, iHigherlimit: 59, iPrice: share(95) },
          { iLowerlimit: 60, iHigherlimit: null, iPrice: share(90) },
        ]
      : [],
  };
}

export const shopProducts: Row[] = RANGE.map(([cName, classId, oUnit, price, choices], index) => {
  const id = index + 1;
  const skus = (choices ?? [""]).map((names, place) =>
    skuOf(id * 100 + place, price, names, oUnit === BOTTLE),
  );
  const items = ITEMS.filter((item) => skus.some((sku) => sku["lsSkuSpecItems"].includes(item)));
  const aroma = AROMAS[classId.slice(0, 4)];
  return {
    id,
    cName,
    cCode: `SP${1000 + id}`,
    cBarCode: `69012345${String(id).padStart(4, "0")}7`,
    iProductClassId: classId,
    iStatus: 1,
    iSales: (id * 370) % 1300,
    imgUrl: pictureUrl(id),
    oUnit,
    hasSpecs: Boolean(choices),
    lsSpecs: choices
      ? Object.keys(SPECS).map((name) => ({
          lsSpecItem: items.filter((item) => item.oSpec.cName === name),
        }))
      : [],
    lsProductSkus: skus,
    lsSpecAlbums: items
      .slice(0, 2)
      .map((item) => ({ iSpecItemId: item.id, imgUrl: pictureUrl(id + item.id) })),
    lsAlbums: [pictureUrl(id), pictureUrl(id + 20), pictureUrl(id, "陈列")].map((imgUrl) => ({ imgUrl })),
    lsProductParameters: (aroma ? [aroma, id % 2 ? "山东济南" : "山东淄博"] : []).map(
      (cParamValue, place) => ({
        iParameterId: PARAMETERS[place]!.id,
        oParameter: PARAMETERS[place],
        cParamValue,
      }),
    ),
    oProductSub: {
      cDescription: `<p>${cName}，厂家直供，整箱发货，破损包赔。</p><img src="${pictureUrl(id, "陈列")}">`,
    },
  };
});

/** A SKU with its product, as carts and orders hold it. */
export function findSku(products: Row[], skuId: unknown): Row | undefined {
  for (const { lsProductSkus, id, cName, cCode, imgUrl, iStatus, oUnit } of products) {
    const sku = lsProductSkus.find((one: Row) => one["id"] === Number(skuId));
    if (sku) return { ...sku, oProduct: { id, cName, cCode, imgUrl, iStatus, oUnit } };
  }
  return undefined;
}

export const priceFor = (sku: Row, count: number): number =>
  sku["lsPriceJustifyItems"].findLast((step: Row) => count >= step["iLowerlimit"])?.iPrice ??
  sku["fSalePrice"];

/** Twelve bottles of this product bring one of these gifts; any order from the threshold on is reduced. */
export const GIFT_RULE = { productId: 1, per: 12, giftSkuIds: [1100, 1200] };
export const REDUCTION = { from: 5000, by: 200 };
export const promotionFlags = (productId: number): number[] => (productId === GIFT_RULE.productId ? [3] : []);
