import assert from "node:assert/strict";
import { afterEach, beforeEach, mock, test } from "node:test";
import { nothing, type TemplateResult } from "lit-html";
import { appContext } from "#core/config";
import * as helpers from "#screen/helpers";
import * as spare from "#screen/helpers/spare";

/** A template's markup with its values filled in, without whitespace between elements. */
function written(part: unknown): string {
  if (part === nothing || part === null || part === undefined || typeof part === "function") return "";
  if (Array.isArray(part)) return part.map(written).join("");
  if (typeof part !== "object" || !("strings" in part)) return String(part);
  const { strings, values } = part as TemplateResult;
  const text = strings.map((string, index) => string + written(values[index])).join("");
  return text.replace(/\s+/g, " ").replace(/> /g, ">").replace(/ </g, "<");
}

/** Calls a helper with each first value and compares what shows. */
function shows<A>(helper: (value: A) => unknown, cases: [value: A, expected: string][]): void {
  for (const [value, expected] of cases) assert.equal(written(helper(value)), expected, `of ${value}`);
}

const at = (...time: [number, number, number, number, number, number?, number?]) =>
  new Date(time[0], time[1] - 1, ...(time.slice(2) as [number])).getTime();

beforeEach(() => {
  appContext.fileServiceUrl = "https://files.test";
});
afterEach(() => mock.timers.reset());
const now = (time: number) => mock.timers.enable({ apis: ["Date"], now: time });

test("counts and amounts are grouped, never rounded, and a missing one never reads as 0", () => {
  const cases: [value: helpers.Amount, figure: string, yuan: string][] = [
    [1234567.5, "1,234,567.5件", "￥1,234,567.50"],
    ["1200.00000000", "1,200件", "￥1,200.00"],
    [1234.5678, "1,234.5678件", "￥1,234.5678"],
    [0.1 + 0.2, "0.3件", "￥0.30"],
    [9.99999999999998, "10件", "￥10.00"],
    [0.1 + 0.2 - 0.3, "0件", "￥0.00"],
    [98765432109.87, "98,765,432,109.87件", "￥98,765,432,109.87"],
    [-1000, "-1,000件", "-￥1,000.00"],
    [0, "0件", "￥0.00"],
    ["0E-8", "0件", "￥0.00"],
    ["***", "***件", "￥***"],
    ...[null, undefined, "", " ", "null"].map((none): [helpers.Amount, string, string] => [none, "—", ""]),
  ];
  for (const [value, figure, yuan] of cases)
    assert.deepEqual([helpers.figure(value, "件"), helpers.yuan(value)], [figure, yuan], `of ${value}`);
});

test("a period names each of its days once", () => {
  assert.equal(helpers.period(at(2021, 3, 5, 9, 0), "2021-03-07"), "2021-03-05 至 2021-03-07");
  assert.equal(helpers.period("2021-03-05", "2021-03-05 18:00:00"), "2021-03-05");
  assert.equal(helpers.period(null, "2021-03-07"), "2021-03-07");
});

test("dates show in local time, whether they come as milliseconds or as text", () => {
  const time = at(2021, 3, 5, 9, 7, 3);
  for (const instant of [time, String(time), "2021-03-05 09:07:03", new Date(time)]) {
    assert.equal(helpers.standdatefmt(instant), "2021-03-05");
    assert.equal(helpers.datetimefmt(instant), "2021-03-05 09:07:03");
    assert.equal(helpers.minutefmt(instant), "2021-03-05 09:07");
    assert.equal(helpers.clockfmt(instant), "09:07");
    assert.equal(spare.siginDate(instant), "03-05 09:07");
  }
  assert.equal(helpers.standdatefmt("2021-03-05"), "2021-03-05");
  for (const helper of [helpers.standdatefmt, spare.datefmt, helpers.datefmtime, spare.dateDistanceFmt])
    shows(helper, [
      [undefined, ""],
      [null, ""],
      ["", ""],
    ]);
});

test("today and yesterday end at midnight", () => {
  now(at(2021, 3, 5, 11, 10));
  const midnight = at(2021, 3, 5, 0, 0);
  const day = 24 * 60 * 60 * 1000;
  shows(spare.datefmt, [
    [midnight, "今天"],
    [midnight - 1, "昨天"],
    [midnight - day, "昨天"],
    [midnight - day - 1, "21-03-03"],
  ]);
});

test("ages count the hours of the clock", () => {
  now(at(2021, 3, 5, 11, 30, 40));
  shows(helpers.datefmtime, [
    [at(2021, 3, 5, 11, 33), "1分钟前"],
    [at(2021, 3, 5, 11, 30, 5), "1分钟前"],
    [at(2021, 3, 5, 11, 10), "20分钟前"],
    [at(2021, 3, 5, 10, 50), "40分钟前"],
    [at(2021, 3, 5, 10, 30), "60分钟前"],
    [at(2021, 3, 5, 9, 59), "2小时前"],
    [at(2021, 3, 4, 15, 0), "昨天"],
    ["2021-03-03 23:59:59", "2021-03-03"],
  ]);
  shows(spare.dateDistanceFmt, [
    ["2021-03-05 11:29:41", "0天0小时 0分"],
    ["2021-03-04 09:26:50", "1天2小时 3分"],
  ]);
});

test("amounts of ten thousand and more are shown in 万", () => {
  shows(spare.myriadConversion, [
    [9999, "9999"],
    ["1234.50", "1234.5"],
    [10000, "1.00万"],
    [125000, "12.50万"],
    [-20000, "-20000"],
    [0, "0"],
    ["***", "***"],
    [null, ""],
  ]);
  shows(spare.formatAmount, [
    ["9999.50", "9999.50"],
    [12355, "1.24万"],
    [undefined, ""],
  ]);
  shows(spare.hundredThousandAmount, [
    [12.99, "12"],
    [10, "10"],
    [9.995, "10.00"],
    ["3.14159", "3.14"],
    ["", ""],
  ]);
});

test("a share is rounded as a fraction, a distance shows in kilometres", () => {
  shows(helpers.percent, [
    [0.125, "13%"],
    [0.1249, "12%"],
    [0.005, "1%"],
    ["1.5", "150%"],
    [null, ""],
    ["-", ""],
  ]);
  for (const helper of [spare.poiDistance, spare.QuickLengthConverte])
    shows(helper, [
      [1235, "1.24"],
      ["800", "0.80"],
      [undefined, ""],
    ]);
});

test("texts are cut where their parts end", () => {
  assert.equal(spare.onetext("𠮷祥酒行"), "𠮷");
  shows(spare.markettext, [
    ["A-B-C", "C"],
    ["A", "A"],
    [null, ""],
  ]);
  shows(spare.substringMerTopic, [
    ["春季品鉴FA2021-07", "春季品鉴"],
    ["春季品鉴", "春季品鉴"],
  ]);
  assert.equal(spare.joinKey([{ id: "a" }, {}, { id: 3 }] as { id?: unknown }[], "id"), "a,,3");
  assert.match(written(helpers.generateAvatar("欧阳明月")), />明月</);
  assert.match(written(helpers.generateAvatar(undefined)), /><\/span>/);
});

test("flags count the same as numbers and as texts", () => {
  const table = [
    [helpers.switchCheckboxFmt, "是", "否", "否"],
    [spare.changeStatus, "是", "否", "否"],
    [helpers.radioContentFmt, "是", "否", ""],
    [spare.onoffswitchFmt, "checked", "", ""],
    [spare.onoffswitchFmts, "", "checked", ""],
    [spare.onRadioYesFmt, "1", "", ""],
    [spare.onRadioNoFmt, "", "0", ""],
    [spare.isActive, "active", "", ""],
  ] as const;
  for (const [helper, one, zero, none] of table)
    shows(helper, [
      [1, one],
      ["1", one],
      [0, zero],
      ["0", zero],
      [undefined, none],
    ]);
  assert.equal(spare.YNactive("Y") + spare.YNactive("N"), "active");
});

test("layout choices", () => {
  assert.deepEqual([0, 4, 5, 6].map(spare.getColNum), [3, 2, 3, 3]);
  assert.deepEqual(
    [0, 1, 2, 3, 4, 5].map((position) => helpers.barchartColClass(position).replace(/color-text-/, "")),
    ["blue", "green", "yellow", "blue m-t-20", "green", "yellow"],
  );
  const range = { organizationId: "1", organizationName: "华东", marketareaId: "2", marketareaName: "苏州" };
  assert.equal(helpers.manageRangeName({ ...range, isAll: 1 }), "全部");
  assert.equal(helpers.manageRangeName(range), "华东");
  assert.equal(helpers.manageRangeName({ ...range, organizationId: "" }), "苏州");
  assert.equal(helpers.manageRangeName({ personId: 7, personName: "李雷" }), "李雷");
  assert.equal(helpers.manageRangeName({}), "");
});

test("stored pictures get the file service's address, missing ones a placeholder", () => {
  shows(helpers.imgFullUri, [
    ["/group1/a.jpg", "https://files.test/group1/a.jpg"],
    ["https://x.test/group1/a.jpg", "https://x.test/group1/a.jpg"],
    ["img/nopic.jpg", "img/nopic.svg"],
    ["", "img/error-img.svg"],
  ]);
  appContext.serviceUrl = "https://shop.test";
  shows(helpers.shopImgUri, [
    ["/group1/a.jpg", "https://files.test/group1/a.jpg"],
    ["//x.test/a.jpg", "//x.test/a.jpg"],
    ["upload/a.jpg", "https://shop.test/upload/a.jpg"],
    ["/upload/a.jpg", "https://shop.test/upload/a.jpg"],
  ]);
  assert.equal(helpers.knowItemImg(null), "img/knowledge/know-item-img-default.svg");
  assert.equal(helpers.knowStoreImg(null), "img/knowledge/knowstore-default.svg");
  shows(helpers.avatarImg, [
    ["https://old.test/group1/a.jpg", "https://files.test/group1/a.jpg"],
    ["10.0.0.8/group1/a.jpg", "http://10.0.0.8/group1/a.jpg"],
    ["https://x.test/a.jpg", "https://x.test/a.jpg"],
    [undefined, "img/knowledge/avatar-default.svg"],
  ]);
  shows(helpers.fileExtImg, [
    ["xlsx", "img/knowledge/attach-excel.svg"],
    ["doc", "img/knowledge/attach-word.svg"],
    ["XLSX", "img/knowledge/attach-defaultimg.svg"],
    [undefined, "img/knowledge/attach-defaultimg.svg"],
  ]);
});

test("thumbnails exist for stored pictures only", () => {
  assert.equal(helpers.thumbImage("/g/a.jpg"), "/g/a.jpg@100h_100w");
  assert.equal(helpers.thumbImage("/g/a.jpg", "50h"), "/g/a.jpg@50h");
  assert.equal(helpers.thumbImage("/g/a.jpg", "50", "100"), "/g/a.jpg@50h_100w");
  assert.equal(helpers.thumbImage(helpers.imgFullUri("")), "img/error-img.svg");
  assert.throws(() => helpers.thumbImage("/g/a.jpg", 1, 2, 3), /thumbImage提供合法参数/);
});

test("each stored path is one picture tile, with a remove button when editing", () => {
  const detail = written(spare.detailImageFmt("/g/a.jpg,,/g/b.jpg"));
  assert.equal(detail.match(/know-imgitem/g)?.length, 2);
  assert.match(detail, /data-src=\/g\/a\.jpg src=https:\/\/files\.test\/g\/a\.jpg /);
  assert.doesNotMatch(detail, /J-delImg/);
  const editor = written(spare.editorImageFmt("/g/a.jpg,"));
  assert.equal(editor.match(/know-imgitem/g)?.length, 1);
  assert.equal(editor.match(/J-delImg/g)?.length, 1);
  assert.match(written(spare.detailImageFmt("")), /暂无数据/);
});

test("states, stars and ranks are shown as marks", () => {
  assert.match(written(helpers.knowStatus(3)), /tag-blue knowStatus uifont icon-yifabu">已发布/);
  assert.match(written(helpers.knowStatus("2")), /tag-red knowStatus.*审核中/);
  assert.match(written(helpers.saleApplyStatus("1")), /icon-yitijiao/);
  assert.equal(helpers.knowStatus("9") || helpers.saleApplyStatus(null), "");
  assert.deepEqual(
    [5, "1", -1, 0, 6, null].map((rating) => helpers.starShow(rating).length),
    [5, 1, 0, 0, 0, 0],
  );
  assert.match(written(helpers.rankingImg("4")), /salerank-4th\.svg/);
  shows(helpers.rankingImg, [
    [5, "5"],
    [0, "0"],
  ]);
  assert.match(written(helpers.rankChange("2")), />2<i class=f7-icons uifont icon-add_greenx/);
  assert.match(written(helpers.rankChange(-3)), />3<i class=f7-icons uifont icon-reduce_redx/);
  assert.match(written(helpers.rankChange(undefined)), /salerank-emptymark/);
});

test("an empty list says the page's own text when it has one", () => {
  assert.match(written(helpers.emptytip()), /emptytip.*customer_no_data@3x\.svg.*暂无数据/);
  assert.match(written(helpers.emptytip({ text: "今天没有拜访" })), /今天没有拜访/);
  assert.match(written(spare.visitEmptytipHTML), /暂无数据，请使用关键字搜索/);
});
