/** The production bases, the goods that each makes, and how requests narrow goods. */
import { isAmong } from "#standin/areas/erp/gateway";
import { goods } from "#standin/data/goods";
import { type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged } from "#standin/query";

export const BASES: Record<string, string> = {
  1: "济南基地",
  1201: "泰安基地",
  1301: "潍坊基地",
  1401: "临沂基地",
};

const spirits: Row[] = goods.filter(({ ispromotion }) => !ispromotion);

/** Each base makes a third of the range. */
export const materialsOf = (base: string): Row[] =>
  spirits
    .filter((_, index) => (index + Object.keys(BASES).indexOf(base)) % 3 === 0)
    .map((item) => ({
      cmaterialId: item["id"],
      cmaterialCode: item["code"],
      cmaterialFullName: item["name"],
      cmaterialSpecification: item["specification"],
      cmaterialModel: item["model"],
      cmaterialBasicUnit: "箱",
    }));

const hasKeyword = (item: Row, keyword = ""): boolean =>
  ["code", "name", "specification", "model"].some((field) => item[field].includes(keyword));

export function isWanted({ cmaterialId }: Row, conditions: Row): boolean {
  const item = spirits.find(({ id }) => id === cmaterialId)!;
  return (
    isAmong(item["productLineId"], conditions["productLineId"] ?? conditions["prodlineId"]) &&
    isAmong(item["brandId"], conditions["brandId"]) &&
    isAmong(item["code"], conditions["cmaterialCode"]) &&
    [item["goodsCategoryId"], item["goodsSeriesId"]].some((id) => isAmong(id, conditions["categoryId"])) &&
    hasKeyword(item, conditions["keyword"])
  );
}

provide({
  services: [
    service("zeb-base/base/goods/find-goods-fuzzy", ({ query }) =>
      paged(
        spirits.filter((item) => hasKeyword(item, query["keyword"])),
        query,
      ),
    ),
  ],
});
