/** What customers and outlets are sorted by: channels, types, grades. */
import { settings } from "#core/config";
import { organizations } from "#standin/data/organization";

/** A customer's channel type; its code is that of the form template that creates and edits the customer. */
const customerChannels = "总经销商 零售商 直销客户 大户 电商 散户 配送站 外加工厂 内加工厂 特殊渠道"
  .split(" ")
  .map((name, index) => {
    const code = String(index + 1).padStart(2, "0");
    return { id: code, code, name, ispotential: 0, isapply: code === "02" ? 0 : 1, isEnable: 1 };
  });

export const channelTypes = [
  ...customerChannels,
  { id: "98", code: "98", name: "潜在总经销", ispotential: 1, isapply: 0, isEnable: 1 },
  { id: "99", code: "99", name: "潜在零售商", ispotential: 1, isapply: 0, isEnable: 1 },
];

/** An outlet's channel, with the terminal types found in it. */
const CANALS = {
  流通: ["名烟名酒店", "便利店", "批发部"],
  餐饮: ["酒店", "中餐馆", "火锅烧烤", "小吃快餐"],
  商超: ["大卖场", "连锁超市", "社区超市"],
  夜场: ["酒吧", "KTV"],
  团购: ["团购联盟商"],
};

const GRADES = { A: "A级（核心）", B: "B级（重点）", C: "C级（普通）" };

const canals = Object.keys(CANALS).map((name, index) => ({
  id: name === "团购" ? settings.groupPurchaseChannelId : `canal${index + 1}`,
  code: `0${index + 1}`,
  name,
}));

export const terminalGrades = canals.flatMap((canal) =>
  Object.entries(GRADES).map(([code, name], index) => ({
    id: `grade${canal.code}${code}`,
    code,
    name,
    canalTypeId: canal.id,
    canalTypeName: canal.name,
    organization: organizations.map(({ id }) => ({ id })),
    sortNum: index + 1,
    isEnable: 1,
  })),
);

export const terminalTypes = canals.flatMap((canal) =>
  CANALS[canal.name as keyof typeof CANALS].map((name, index) => ({
    id: `type${canal.code}0${index + 1}`,
    code: `${canal.code}0${index + 1}`,
    name,
    canalTypeId: canal.id,
    isEnable: 1,
  })),
);

/** Each channel names the grade and the type that a new outlet starts with. */
export const canalTypes = canals.map((canal) => {
  const grade = terminalGrades.findLast(({ canalTypeId }) => canalTypeId === canal.id);
  const type = terminalTypes.find(({ canalTypeId }) => canalTypeId === canal.id);
  return {
    ...canal,
    terminalGradeId: grade?.id,
    terminalGradeName: grade?.name,
    terminalTypeId: type?.id,
    terminalTypeName: type?.name,
    isEnable: 1,
  };
});
