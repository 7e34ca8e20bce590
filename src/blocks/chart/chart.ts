/**
 * Renders a chart in a view: `${chart(pieCharts(items), { id: "Myanalysis1" })}`. It resizes with its container and is
 * disposed with it.
 */

import type { ECharts, EChartsOption } from "echarts";
import { html, nothing, type TemplateResult } from "lit-html";
import { AsyncDirective } from "lit-html/async-directive.js";
import { directive, type ElementPart } from "lit-html/directive.js";
import { rest } from "#core/config";
import { calm } from "#screen/app";
import { toast } from "#screen/dialogs";

interface ChartSettings {
  id?: string;
  /** Pixels; a style may give the height instead. */
  height?: number;
  className?: string;
  /** Another set of colours: "businessblue". */
  theme?: string;
}

/** Without an option the chart shows its loading state. */
export const chart = (
  option: EChartsOption | undefined,
  { id, height, className = "", theme }: ChartSettings = {},
): TemplateResult => html`<div class="chart ${className}" id=${id || nothing}
  style=${height ? `height: ${height}px` : nothing} ${drawn(option, theme)}></div>`;

class Drawn extends AsyncDirective {
  private el?: Element;
  private chart?: ECharts;
  private option?: EChartsOption;
  private theme?: string;
  private size?: ResizeObserver;
  private place?: IntersectionObserver;

  render(_option: EChartsOption | undefined, _theme?: string): unknown {
    return nothing;
  }

  override update({ element }: ElementPart, [option, theme]: Parameters<this["render"]>): unknown {
    const isNew = !this.el || written(option) !== written(this.option);
    Object.assign(this, { el: element, option, theme });
    if (!this.size) this.reconnected();
    else if (isNew && this.chart) this.paint();
    else if (isNew) this.fit();
    return nothing;
  }

  override reconnected(): void {
    this.size = new ResizeObserver(() => this.fit());
    this.size.observe(this.el!);
  }

  override disconnected(): void {
    this.size?.disconnect();
    this.place?.disconnect();
    this.chart?.dispose();
    this.size = undefined;
    this.place = undefined;
    this.chart = undefined;
  }

  /** A hidden container has no size yet; wait for one. */
  private fit(): void {
    if (!this.el!.clientHeight) return;
    if (this.chart) return void this.chart.resize();
    // Drawing dozens of charts at once would take seconds, so each waits until it comes near the screen.
    this.place ??= new IntersectionObserver((seen) => seen.at(-1)!.isIntersecting && void this.draw(), {
      root: this.el!.closest(".page-content"),
      rootMargin: "50%",
    });
    // Observing it anew tries again if the script wasn't loaded before.
    this.place.unobserve(this.el!);
    this.place.observe(this.el!);
  }

  private async draw(): Promise<void> {
    try {
      const { init } = await import("#blocks/chart/echarts");
      if (!this.size || this.chart) return;
      this.chart = init(this.el as HTMLElement, this.theme) as unknown as ECharts;
      this.paint();
    } catch (failure) {
      console.error("chart not drawn", failure);
      toast(rest.runtime.netError, "error");
    }
  }

  private paint(): void {
    this.chart?.hideLoading();
    if (this.option) this.chart?.setOption(forPhone(this.option), { notMerge: true });
    else this.chart?.showLoading({ text: "加载中", color: "#1e6fe0" });
  }
}

const drawn = directive(Drawn);

/** A short animation, or none if the user asks for less motion, and a tooltip that stays on the screen. */
const forPhone = ({ tooltip, ...option }: EChartsOption): EChartsOption => ({
  animation: !calm(),
  animationDuration: 400,
  ...option,
  ...(tooltip && {
    tooltip: { confine: true, extraCssText: "max-width: 240px; white-space: normal", ...tooltip },
  }),
});

/** Views create the option at every render; redraw only if it has changed, or the animation would keep restarting. */
const written = (option?: EChartsOption): string =>
  JSON.stringify(option, (_, value) => (typeof value === "function" ? String(value) : value)) ?? "";
