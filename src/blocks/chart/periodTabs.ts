/**
 * The strip that chooses the period of a dashboard or an analysis:
 *
 *     periodTabs({ week: "本周", month: "本月" }, this.period, (period) => this.choose(period))
 */
import { html, type TemplateResult } from "lit-html";
import { tabStrip } from "#screen/views";

/** The periods that `dateUtil.getDateRange` knows. */
export const PERIODS = { day: "今日", week: "本周", month: "本月", year: "本年" };
export type Period = keyof typeof PERIODS;

export function periodTabs<K extends string>(
  periods: Partial<Record<K, string>>,
  chosen: K,
  choose: (period: K) => void,
): TemplateResult {
  const tabs = (Object.keys(periods) as K[]).map((key) => ({ key, text: periods[key] }));
  return html`<div class="period-bar">${tabStrip(tabs, chosen, choose, "period-tabs")}</div>`;
}
