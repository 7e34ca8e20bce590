/** Form template: the terminal agreement. */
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
} from "#standin/template";

const agreement = template({
  busiObject: "terminalScaleApply",
  templateName: "终端协议申请单",
  head: [
    label("terminalcode", "终端编码"),
    label("terminalname", "终端名称"),
    label("ext28", "渠道"),
    label("ext29", "终端类型"),
    label("originLevelname", "原等级"),
    refer("template_terminalgrade", "newLevelid", "申请等级", must),
    refer("template_terminaltype", "marketTyptid", "市场类型"),
    refer("customers", "customerId", "供货经销商", must),
    date("protocolBegindate", "协议开始日期", must),
    date("protocolEnddate", "协议结束日期", must),
    integer("targetSalenum", "目标销量（件）", { maxLength: "6" }),
    float("ext25", "目标销量（万）", { maxLength: "6", precision: "2" }),
    integer("ext3", "陈列月数", { maxLength: "2" }),
    float("ext4", "每月陈列费（元）", { maxLength: "6", precision: "2" }),
    float("ext5", "陈列费合计（元）", { ...fixed, maxLength: "8", precision: "2" }),
    text("applicant", "终端联系人", { maxLength: "20" }),
    phone("phone", "联系电话"),
    photos("ext30", "协议照片", { ...must, maxLength: "9", busiTip: "每页一张" }),
    longText("remark", "备注"),
  ],
  tables: {
    协议项目: [
      "terminalScaleApplyItem",
      [
        archive("VH012", "协议项目", "itemid", "协议项目", must),
        integer("displayNum", "陈列数量", { ...must, maxLength: "5" }),
        float("totalPayment", "支付金额（元）", { maxLength: "8", precision: "2" }),
      ],
    ],
  },
});

provide({ rows: { templates: [agreement] } });
