/** How far the activities of an organisation or a market have been carried out. */
import { html } from "lit-html";
import { asSent, type Figure } from "#areas/analysis/replies";
import { orEmpty, progress } from "#areas/analysis/views";
import { rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import { toFixed } from "#core/numbers";
import { get } from "#core/service";
import type { Part } from "#screen/views";

/**
 * Fetches the activity figures and draws those of one organisation or market, a block for each
 * activity type. The completion rate comes as text: `ratioOf` makes a fraction of it, from which
 * `toneOf` picks the colour and `activityTypes` sizes the progress bar.
 */
type TypeStat = Nullable<{
  applyTypeName: string;
  planNum: Figure; // ours
  finishNum: Figure; // ours
  completionRate: string;
}>;
export type ActivityStat = Nullable<{
  organizationId: string;
  organizationName: string;
  marketId: string;
  marketName: string;
  detail: TypeStat[];
}>;

export const getActivityStat = (dateType: string) => get<ActivityStat>("HTTP_ACT_INDEXSTAT", { dateType });

/** "85.5%" gives 0.855; a text without a percent sign gives 0. */
export function ratioOf(completionRate: Maybe<string>): number {
  // "85.5%" splits into "85.5" and "", so an empty `rest` still proves the percent sign. A missing
  // rate becomes the text "undefined", has no sign and gives 0, as does "abc%".
  const [number, rest] = String(completionRate).split("%");
  return rest === undefined || !Number(number) ? 0 : Number(toFixed(Number(number) / 100, 4));
}

/**
 * Each bound belongs to the lower tone: 0.6 is still red, 0.8 still yellow, and 0.81 green.
 */
export const toneOf = (ratio: number): string => (ratio <= 0.6 ? "red" : ratio <= 0.8 ? "yellow" : "green");

export const activityTypes = ({ detail }: ActivityStat): Part =>
  orEmpty(rowsOf(detail), ({ applyTypeName, planNum, finishNum, completionRate }) => {
    // Only the colour and the bar use the ratio; the text shows the rate as it was sent.
    const ratio = ratioOf(completionRate);
    return html`<div class="analysis-target">
      <div class="analysis-line"><span>${applyTypeName}</span><b class="color-text-${toneOf(ratio)}">${asSent(completionRate)}</b></div>
      ${progress(ratio * 100, toneOf(ratio))}
      <small>计划 ${asSent(planNum, " 场")} · 完成 ${asSent(finishNum, " 场")}</small>
    </div>`;
  });
