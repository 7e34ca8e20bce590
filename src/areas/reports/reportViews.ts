/** What the pages of reports show alike. */
import { html, type TemplateResult } from "lit-html";
import type { DayStatistics } from "#areas/reports/report";
import type { Maybe } from "#core/nullable";
import { figure, generateAvatar } from "#screen/helpers";
import { section } from "#screen/views";

export const personMark = (name: Maybe<string>): TemplateResult => generateAvatar(name || "无");

const FIGURES = [
  ["planVisitNum", "计划拜访"],
  ["terminalVisitNum", "终端拜访"],
  ["customerVisitNum", "客户拜访"],
  ["signNum", "签到次数"],
] as const;

export const statisticsCard = (statistics: Maybe<DayStatistics>): TemplateResult =>
  section(
    "工作统计",
    html`<div class="report-figures">
      ${FIGURES.map(([field, label]) => html`<span><b class="num">${figure(statistics?.[field])}</b>${label}</span>`)}
    </div>`,
  );
