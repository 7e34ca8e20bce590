/** View helpers that no page calls at present. `#screen/helpers` doesn't export them. */
import { html, nothing, type TemplateResult } from "lit-html";
import { DAY, format, HOUR, MINUTE, toDate } from "#core/dates";
import type { Maybe } from "#core/nullable";
import { FloatCalc, type Numeric, toFixed } from "#core/numbers";
import { asText, commaList } from "#core/texts";
import { type Amount, ofNumber } from "#screen/helpers/amounts";
import { type Instant, startOfToday } from "#screen/helpers/dates";
import { emptytip } from "#screen/helpers/empty";
import { stored } from "#screen/helpers/pictures";
import { switchCheckboxFmt, when } from "#screen/helpers/texts";
import { icon } from "#screen/icons";

const MYRIAD = 10_000;

const inMyriads = (value: Numeric): string => `${toFixed(FloatCalc.divide(value, MYRIAD), 2)}万`;

/** 125000 as "12.50万"; smaller amounts without trailing zeros. */
export function myriadConversion(value: Amount): string {
  const number = Number(value);
  if (!number) return asText(value);
  return number >= MYRIAD ? inMyriads(number) : String(number);
}

/** 125000 as "12.50万"; smaller amounts unchanged. */
export const formatAmount = (value: Amount): string =>
  Number(value) >= MYRIAD ? inMyriads(Number(value)) : asText(value);

/** For amounts that are in units of ten thousand already. */
export const hundredThousandAmount = ofNumber((value) =>
  value >= 10 ? String(Math.trunc(value)) : toFixed(value, 2),
);

/** Metres as kilometres. */
export const poiDistance = ofNumber((metres) => toFixed(FloatCalc.divide(metres, 1000), 2));
export const QuickLengthConverte = poiDistance;

export const siginDate = (instant: Instant): string => (instant ? format(instant, "MM-dd HH:mm") : "");

/** "今天", "昨天", or the date with a short year. */
export function datefmt(instant: Instant): string {
  if (!instant) return "";
  const today = startOfToday();
  const time = toDate(instant).getTime();
  if (time >= today) return "今天";
  return time >= today - DAY ? "昨天" : format(time, "yy-MM-dd");
}

/** The time since a date in days, hours and minutes, such as "1天2小时 3分". */
export function dateDistanceFmt(instant: Instant): string {
  if (!instant) return "";
  const passed = Date.now() - toDate(instant).getTime();
  if (Number.isNaN(passed)) return "";
  const days = Math.floor(passed / DAY);
  const hours = Math.floor((passed % DAY) / HOUR);
  const minutes = Math.floor((passed % HOUR) / MINUTE);
  return `${days}天${hours}小时 ${minutes}分`;
}

export const emptytipHTML = emptytip();

/** For lists that stay empty until the user searches. */
export const visitEmptytipHTML = emptytip({ text: "暂无数据，请使用关键字搜索" });

function tiles(paths: Maybe<string>, control: (path: string) => TemplateResult | typeof nothing) {
  const kept = commaList(paths);
  if (kept.length === 0) return html`<p class="know-imgempty">暂无数据</p>`;
  return kept.map(
    (path) => html`<div class="know-imgitem">
      <img data-src=${path} src=${stored(path)} alt="" loading="lazy" />${control(path)}
    </div>`,
  );
}

/** The pictures of a record, from their stored paths joined by commas. */
export const detailImageFmt = (paths: Maybe<string>) => tiles(paths, () => nothing);

/** The same, each with a remove button. */
export const editorImageFmt = (paths: Maybe<string>, remove?: (path: string) => void) =>
  tiles(
    paths,
    (path) =>
      html`<button type="button" class="J-delImg" aria-label="删除图片" @click=${(event: Event) => {
        event.stopPropagation();
        remove?.(path);
      }}>${icon("icon-clean_upx")}</button>`,
  );

export const onetext = (text: Maybe<string>): string => [...(text ?? "")][0] ?? "";

/** The last step of a market-area path: C of A-B-C. */
export const markettext = (path: Maybe<string>): string => path?.slice(path.lastIndexOf("-") + 1) ?? "";

/** An activity topic without the bill number that follows it. */
export const substringMerTopic = (topic: Maybe<string>): string => topic?.split("FA")[0] ?? "";

export const joinKey = <T extends object>(records: T[] | null | undefined, key: keyof T): string =>
  (records ?? []).map((record) => record[key] ?? "").join(",");

export const changeStatus = switchCheckboxFmt;

// The two buttons of a yes/no field: only that of the stored choice is marked and has a value.
export const onoffswitchFmt = when("1", "checked");
export const onoffswitchFmts = when("0", "checked");
export const onRadioYesFmt = when("1", "1");
export const onRadioNoFmt = when("0", "0");

export const isActive = when("1", "active");
export const YNactive = when("Y", "active");

/** Columns of a grid that leaves no single item in its last row where it can. */
export const getColNum = (count: number): 2 | 3 => (count % 3 !== 0 && count % 2 === 0 ? 2 : 3);
