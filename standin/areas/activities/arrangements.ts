/** The conferences, accommodation, catering and group photos of each activity, and the quantities that its summary records. */
import { FloatCalc } from "#core/numbers";
import { list, type Row, type Service, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";
import type { Where } from "#standin/routing";

/**
 * Adds the four tables to the engine's `Tables` type, so that `tables[table]` below is checked by
 * the compiler. The matching empty arrays are registered in `provide`.
 */
declare module "#standin/engine" {
  interface Tables {
    conferences: Row[];
    accommodations: Row[];
    caterings: Row[];
    groupPhotos: Row[];
  }
}

/** Every activity has these rows; only the first row has its actual figures yet. */
const forEachActivity =
  (kind: string, rows: Row[]) =>
  (applyId: string): Row[] =>
    rows.map((row, index) => ({
      id: `${applyId}-${kind}${index + 1}`,
      applyId,
      sumId: null,
      persistStatus: "nrm",
      totalFee: FloatCalc.mult(row["price"], row["provisionNum"]),
      actualNum: index ? null : row["provisionNum"],
      actualFee: index ? null : FloatCalc.mult(row["price"], row["provisionNum"]),
      ...row,
    }));

/**
 * Nothing is built here yet: the result is a function that makes the rows for a given activity.
 * For activity a1 the ids are "a1-conference1" and "a1-conference2"; the first row has an actual
 * number of 1, the second null. One price is a number and the other a string, so readers must cope
 * with both.
 */
const conferences = forEachActivity("conference", [
  { conferenceHotelName: "明湖国际酒店", place: "三楼宴会厅", price: 3800, provisionNum: 1 },
  { conferenceHotelName: "明湖国际酒店", place: "二楼品鉴室", price: "1200.5", provisionNum: 2 },
]);

/**
 * The kind, here "room", appears only in the row ids. The first row plans 18 rooms and records 18
 * as actual; the second plans 4 and has null for its actual number and fee.
 */
const accommodations = forEachActivity("room", [
  {
    accomCompanyName: "明湖国际酒店",
    place: "主楼",
    roomTypeName: "标准双床房",
    price: 328,
    provisionNum: 18,
  },
  {
    accomCompanyName: "泉城宾馆",
    place: "贵宾楼",
    roomTypeName: "商务大床房",
    price: 468.8,
    provisionNum: 4,
  },
]);

/**
 * The paired spreads merge into one flat row each. The first comes to 1280 × 6 = 7680, planned and
 * actual alike; the second plans 88.5 × 40 = 3540 and has no actual fee.
 */
const caterings = forEachActivity("meal", [
  {
    ...{ cateringCompanyName: "聚丰园酒楼", place: "二楼大厅", price: 1280, provisionNum: 6 },
    ...{
      cateringTypeName: "晚餐",
      cateringFormName: "桌餐",
      customerTypeName: "经销商",
      remark: "含一桌清真餐",
    },
  },
  {
    ...{ cateringCompanyName: "明湖国际酒店", place: "一楼西餐厅", price: 88.5, provisionNum: 40 },
    ...{ cateringTypeName: "午餐", cateringFormName: "自助餐", customerTypeName: "团购客户", remark: null },
  },
]);

/**
 * Photos have a single `quantity` and no planned and actual pair, so they can't go through
 * `forEachActivity`, which multiplies by `provisionNum`. Their totals are written out, 18.5 × 40 =
 * 740, and must be changed together with the price or quantity.
 */
const groupPhotos = (applyId: string): Row[] =>
  [
    {
      photoSize: "12寸",
      photoMaterial: "绒面相纸",
      price: 18.5,
      quantity: 40,
      totalFee: 740,
      remark: "塑封，每人一张",
    },
    { photoSize: "24寸", photoMaterial: "水晶相框", price: 160, quantity: null, totalFee: null },
  ].map((row, index) => ({
    id: `${applyId}-photo${index + 1}`,
    applyId,
    photoCompanyName: "泉城印象摄影",
    persistStatus: "nrm",
    ...row,
  }));

/** The rows that an activity starts with, by table. */
export const sampleArrangements = { conferences, accommodations, caterings, groupPhotos };

/**
 * The keys of `sampleArrangements` double as table names, here and where new activities are
 * filled, so a new kind must use the same name in both places.
 */
type Table = keyof typeof sampleArrangements;

/**
 * Builds the pair of services that each kind needs: one lists an activity's rows, the other takes
 * changes to them.
 */
const servicesOf = (table: Table, listKey: Where, saveKey: Where): Service[] => [
  list(listKey, table, {
    paged: false,
    // The activity's id may come as `id` or `applyId`. The first wins unless it is null or
    // undefined, so an empty `id` doesn't fall back to the second.
    only: ({ applyId }, { params }) => applyId === (params["id"] ?? params["applyId"]),
  }),
  service(`POST ${saveKey}` as Where, ({ body, tables }) => {
    // The body may be an array or an object with numbered keys, as `Object.values` reads both.
    // Taking `id` and `persistStatus` out keeps them from being written, so a stored row stays
    // "nrm".
    for (const { id, persistStatus, ...fields } of Object.values<Row>(body)) {
      const stored = tables[table].find((row) => row["id"] === id);
      // Only rows marked "upd" with a known id are changed, and only in the fields sent: a new
      // `actualNum` alone leaves `actualFee` as it was. Other rows are passed over, and the answer
      // is still ok.
      if (stored && persistStatus === "upd") Object.assign(stored, fields);
    }
    return ok(null);
  }),
];

// The tables start empty because their rows depend on the activities; the components' index adds
// them after loading and for each new application.
provide({
  tables: { conferences: [], accommodations: [], caterings: [], groupPhotos: [] },
  services: [
    ...servicesOf("conferences", "HTTP_ACT_SUM_CONFERENCES", "HTTP_ACT_CONFERENCESAVE"),
    ...servicesOf("accommodations", "HTTP_ACT_SUM_ACCOMMODATIONS", "HTTP_ACT_ACCOMMODATIONSAVE"),
    ...servicesOf("caterings", "HTTP_ACT_SUM_CATERINGS", "HTTP_ACT_CATERINGSAVE"),
    ...servicesOf("groupPhotos", "HTTP_ACT_SUM_PHOTO", "HTTP_ACT_SUM_PHOTOSAVE"),
  ],
});
