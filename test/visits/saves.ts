import { type CardCode, visitCards } from "#areas/visits/cards";
import { subjects } from "#standin/areas/visits/data";
import { townDay, townTime } from "#standin/data/team";
import { pictureUrl } from "#standin/pictures";
import type { App } from "../support/app";
import type { SaveEntries, SaveEntry } from "../support/saves";
import { row } from "../support/steps";

const DAY = "pages/scheduleVisitIndex";

const openDealerVisit = (app: App) => app.shown.locator(".btn-customerVisitDetail .row-tap").first().tap();

/** Purchase reports send their days without a time. */
const reported = { reportDate: townDay(), lastReportDate: townDay(townTime(-20, 12)) };

/** Visits to outlets and dealers have the same cards, each with services of its own. */
const cards: [code: CardCode, title: string, label: string, stores: object][] = [
  ["DISPLAY_CHECK", "陈列检查", "陈列说明", { remark: "已补" }],
  ["MATERIALS_CHECK", "物料与氛围", "说明", { remark: "已补" }],
  ["MONTHLY_CHECK", "月度盘点", "说明", { remark: "已补" }],
  ["PURCHASE_REPORT", "进货上报", "上报人", { reporter: "已补", ...reported }],
  ["SUMMARY", "拜访总结", "存在问题", { problem: "已补" }],
];
const cardEntries = cards.flatMap(([code, title, label, stores]) =>
  (["terminal", "dealer"] as const).map((side): [string, SaveEntry] => [
    `${side} ${code}`,
    {
      open: [DAY, side === "terminal" ? "已完成" : openDealerVisit, title],
      change: { [label]: "已补" },
      sends: [`PUT ${visitCards[side][code].update}`],
      table: "visitCards",
      stores: { ...stores },
    },
  ]),
);

const { id: subjectId, code: subjectCode, name: subjectName } = subjects.at(-1)!;
const chooseSubject = async (app: App) => {
  await app.shown.getByText("拜访主题", { exact: true }).tap();
  await row(app, subjectName).tap();
};

/** Opens today's first unfinished visit in the compact build, where it has a publicity and a distribution card. */
async function openCompact(app: App) {
  const visit = { recordId: "visit132", posterDescription: "旧海报", storageCapacity: "80" };
  app.server.db.fixedCards.push({ ...visit, id: "publicity", card: "PUBLICITY_MATERIALS" });
  app.server.db.fixedCards.push({
    ...visit,
    id: "distribution",
    card: "DISTRIBUTION",
    parentId: "20",
    checkTypeId: "check1",
    picUrls: pictureUrl(1, "门头"),
  });
  await app.page.evaluate("__app.rest.isMin = true");
  await app.openPage(DAY);
  await row(app, "进行中").tap();
}

export default {
  ...Object.fromEntries(cardEntries),
  "a terminal visit": {
    open: [DAY, "进行中"],
    change: chooseSubject,
    button: "保存更改",
    // A sign-in since the page was opened must not be undone.
    sends: ["HTTP_VISIT_GETRECORDDETAIL", "PUT HTTP_VISIT_RECORDSUPD"],
    table: "visits",
    stores: { subjectId, subjectCode, subjectName },
  },
  "a dealer visit": {
    open: [DAY, openDealerVisit],
    change: chooseSubject,
    button: "保存更改",
    sends: ["HTTP_CUSTOMERVISIT_GETRECORDDETAIL", "PUT HTTP_CUSTOMERVISIT_RECORDSUPD"],
    table: "dealerVisits",
    stores: { subjectId, subjectCode, subjectName },
  },
  "a publicity card": {
    open: ["pages/home", openCompact, "宣传物料 编辑"],
    change: { 描述: "已补" },
    sends: ["POST HTTP_VISIT_PUBLICITYMATERIAL"],
    table: "fixedCards",
    stores: { bannersDescription: "已补" },
  },
  "a distribution card": {
    open: ["pages/home", openCompact, "铺货检查 编辑"],
    change: { 现存量: "35" },
    sends: ["POST HTTP_VISIT_DISTRIBUTION"],
    table: "fixedCards",
    stores: { parentId: "35" },
  },
  "an older summary": {
    open: ["pages/home", openCompact, "拜访小结 编辑"],
    change: (app) => app.shown.getByRole("textbox", { name: "拜访小结" }).fill("已补"),
    sends: ["POST HTTP_VISIT_SUMMARY"],
    table: "fixedCards",
    stores: { summary: "已补" },
  },
  "a sales report": {
    open: [DAY, "进行中", "销量上报记录", "本月补货", "更多", "编辑"],
    change: { 本月补货: "13" },
    sends: ["HTTP_VISIT_UPDSALEREPORT"],
    table: "fixedCards",
    stores: { "replenishtion.0.NReplenishtion": 13 },
  },
} satisfies SaveEntries;
