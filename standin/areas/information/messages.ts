/**
 * Messages and warnings for every account but the patrol's, which shows the empty state. Some arrive only while the
 * server runs. Approval messages come from the workflow.
 */

import { DAY, MINUTE } from "#core/dates";
import { visits } from "#standin/areas/visits/data";
import { accounts } from "#standin/data/accounts";
import { outlets } from "#standin/data/outlets";
import { Chance, dayMs } from "#standin/data/random";
import { HOSTILE_NAMES } from "#standin/data/words";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

const chance = new Chance(87);

/** Catalog "1" holds messages, "2" warnings. */
export const messageTypes = [
  { id: "001", name: "审批消息", catalogId: "1" },
  { id: "002", name: "系统消息", catalogId: "1" },
  { id: "003", name: "日程提醒", catalogId: "1" },
  { id: "004", name: "目标进度", catalogId: "1" },
  { id: "101", name: "库存预警", catalogId: "2" },
  { id: "102", name: "协议到期", catalogId: "2" },
  { id: "103", name: "超期未拜访", catalogId: "2" },
];

/** The services put the names of shops into their texts as they are, markup or not. */
const shop = () => (chance.happens(10) ? chance.pick(HOSTILE_NAMES) : chance.pick(outlets).name);

const daysSince = (time: string): number => Math.floor((Date.now() - Date.parse(time)) / DAY);
const visited = new Set(visits.filter(({ isSigned }) => isSigned).map(({ terminalId }) => terminalId));
const neglected = outlets.filter(
  ({ id, lastVisitTime }) => lastVisitTime && daysSince(lastVisitTime) > 20 && !visited.has(id),
);

function neglect(daysAgo: number): string {
  const { name, lastVisitTime } = chance.pick(neglected);
  return `${name}已 ${daysSince(lastVisitTime!) - daysAgo} 天未拜访，超出拜访周期。`;
}

/** A little less than the part of the month that had passed by then, in percent. */
function salesProgress(daysAgo: number): number {
  const day = new Date(dayMs(-daysAgo));
  const lastDay = new Date(day.getFullYear(), day.getMonth() + 1, 0);
  return Math.round((93 * day.getDate()) / lastDay.getDate());
}

const TEXTS: Record<string, (daysAgo: number) => string> = {
  "002": () => chance.pick(["版本 1.0.0 已发布，新增终端批量巡查。", "您的密码已使用 90 天，建议尽快修改。"]),
  "003": () => `明天有 <b>${chance.whole(2, 6)}</b> 家终端待拜访，第一站：${shop()}。`,
  "004": (daysAgo) =>
    `<p>本月销量完成率 <b style="color:#d4380d">${salesProgress(daysAgo)}%</b></p><p>落后序时进度，请关注。</p>`,
  "101": () => `${shop()}的库存仅剩 <b>${chance.whole(1, 9)}</b> 箱，低于安全库存。`,
  "102": () => `${shop()}的陈列协议将于 ${chance.whole(3, 30)} 天后到期，请及时续签。`,
  "103": neglect,
};

export const messages = accounts
  .filter(({ login }) => login !== "patrol")
  .flatMap(({ id: userId, login, person }) =>
    // The others are about outlets and targets, which are no business of a dealer's.
    Object.entries(TEXTS).flatMap(([typeId, text]) =>
      Array.from(
        { length: person.ownerCustomerId && typeId !== "002" ? 0 : typeId === "101" ? 18 : 5 },
        (_, index) => ({
          id: `message-${login}-${typeId}-${index}`,
          userId,
          typeId,
          content: text(index),
          time: index
            ? dayMs(-index, 18) - chance.whole(0, 600) * MINUTE
            : Date.now() + chance.whole(2, 30) * MINUTE,
        }),
      ),
    ),
  );

/** Who has read what; all that is older than two days counts as read. */
export const readMarks: { userId: string; id: string }[] = [];

export const subscriptions = accounts
  .filter(({ login }) => login !== "patrol")
  .flatMap(({ id: userId, login }) =>
    messageTypes.map(({ id, name }, index) => ({
      id: `subscription-${login}-${id}`,
      userId,
      msgTypeId: id,
      msgTypeName: name,
      isBook: index % 4 === 3 ? "0" : "1",
    })),
  );

declare module "#standin/engine" {
  interface Tables {
    messages: Row[];
    messageTypes: Row[];
    readMarks: Row[];
    subscriptions: Row[];
  }
}

provide({ tables: { messages, messageTypes, readMarks, subscriptions } });
