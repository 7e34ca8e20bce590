/**
 * Short lists that only pickers offer: what the bills of the ERP system, the visits and the outlet forms choose
 * from. All lie in one table, told apart by `list`.
 */
import { customers, isDealer } from "#standin/data/customers";
import { goods } from "#standin/data/goods";
import { organizations } from "#standin/data/organization";

const LISTS = {
  creditGrade: "AAA级 AA级 A级 B级 C级",
  transportMode: "公路整车 公路零担 铁路集装箱 客户自提",
  supplier: "济南泉韵广告传媒有限公司 山东鼎盛展具制造有限公司 历下区捷印图文店 青岛海蓝会展服务有限公司",
  incomeExpense: "市场推广费 陈列费 品鉴用酒 宴席赠酒 业务招待费 运输费",
  productType: "成品酒 散酒 包装物 促销品",
  visitSubject: "日常拜访 陈列检查 新品推广 节前备货 客诉处理 政策宣讲",
  visitMaterial: "海报 易拉宝 价格牌 瓶贴 桌卡 太阳伞 品牌礼袋",
  secondaryTerminalType: "临街旺铺 社区底商 写字楼 景区 交通枢纽",
  chain: "银座集团 大润发 统一银座便利 华联超市 橙子便利",
};

interface Option {
  list: string;
  id: string;
  code: string;
  name: string;
  [field: string]: unknown;
}

const option = (list: string, index: number, name: string, more: object = {}): Option => {
  const code = String(index + 1).padStart(2, "0");
  return { list, id: `${list}${code}`, code, name, ext01: `1001AK${list}${code}`, isEnable: 1, ...more };
};

const options = (list: string, names: string, more: (index: number) => object = () => ({})): Option[] =>
  names.split(" ").map((name, index) => option(list, index, name, more(index)));

/** Entries of the archives that the pickers know by their id or code. */
const inArchive = (id: string, names: string): Option[] =>
  options(id, names, () => ({ custDoc: { id, code: id } }));

const unit = organizations[0]!;
const dealers = customers.filter(isDealer);

export const pickerOptions: Option[] = [
  ...Object.entries(LISTS).flatMap(([list, names]) =>
    options(list, names, () => ({ organizationId: unit.id, organizationCode: unit.code })),
  ),

  ...inArchive("64777732-e293-47da-8cb0-d83d313c56c2", "增值税专用发票 增值税普通发票 电子发票 不开票"),
  ...inArchive("64755532-e293-47da-8cb0-d83d313c56c2", "预算内 预算外 专项预算"),
  ...inArchive("64733332-e293-47da-8cb0-d83d313c56c2", "出厂价 批发价 团购价 活动价"),
  ...inArchive("QY110", "上班打卡 下班打卡 日常签到 会议签到").map((type, index) => ({
    ...type,
    code: ["8", "9", "1", "5"][index]!,
  })),
  ...inArchive("qvl110", "是否铺货 陈列是否规范 价格是否统一 日期是否新鲜"),
  ...organizations.map((one, index) =>
    option("creditDomain", index, one.creditcontrolname, {
      code: one.creditcontrolcode,
      ext01: one.creditcontrolext01,
      custDoc: { id: "64744432-e293-47da-8cb0-d83d313c56c2" },
    }),
  ),

  // The ERP system's own bill types, which the app must filter out.
  ...options("transactionType", "价格调整 临时调价 促销调价", () => ({ parentbilltype: 4313 })),
  ...options("creditType", "信用额度申请 临时额度申请 年度额度调整", () => ({
    list: "transactionType",
    parentbilltype: 4320,
  })),
  option("transactionType", 8, "系统内部单据", { id: "1001AK1000000000ZW4I", parentbilltype: 4320 }),
  ...organizations.flatMap(({ creditcontrolext01 }) =>
    options("quotaType", "固定额度 临时额度 旺季额度", (index) => ({
      id: `quota${creditcontrolext01}${index}`,
      pkOrg: creditcontrolext01,
    })),
  ),

  ...organizations.flatMap(({ code }) =>
    options("deliveryPlace", "济南中心仓 淄博分仓 青岛港前置仓", (index) => ({
      id: `place${code}${index}`,
      pk_defdoc: `1001AKplace${code}${index}`,
      orgCode: code,
    })),
  ),
  ...dealers.flatMap(({ id }, dealer) =>
    options("secondDealer", "诚信批发部 便民烟酒批发 老街坊副食批发", (index) => ({
      id: `second${dealer}${index}`,
      code: `EP${dealer}${index}`,
      supplierId: id,
    })),
  ),
  // What an activity allows to be sold, and what earlier ones did.
  ...goods.map(({ name, description, price, unitCode, unitId, unitName }, index) =>
    option("activityGoods", index, name, {
      ...{ description, price, unitCode, unitId, unitName },
      dr: index % 3 === 0 ? 1 : 0,
    }),
  ),
];
