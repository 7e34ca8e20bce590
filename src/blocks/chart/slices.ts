/** What all pies share: a colour for each name, the mark that repeats it in a list, and the look of an empty pie. */
import type { PieSeriesOption } from "echarts";
import { html, nothing } from "lit-html";
import { COLOURS } from "#blocks/chart/charts";
import type { Maybe } from "#core/nullable";

const colourByName = new Map<string, string>();

/**
 * A name takes the colour of its position when it is first drawn and then keeps it, so it looks the same in every
 * pie, however the service sorts or filters. It only changes if an earlier slice of the same pie has that colour.
 */
export function sliceColours(slices: readonly { name?: Maybe<string> }[]): string[] {
  const names = slices.map(({ name }) => name ?? "");
  const known = names.map((name) => colourByName.get(name));
  const taken = new Set(known);
  return names.map((name, index) => {
    const own = known[index];
    if (own && known.indexOf(own) === index) return own;
    const byPosition = COLOURS[index % COLOURS.length]!;
    const colour = [byPosition, ...COLOURS].find((one) => !taken.has(one)) ?? own ?? byPosition;
    taken.add(colour);
    if (names.indexOf(name) === index) colourByName.set(name, colour);
    return colour;
  });
}

export const swatch = (colour: string | undefined) =>
  colour ? html`<i class="chart-swatch" style="background: ${colour}"></i>` : nothing;

/** A grey disc in the pie's place. The library would draw all-zero figures as equal slices. */
export const blankPie = ({ radius, center, top, height }: PieSeriesOption): PieSeriesOption => ({
  ...{ type: "pie", radius, center, top, height },
  data: [],
  emptyCircleStyle: { color: "#eef0f4" },
});
