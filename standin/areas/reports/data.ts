/** Ten days of work reports of the first business unit. Most people have yet to write today's. */
import { accounts } from "#standin/data/accounts";
import { organizations, persons } from "#standin/data/organization";
import { Chance } from "#standin/data/random";
import { townTime } from "#standin/data/team";
import { pictureUrl } from "#standin/pictures";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

/**
 * Makes up the reports of the first organization's salesmen for today and the nine days before,
 * then comments on some of the earlier ones. Comments are derived from the finished reports and
 * point back to them by objId, so the reports must be built first.
 */
declare module "#standin/engine" {
  interface Tables {
    dailyReports: Row[];
    reportComments: Row[];
  }
}

const chance = new Chance(142);

/**
 * The keys are field names of a report: each gets one text picked from its list.
 */
const TEXTS = {
  content: [
    "走访泺源大街沿线烟酒店，整理端架陈列，补齐价格牌。",
    "陪同经销商盘点库存，核对本月回款，落实节前备货计划。",
    "跟进两场婚宴用酒，新开发餐饮终端一家。",
  ],
  tomContent: ["继续走访历下区核心终端，签订陈列协议。", "拜访团购客户，确认品鉴会名单。"],
  ext01: ["竞品推出买三赠一活动，中档产品动销加快。", "节前礼盒装需求明显上升。"],
  ext02: ["个别终端零售价低于指导价。", "部分门店海报破损，需要更换。"],
  ext03: ["申请品鉴用酒两箱。", "需要补充海报和价格牌各五十份。"],
};
const REMARKS = ["工作扎实，继续保持。", "价格问题请本周内跟进并反馈。", "物料已安排，周五前到位。"];

function report(person: Row, days: number): Row {
  // Adds up to three hours to 17, so a draw of 90 gives 18.5, half past six.
  const time = townTime(days, 17 + chance.whole(0, 180) / 60);
  const planVisitNum = chance.whole(5, 9);
  // Visits made are taken off the plan, so they never exceed it.
  const visited = {
    terminalVisitNum: planVisitNum - chance.whole(0, 2),
    customerVisitNum: chance.whole(0, 2),
  };
  const picture = pictureUrl(chance.whole(0, 30), "店");
  return {
    id: `report${person["code"]}${days}`,
    ...{ personId: person["id"], personName: person["name"], memberId: person["userId"] },
    ...{ daytime: time, creationTime: time, ts: time },
    ...Object.fromEntries(Object.entries(TEXTS).map(([field, texts]) => [field, chance.pick(texts)])),
    report: JSON.stringify([{ isInit: true, planVisitNum, ...visited, signNum: 4 }]),
    attachments: days % 2 ? [{ attachmentUrl: picture, fileName: picture, type: "jpg" }] : [],
  };
}

const staff = persons.filter(
  ({ organizationId, postName }) => organizationId === organizations[0]!.id && postName === "业务员",
);
const punctual = accounts.find(({ login }) => login === "bound")!.person;

const dailyReports = staff
  .flatMap((person, who) =>
    Array.from({ length: 10 }, (_, back) => 0 - back)
      .filter((days) => (days === 0 ? person.id === punctual.id : (who - days) % 7 !== 6))
      .map((days) => report(person, days)),
  )
  .filter(({ daytime }) => daytime < Date.now());

const reportComments = dailyReports
  .filter(({ daytime }, index) => index % 3 === 0 && daytime < townTime(0, 0))
  .map(({ id, personId, daytime }) => {
    const { departmentId } = persons.find((person) => person.id === personId)!;
    // The first person listed in the department counts as its head, so the order of persons
    // matters.
    const head = persons.find((person) => person.departmentId === departmentId)!;
    return {
      ...{ id: `comment-${id}`, objId: id, userId: head.userId, userName: head.name },
      ...{ content: chance.pick(REMARKS), star: chance.whole(3, 5), creationTime: daytime + 3_600_000 },
    };
  });

provide({ tables: { dailyReports, reportComments } });
