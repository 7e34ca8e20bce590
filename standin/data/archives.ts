/** The company's own archives: short lists that a form's fields choose from, each known by a code. */
const ARCHIVES: Record<string, [name: string, entries: string]> = {
  VH003: ["陈列方式", "端架 堆头 专柜 酒柜 收银台 橱窗"],
  "varnholt-PayDisplay": ["付费陈列", "门头 灯箱 品牌专柜 主题堆头 整店形象包装"],
  VH006: ["宣传物料", "海报 易拉宝 价格牌 瓶贴 桌卡 太阳伞 品牌礼袋"],
  VH007: ["终端氛围", "浓厚 一般 没有"],
  VH010: ["销售类型", "零售 团购 宴席 品鉴"],
  VH012: ["协议项目", "陈列协议 包量协议 门头制作 品鉴用酒"],
  VH017: ["费用方式", "用现 用酒"],
  VH020: ["竞品", "鲁中大曲 齐州陈酿 海岱春"],
};

/** Where the pages look at the code of an entry. */
const CODES: Record<string, string> = { 用现: "00", 用酒: "10" };

export const archives = Object.entries(ARCHIVES).flatMap(([archive, [name, entries]]) =>
  entries.split(" ").map((entry, index) => ({
    id: `${archive}-${index + 1}`,
    code: CODES[entry] ?? `${archive}0${index + 1}`,
    name: entry,
    custDoc: { id: `archive-${archive}`, code: archive, name },
    isEnable: 1,
  })),
);
