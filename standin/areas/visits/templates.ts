/** The cards of a visit, at an outlet and at a dealer. */
import { provide } from "#standin/provide";
import {
  archive,
  date,
  float,
  type Item,
  integer,
  longText,
  must,
  photos,
  refer,
  template,
  text,
  yesNo,
} from "#standin/template";

const goods = refer("terminalGoods", "goodsId", "商品", {
  ...must,
  refrel: [
    { key: "unitName", showLabel: "单位" },
    { key: "specification", showLabel: "规格" },
  ],
});
const displayWay = archive("VH003", "陈列方式", "displayTypeId", "陈列方式", must);
const photo = (key: string, title: string, settings: object = {}) =>
  photos(key, title, { maxLength: "6", busiTip: "请拍摄清晰的全景照片", ...settings });

const caps = [
  integer("ext29", "52度泉城老窖瓶盖数量", { ...must, maxLength: "5" }),
  integer("ext06", "42度泉城特曲瓶盖数量", { ...must, maxLength: "5" }),
  integer("ext01", "明湖春瓶盖数量", { ...must, maxLength: "5" }),
  integer("ext03", "趵突清香瓶盖数量", { ...must, maxLength: "5" }),
];

const display = [
  yesNo("isDisplay", "是否有陈列"),
  yesNo("isMainPosition", "是否在主陈列位"),
  integer("displayArea", "陈列面积（平方米）", { maxLength: "4" }),
  integer("layerCount", "陈列层数", { maxLength: "2" }),
  float("occupancy", "本品占同价位段陈列排面的比例（%）", { maxLength: "3", precision: "2" }),
  yesNo("isClean", "陈列是否整洁"),
  yesNo("hasPrice", "价格牌是否齐全"),
  text("competitor", "主要竞品", { maxLength: "50", busiTip: "如：某某特曲" }),
  date("displayDate", "陈列开始日期"),
  photo("panoramaPhotos", "陈列全景照", must),
  photo("doorPhotos", "门头照", { needWatermark: "0", busiTip: "" }),
  longText("remark", "陈列说明"),
];

/** Most shops are not paid for any display: the row that is there may stay empty. */
const paidRows = [
  archive("VH204", "付费陈列", "itemId", "付费陈列项目"),
  integer("num", "数量", { maxLength: "4" }),
  float("price", "单价（元）", { maxLength: "6", precision: "2" }),
  float("amount", "金额（元）", { maxLength: "8", precision: "2", editable: "0" }),
  yesNo("isQualified", "是否合格"),
  photo("photos", "陈列照片"),
  longText("remark", "备注"),
];

const displayRows = [
  refer("template_goodscategory", "categoryId", "品项", must),
  displayWay,
  integer("displaySurface", "陈列面数", { ...must, maxLength: "4" }),
  integer("bottleCount", "陈列瓶数", { maxLength: "5" }),
  date("productDate", "最早生产日期"),
  photo("photos", "陈列照片", must),
];

const material = [
  archive("VH007", "终端氛围", "atmosphereId", "终端氛围", must),
  yesNo("hasDoorSign", "是否有本品门头"),
  photo("photos", "氛围照片", must),
  longText("remark", "说明"),
];
const materialRows = [
  archive("VH006", "宣传物料", "goodsId", "宣传物料", must),
  integer("ext04", "物料数量", { ...must, maxLength: "5" }),
  yesNo("isIntact", "是否完好"),
  photo("photos", "物料照片"),
];

/** Cases and bottles follow each other. */
const counted = (stock: string): Item[] => [
  goods,
  integer("purchaseCount", "进货（箱）", { maxLength: "6" }),
  integer("ext01", "进货（瓶）", { ...must, maxLength: "6" }),
  float(stock, "库存（箱）", { maxLength: "6", precision: "2" }),
  integer("ext02", "库存（瓶）", { ...must, maxLength: "6" }),
  date("productDate", "生产日期"),
  longText("remark", "备注"),
];

const monthly = [
  date("checktDate", "本次盘点日期", must),
  date("lastCheckDate", "上次盘点日期", { editable: "0" }),
  text("checker", "盘点人", { maxLength: "20" }),
  longText("remark", "说明"),
];
const purchase = [
  date("reportDate", "本次上报日期", must),
  date("lastReportDate", "上次上报日期", { editable: "0" }),
  text("reporter", "上报人", { maxLength: "20" }),
];
const summary = [
  longText("content", "拜访总结", must),
  longText("problem", "存在问题"),
  longText("plan", "下次拜访计划"),
  date("nextDate", "下次拜访日期"),
  photo("photos", "拜访照片"),
];

const templates = [
  template({
    busiObject: "visitDisplayCheck",
    templateName: "陈列检查",
    head: display,
    tables: { 付费陈列: ["visitPayDisplay", paidRows], 品项陈列: ["visitItemDisplay", displayRows] },
  }),
  template({
    busiObject: "visitDisplayCheck",
    templateName: "陈列检查（瓶盖）",
    organizationId: "org0215",
    templateId: "62e39abd-dfb3-4185-93aa-6ebd21bdaa3b",
    head: [...caps, ...display],
    tables: { 品项陈列: ["visitItemDisplay", displayRows] },
  }),
  template({
    busiObject: "visitMaterial",
    templateName: "物料与氛围",
    head: material,
    tables: { 物料明细: ["visitMaterialDetail", materialRows] },
  }),
  template({
    busiObject: "visitMaterial",
    templateName: "物料与氛围（瓶盖）",
    organizationId: "org0215",
    templateId: "440b537b-d756-4454-ae94-adc1db6530df",
    head: material,
    tables: { 物料明细: ["visitMaterialDetail", materialRows] },
  }),
  template({
    busiObject: "visitMonthlyCheck",
    templateName: "月度盘点",
    head: monthly,
    tables: { 盘点明细: ["visitCheckDetail", counted("surplus")] },
  }),
  template({
    busiObject: "visitPurchaseReport",
    templateName: "进货上报",
    templateId: "6a612730-fd89-43d7-aa2a-9063c5a45b71",
    head: purchase,
    tables: { 进货明细: ["visitReportDetail", counted("ext05")] },
  }),
  template({ busiObject: "visitSummary", templateName: "拜访总结", head: summary }),

  template({
    busiObject: "DistributorDisplay",
    templateName: "经销商陈列检查",
    head: display,
    tables: {
      付费陈列: ["DistributorPayDisplay", paidRows],
      品项陈列: ["DistributorItemDisplay", displayRows],
    },
  }),
  template({
    busiObject: "DistributorMaterial",
    templateName: "经销商物料与氛围",
    head: material,
    tables: { 物料明细: ["DistributorMaterialDetail", materialRows] },
  }),
  template({
    busiObject: "DistributorStock",
    templateName: "经销商月度盘点",
    head: monthly,
    tables: { 盘点明细: ["DistributorStockDetail", counted("surplus")] },
  }),
  template({
    busiObject: "DistributorPurchase",
    templateName: "经销商进货上报",
    head: purchase,
    tables: { 进货明细: ["DistributorPurchaseDetail", counted("ext05")] },
  }),
  template({ busiObject: "DistributorSummary", templateName: "经销商拜访总结", head: summary }),
];

provide({ rows: { templates } });
