/** Form template: the execution bill of an activity. */
import { provide } from "#standin/provide";
import {
  archive,
  fixed,
  float,
  integer,
  label,
  longText,
  map,
  must,
  phone,
  photos,
  refer,
  template,
  text,
  time,
  yesNo,
} from "#standin/template";

const category = refer("template_goodscategory", "productCategoryId", "品项", must);
const goods = (settings: object = {}) =>
  refer("deal_goods", "productInfoId", "商品", {
    refshowcontent: "name",
    refrel: [{ key: "price", showLabel: "单价（元）" }],
    ...settings,
  });
const amount = float("amount", "金额（元）", { ...fixed, maxLength: "9", precision: "2" });
const photo = (key: string, title: string, settings: object = {}) =>
  photos(key, title, { maxLength: "9", ...settings });

const execution = template({
  busiObject: "merSumInspect",
  templateName: "活动执行单",
  head: [
    label("billCode", "执行单号"),
    label("applyObject", "活动对象"),
    label("marrkDate", "执行日期"),
    map("address", "执行地址", { ...must, maxLength: "100" }),
    text("linkman", "现场负责人", { ...must, maxLength: "20" }),
    phone("phone", "联系电话", must),
    time("startTime", "开始时间", must),
    time("endTime", "结束时间"),
    integer("tableCount", "桌数", { maxLength: "4" }),
    integer("personCount", "参加人数", { ...must, maxLength: "5" }),
    integer("newCount", "其中新客户人数", { maxLength: "5" }),
    float("wineCount", "现场用酒（瓶）", { maxLength: "5", precision: "1" }),
    yesNo("hasBanner", "现场是否有条幅、展架等品牌物料"),
    yesNo("isOnTime", "是否按时开始", must),
    yesNo("isQualified", "执行是否合格", must),
    photo("ext30", "签到照片", must),
    photo("ext31", "现场全景照片", must),
    photo("ext32", "用酒照片", { busiTip: "瓶盖与酒盒同时入镜" }),
    longText("effect", "活动效果", must),
    longText("remark", "备注"),
  ],
  tables: {
    陈列: [
      "merSumInspectDisplay",
      [
        category,
        archive("VH003", "陈列方式", "displayTypeId", "陈列方式", must),
        integer("displaySurface", "陈列面数", { ...must, maxLength: "4" }),
        integer("realSurface", "实际面数", { ...must, maxLength: "4" }),
        yesNo("isQualified", "是否合格"),
        photo("photos", "陈列照片", must),
      ],
    ],
    费用: [
      "merSumInspectFee",
      [
        archive("VH017", "费用方式", "ext17", "费用方式", must),
        goods(),
        integer("num", "数量（瓶）", { maxLength: "6" }),
        float("ext02", "数量（箱）", { maxLength: "6", precision: "2" }),
        float("ext11", "现金（元）", { maxLength: "8", precision: "2" }),
        amount,
        photo("photos", "票据照片"),
        longText("remark", "说明"),
      ],
    ],
    价格: [
      "merSumInspectPrice",
      [
        category,
        float("retailPrice", "零售价（元）", { ...must, maxLength: "6", precision: "2" }),
        float("dealPrice", "成交价（元）", { maxLength: "6", precision: "2" }),
        yesNo("isMarked", "是否明码标价"),
      ],
    ],
    销售: [
      "merSumInspectSale",
      [
        goods(must),
        archive("VH010", "销售类型", "ext10", "销售类型"),
        integer("num", "数量（瓶）", { ...must, maxLength: "6" }),
        float("ext02", "数量（箱）", { maxLength: "6", precision: "2" }),
        amount,
      ],
    ],
    人员: [
      "merSumInspectPerson",
      [
        refer("template_person", "person", "执行人", must),
        phone("phone", "电话"),
        text("duty", "分工", { maxLength: "20" }),
      ],
    ],
  },
});

provide({ rows: { templates: [execution] } });
