/** Marketing activities that customers hold together with the company. */

import { customers } from "#standin/data/customers";
import { dayMs } from "#standin/data/random";
import { FESTIVAL, SEASON } from "#standin/data/season";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

const KINDS = ["二级经销商会议", "团购品鉴会", "专项活动", "回厂游"];
const TOPICS = [`${SEASON}新品品鉴`, `${FESTIVAL}团购答谢`, "经销商订货会", "酒厂参观", "终端店主联谊"];

/** The first customer hosts many, the others one each. */
export const activities = Array.from({ length: 60 }, (_, index) => {
  const host = customers[index < 45 ? 0 : index - 44]!;
  return {
    id: `activity${101 + index}`,
    merTopic: `${TOPICS[index % TOPICS.length]}（第${index + 1}场）`,
    applyTypeName: KINDS[index % KINDS.length],
    masterCustomerId: host.id,
    masterCustomerName: host.name,
    beginDate: dayMs(-index * 3),
    endDate: dayMs(-index * 3 + 1),
    approveStatus: index % 4,
  };
});

declare module "#standin/engine" {
  interface Tables {
    activities: Row[];
  }
}

provide({ tables: { activities } });
