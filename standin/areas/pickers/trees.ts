/** The hierarchies that the tree picker offers. */

import { type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

/** One line a record, indented by two spaces a level. */
function grow(outline: string, below: string, record: (name: string, id: string) => Row): Row[] {
  const top: Row[] = [];
  const levels = [top];
  for (const line of outline.split("\n").filter((text) => text.trim())) {
    const depth = line.search(/\S/) / 2;
    const list = levels[depth]!;
    const parent = levels[depth - 1]?.at(-1)?.["id"];
    const id = `${parent ?? ""}${String(list.length + 1).padStart(2, "0")}`;
    const node: Row = { id, iDepth: depth + 1, ...record(line.trim(), id), [below]: [] };
    list.push(node);
    levels.splice(depth + 1, levels.length, node[below]);
  }
  return top;
}

const plain = (name: string, id: string) => ({ code: `C${id}`, name });

const CATEGORIES = `
经销商
  总经销商
  特约经销商
  专项经销商
    团购
    宴席
零售商
  连锁超市
  烟酒店
  餐饮店
电商`;

const REGIONS = `
华东区
  山东省
    济南市
    青岛市
    淄博市
  江苏省
    南京市
    徐州市
华北区
  北京市
西南区
  重庆市`;

const CLASSES = `
白酒
  浓香型
    特曲系列
    老窖系列
  酱香型
    陈酿系列
  清香型
啤酒
  瓶装
  听装
促销品
  酒具
  陈列物料
礼盒`;

const CHAINS = `
银座商城股份有限公司
  银座济南区域公司
    银座泉城广场店
    银座洪楼店
  银座淄博区域公司
家家悦集团股份有限公司
  家家悦济南分公司`;

const isOnSale = (name: string): number => Number(name !== "听装");

export const productClasses = grow(CLASSES, "lsChildClass", (cName) => ({ cName, iStatus: isOnSale(cName) }));

const trees = {
  HTTP_AGENT_GETAGENTCATEGORYLISTBYPARENTID: grow(CATEGORIES, "oSubCategories", plain),
  HTTP_AGENT_GETAGENTAREALISTTREE: grow(REGIONS, "oSubAreas", plain),
  HTTP_POS_CHAIN_ORG: grow(CHAINS, "child", (refName, id) => ({ refCode: `LS${id}`, refName })),
} as const;

provide({
  services: Object.entries(trees).map(([key, tree]) => service(key as keyof typeof trees, () => ok(tree))),
});
