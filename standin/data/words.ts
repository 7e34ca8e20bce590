/** The words that names and addresses are made of. */

import type { Chance } from "#standin/data/random";
import { hostile, MARKUP } from "#standin/demo";

const SURNAMES = [..."王李张刘陈杨赵黄周吴徐孙胡朱高林何郭马罗梁宋郑谢韩唐冯于董萧", "欧阳", "诸葛"];
const GIVEN_NAMES =
  "伟 芳 娜 敏 静 磊 洋 艳 勇 军 杰 涛 超 明 霞 秀英 建国 志强 海燕 晓东 雨桐 子轩 梦琪 浩然 文博 淑华 玉兰 立新 国庆 思远".split(
    " ",
  );

export const ROADS =
  "泉城路 经十路 解放路 历山路 文化东路 山大路 花园路 工业南路 北园大街 济洛路 纬二路 经七路 英雄山路 舜耕路 二环东路 洪家楼南路 闵子骞路 和平路 青年东路 明湖西路".split(
    " ",
  );

const SHOP_NAMES =
  "泉城 鑫源 好邻居 福满楼 老济南 聚贤 金鼎 顺达 四季春 百家 鸿运 天天 大明湖 趵突泉 万和 同福 御品 瑞丰 家家乐 壹号 东方红 醉八仙 千佛山 春江".split(
    " ",
  );

/** Names that a screen must show as plain text, whatever they contain. */
export const HOSTILE_NAMES = [
  hostile(`${MARKUP}烟酒店`, "鑫源烟酒店"),
  hostile(`"老王"家的'小酒铺'`, "老王酒铺"),
  hostile("100%纯粮酒坊&茶庄 #1 A=B", "纯粮酒坊"),
  hostile("醉美人间🍶🥂小酒馆👨‍👩‍👧", "醉美人间酒行"),
  hostile("{{name}} <%= name %> </script><script>window.__hacked=1</script>", "恒泰名酒行"),
  hostile(
    "济南市历下区泉城路步行街大明湖畔正宗百年老字号名烟名酒茶叶礼品专营连锁有限责任公司第一百二十八分店",
    "大明湖名烟名酒",
  ),
];

export const personName = (chance: Chance): string => chance.pick(SURNAMES) + chance.pick(GIVEN_NAMES);

/** As shop signs go; a branch is named after its road. */
export function shopName(chance: Chance, kinds: readonly string[], at: string): string {
  const owner = chance.happens(20) ? `${chance.pick(SURNAMES)}记` : chance.pick(SHOP_NAMES);
  const road = ROADS.find((name) => at.includes(name));
  const branch = chance.happens(25) && road ? `（${road}店）` : "";
  return owner + chance.pick(kinds) + branch;
}

export const address = (chance: Chance): string =>
  chance.pick(ROADS) +
  chance.whole(1, 299) +
  "号" +
  (chance.happens(30) ? `${chance.whole(1, 20)}号楼底商` : "");
