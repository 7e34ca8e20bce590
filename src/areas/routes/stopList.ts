/** The terminals of the route form: moved by buttons or, in sort mode, by dragging. */
import { html, type TemplateResult } from "lit-html";
import type { RouteStop } from "#areas/routes/route";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";
import { listRow, type RowOptions, rows } from "#screen/views";

export const stopRow = ({ terminalName, terminalCode }: RouteStop, index: number): RowOptions => ({
  media: html`<b class="stop-number num">${index + 1}</b>`,
  title: terminalName,
  lines: [terminalCode],
});

export class StopList {
  stops: readonly RouteStop[] = [];
  isSorting = false;
  private dragged?: RouteStop;

  constructor(private readonly host: Host) {}

  /** Adds the stops that aren't listed yet. */
  append(stops: readonly RouteStop[]): void {
    const listed = new Set(this.stops.map(({ terminalId }) => terminalId));
    this.set([...this.stops, ...stops.filter(({ terminalId }) => !listed.has(terminalId))]);
  }

  toggleSorting(): void {
    this.isSorting = !this.isSorting;
    this.host.render();
  }

  /** The rows have no keys: with keys, dragging would move the handle's element in the document, and that ends the drag. */
  view(): TemplateResult {
    const row = (stop: RouteStop, index: number) =>
      listRow({
        ...stopRow(stop, index),
        className: `stop ${stop === this.dragged ? "stop-dragged" : ""}`,
        aside: this.isSorting ? this.handle(stop) : this.buttons(stop, index),
      });
    return rows(this.stops.map(row));
  }

  private buttons(stop: RouteStop, index: number): TemplateResult {
    const control = (label: string, glyph: string, onClick: () => void, isOff = false) =>
      html`<button type="button" class="stop-control" aria-label=${label} ?disabled=${isOff} @click=${onClick}>${icon(glyph)}</button>`;
    return html`
      ${control("上移", "arrow_up", () => this.move(stop, index - 1), index === 0)}
      ${control("下移", "arrow_down", () => this.move(stop, index + 1), index === this.stops.length - 1)}
      ${control("删除", "delete", () => this.set(this.stops.filter((one) => one !== stop)))}`;
  }

  private handle(stop: RouteStop): TemplateResult {
    const grab = (event: PointerEvent) => {
      (event.currentTarget as Element).setPointerCapture(event.pointerId);
      this.hold(stop);
    };
    return html`<span class="stop-control stop-handle" aria-label="拖动排序" @pointerdown=${grab}
      @pointermove=${(event: PointerEvent) => this.drag(event)} @lostpointercapture=${() => this.hold()}>${icon("line_horizontal_3")}</span>`;
  }

  private hold(stop?: RouteStop): void {
    this.dragged = stop;
    this.host.render();
  }

  private drag({ currentTarget, clientY }: PointerEvent): void {
    if (!this.dragged) return;
    const shown = [...((currentTarget as Element).closest("ul")?.children ?? [])];
    const place = Math.max(
      0,
      shown.findLastIndex((row) => row.getBoundingClientRect().top <= clientY),
    );
    if (this.stops[place] === this.dragged) return;
    this.move(this.dragged, place);
    shown[place]?.scrollIntoView({ block: "nearest" });
  }

  private move(stop: RouteStop, place: number): void {
    const others = this.stops.filter((one) => one !== stop);
    this.set([...others.slice(0, place), stop, ...others.slice(place)]);
  }

  private set(stops: readonly RouteStop[]): void {
    this.stops = stops;
    this.host.render();
  }
}
