/** The papers that are kept about an outlet. */
import type { Chance } from "#standin/data/random";
import type { Row } from "#standin/query";

/** The kinds of papers; every outlet has a group for each. */
export const attachGroups = ["营业执照", "陈列协议", "其他资料"].map((name, index) => ({
  id: `attachGroup${index + 1}`,
  name,
}));

export function filesOf(chance: Chance, group: Row, terminalStoreId: string) {
  const list = Array.from({ length: chance.happens(40) ? chance.whole(1, 2) : 0 }, (_, index) => ({
    id: `${group["id"]}${terminalStoreId}${index}`,
    url: `/standin/picture/${chance.whole(0, 30)}/${encodeURIComponent(group["name"])}.svg`,
    orginlName: `${group["name"]}${index + 1}`,
    attachGroupId: group["id"],
    terminalStoreId,
    type: "svg",
  }));
  return { list: list.length ? list : null, attachmentCount: list.length };
}
