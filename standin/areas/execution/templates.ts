/** Form templates: the sign-up for an activity, its execution bill and the patrol bill. */
import { provide } from "#standin/provide";
import {
  archive,
  date,
  fixed,
  float,
  integer,
  label,
  longText,
  must,
  phone,
  photos,
  refer,
  template,
  text,
  yesNo,
} from "#standin/template";

// A table always shows one row, so a required field in it would have to be filled on every bill.
const category = refer("template_goodscategory", "productCategoryId", "品项");
const displayWay = archive("VH003", "陈列方式", "displayTypeId", "陈列方式");
const goods = refer("deal_goods", "productInfoId", "商品", {
  refshowcontent: "name",
  refrel: [{ key: "price", showLabel: "单价（元）" }],
});
const bottles = integer("num", "数量（瓶）", { maxLength: "6" });
const cases = float("ext02", "数量（箱）", { maxLength: "6", precision: "2" });
const yuan = (key: string, title: string, settings: object = {}) =>
  float(key, `${title}（元）`, { maxLength: "9", precision: "2", ...settings });
const amount = yuan("amount", "金额", fixed);
const photo = (key: string, title: string, settings: object = {}) =>
  photos(key, title, { maxLength: "9", needWatermark: "1", ...settings });

const signUp = template({
  busiObject: "applyattendr",
  templateName: "活动报名单",
  head: [
    text("applyObject", "报名对象", { ...must, maxLength: "50" }),
    text("applyPerson", "联系人", { ...must, maxLength: "20" }),
    phone("phone", "联系电话"),
    text("address", "地址", { maxLength: "100" }),
    date("startDate", "开始日期", must),
    date("endDate", "结束日期"),
    longText("remark", "备注"),
  ],
  tables: {
    用酒计划: ["applyShipment", [category, bottles]],
    执行人: ["applyTerminalSignPerson", [refer("template_person", "personId", "执行人")]],
  },
});

const execution = template({
  busiObject: "merSumInspect",
  templateName: "活动执行单",
  head: [
    label("billCode", "执行单号"),
    label("applyBaseName", "活动"),
    label("applyObject", "活动对象"),
    label("marrkDate", "执行日期"),
    text("linkman", "现场负责人", { ...must, maxLength: "20" }),
    phone("phone", "联系电话"),
    integer("personCount", "参加人数", { maxLength: "5" }),
    yesNo("isQualified", "执行是否合格"),
    photo("ext30", "现场照片", must),
    photo("ext31", "用酒照片", { maxLength: "3", busiTip: "瓶盖与酒盒同时入镜" }),
    photo("ext32", "票据照片", { needWatermark: "0" }),
    longText("effect", "活动效果"),
  ],
  tables: {
    陈列: [
      "merSumInspectDisplay",
      [
        category,
        displayWay,
        integer("displaySurface", "陈列面数", { maxLength: "4" }),
        integer("realSurface", "实际面数", { maxLength: "4" }),
        photo("photos", "陈列照片"),
      ],
    ],
    费用: [
      "merSumInspectFee",
      [
        archive("VH017", "费用方式", "ext17", "费用方式"),
        goods,
        bottles,
        cases,
        yuan("ext11", "现金"),
        amount,
      ],
    ],
    价格: ["merSumInspectPrice", [category, yuan("retailPrice", "零售价"), yuan("dealPrice", "成交价")]],
    销售: [
      "merSumInspectSale",
      [goods, archive("VH010", "销售类型", "ext10", "销售类型"), bottles, cases, amount],
    ],
    人员: [
      "merSumInspectPerson",
      [refer("template_person", "person", "执行人"), text("duty", "分工", { maxLength: "20" })],
    ],
  },
});

const patrol = template({
  busiObject: "merSumPotrol",
  templateName: "巡查单",
  head: [
    label("billCode", "巡查单号"),
    label("applyObject", "巡查对象"),
    yesNo("isQualified", "巡查是否合格"),
    photo("ext30", "巡查照片", must),
    longText("remark", "巡查意见"),
  ],
  tables: {
    陈列: [
      "merSumPotrolDisplay",
      [category, displayWay, integer("realSurface", "实际面数", { maxLength: "4" })],
    ],
    销售: ["merSumPotrolSale", [goods, bottles, amount]],
    价格: ["merSumPotrolPrice", [goods, yuan("retailPrice", "零售价")]],
    竞品: [
      "merSumPotrolCompGoods",
      [archive("VH020", "竞品", "productCompGoodsId", "竞品"), yuan("retailPrice", "零售价")],
    ],
    物料: [
      "merSumPotrolGoods",
      [archive("VH006", "宣传物料", "productGoodsId", "宣传物料"), integer("count", "数量")],
    ],
    费用: ["merSumPotrolFee", [goods, bottles, amount]],
  },
});

provide({ rows: { templates: [signUp, execution, patrol] } });
