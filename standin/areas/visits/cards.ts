/** What was entered on the cards of the visits that have taken place. */

import { dealerVisits, plannedDay, STATUS, subjectCards, visits } from "#standin/areas/visits/data";
import { goods, goodsCategories } from "#standin/data/goods";
import { Chance } from "#standin/data/random";
import { FESTIVAL } from "#standin/data/season";
import { pictureUrl } from "#standin/pictures";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

const chance = new Chance(131);

const photos = (...signs: string[]): string =>
  signs.map((sign) => pictureUrl(chance.whole(0, 30), sign)).join(",");

const rows = (count: number, make: (index: number) => object) =>
  Array.from({ length: count }, (_, index) => ({ id: `row${index + 1}`, ...make(index) }));

const stock = (surplus: string) => (index: number) => {
  const { id, name, unitName, specification, price } = goods[index * 3]!;
  const [bought, left] = [chance.whole(1, 8), chance.whole(1, 5)];
  return {
    goodsId: id,
    goodsId_Name: name,
    unitName,
    specification,
    price,
    purchaseCount: bought,
    ext01: bought * 6,
    [surplus]: left,
    ext02: left * 6,
    productDate: plannedDay(-chance.whole(90, 400)),
    remark: null,
  };
};

/** By the card's code; texts and numbers as the templates of the cards name them. */
const CONTENTS: Record<string, (visitDate: number) => object> = {
  DISPLAY_CHECK: (visitDate) => {
    const shelves = rows(2, (index) => ({
      categoryId: goodsCategories[index]!.id,
      displayTypeId: `VH003-${index + 1}`,
      displaySurface: chance.whole(2, 8),
      bottleCount: chance.whole(6, 40),
      productDate: plannedDay(-chance.whole(60, 300)),
      photos: photos("架"),
    }));
    return {
      isDisplay: 1,
      isMainPosition: chance.whole(0, 1),
      displayArea: chance.whole(1, 6),
      layerCount: chance.whole(1, 4),
      occupancy: 35.5,
      isClean: 1,
      hasPrice: 0,
      competitor: "某某特曲",
      displayDate: visitDate,
      panoramaPhotos: photos("全", "景"),
      doorPhotos: photos("名烟名酒"),
      remark: "端架两组，价格牌缺一张，已提醒店主补齐。",
      payDisplays: rows(1, () => ({
        itemId: "varnholt-PayDisplay-1",
        num: 2,
        price: 300,
        amount: 600,
        isQualified: 1,
        photos: photos("灯"),
        remark: null,
      })),
      // Outlets and dealers have a name each for these.
      displays: shelves,
      itemDisplays: structuredClone(shelves),
    };
  },
  MATERIALS_CHECK: () => ({
    atmosphereId: "VH007-1",
    hasDoorSign: 1,
    photos: photos("氛", "围"),
    remark: null,
    details: rows(2, (index) => ({
      goodsId: `VH006-${index + 1}`,
      ext04: chance.whole(1, 6),
      isIntact: 1,
      photos: photos("物"),
    })),
  }),
  MONTHLY_CHECK: (visitDate) => ({
    checktDate: visitDate,
    lastCheckDate: plannedDay(-34),
    checker: "店主",
    remark: null,
    details: rows(2, stock("surplus")),
  }),
  PURCHASE_REPORT: (visitDate) => ({
    reportDate: visitDate,
    lastReportDate: plannedDay(-20),
    reporter: "店主",
    details: rows(2, stock("ext05")),
  }),
  SUMMARY: () => ({
    content: `客户对${FESTIVAL}活动政策认可，端架陈列已恢复，库存可销三周。`,
    problem: "隔壁新开一家烟酒店，低价促销竞品。",
    plan: "下周送价格牌，跟进节前备货。",
    nextDate: plannedDay(7),
    photos: photos("名烟名酒"),
  }),
};

/** A visit in progress has one or two steps done, never the last. */
export const visitCards = [...visits, ...dealerVisits]
  .filter(({ isSigned }) => isSigned)
  .flatMap((visit) => {
    const steps = subjectCards.filter(
      ({ subjectId, code }) => subjectId === visit.subjectId && code !== "SIGN",
    );
    return (visit.status === STATUS.done ? steps : steps.slice(0, -1).slice(0, 2)).map(({ code }) => ({
      id: `${visit.id}-${code}`,
      recordId: visit.id,
      card: code,
      ...CONTENTS[code]!(visit.visitDate),
    }));
  });

declare module "#standin/engine" {
  interface Tables {
    visitCards: Row[];
  }
}

provide({ tables: { visitCards } });
