/** What is agreed with an outlet, and the papers that are kept about it. */
import { terminalGrades } from "#standin/data/channels";
import { type Chance, dayMs } from "#standin/data/random";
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

/** One agreement after the other, a year each; the last one may be in force. */
export function agreementsOf(chance: Chance, outletId: string, name: string, dealer: Row, grade: Row): Row[] {
  if (!chance.happens(50)) return [];
  const grades = terminalGrades.filter(({ canalTypeId }) => canalTypeId === grade["canalTypeId"]);
  const started = chance.whole(20, 340);
  return [1, 0].map((yearsAgo) => {
    const level = yearsAgo ? chance.pick(grades) : grade;
    const begin = dayMs(-started - yearsAgo * 365);
    return {
      id: `agreement${outletId}${yearsAgo}`,
      code: `XY${new Date(begin).getFullYear()}${outletId.slice(-5)}`,
      terminalid: outletId,
      terminalname: name,
      newLevelid: level["id"],
      newLevelname: level["name"],
      customerId: dealer["id"],
      customerName: dealer["name"],
      protocolBegindate: begin,
      protocolEnddate: begin + 364 * 86_400_000,
      auditStatus: "2",
      effectiveStatus: yearsAgo ? "3" : "1",
    };
  });
}
