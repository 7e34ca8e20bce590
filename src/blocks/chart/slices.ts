/** What all pies share: a colour for each name, the mark that repeats it in a list, and the look of an empty pie. */
import type { PieSeriesOption } from "echarts";
import { html, nothing } from "lit-html";
import { COLOURS } from "#blocks/chart/charts";
import type { Maybe } from "#core/nullable";

const colourByName = new Map<string, string>();
/** The colours that pies have used, the latest last. */
let used: readonly string[] = [];

/**
 * A name keeps the colour that it is first drawn with, so it looks the same in every pie, however the service sorts or
 * filters. A new one takes the colour that was unused for longest, so that no other pie of the page has it. A name only
 * changes its colour if an earlier slice of the same pie has that one.
 */
export function sliceColours(slices: readonly { name?: Maybe<string> }[]): string[] {
  const names = slices.map(({ name }) => name ?? "");
  const known = names.map((name) => colourByName.get(name));
  const taken = new Set(known);
  const byAge = [...COLOURS.filter((colour) => !used.includes(colour)), ...used];
  const colours = names.map((name, index) => {
    const own = known[index];
    if (own && known.indexOf(own) === index) return own;
    const colour = byAge.find((one) => !taken.has(one)) ?? own ?? COLOURS[index % COLOURS.length]!;
    taken.add(colour);
    if (names.indexOf(name) === index) colourByName.set(name, colour);
    return colour;
  });
  used = [...used.filter((colour) => !colours.includes(colour)), ...new Set(colours)];
  return colours;
}

export const swatch = (colour: string | undefined) =>
  colour ? html`<i class="chart-swatch" style="background: ${colour}"></i>` : nothing;

/** A grey disc in the pie's place. The library would draw all-zero figures as equal slices. */
export const blankPie = ({ radius, center, top, height }: PieSeriesOption): PieSeriesOption => ({
  ...{ type: "pie", radius, center, top, height },
  data: [],
  emptyCircleStyle: { color: "#eef0f4" },
});
