/** The cycle form's grid of routes by day of the week, shown a day at a time. */
import { html, type TemplateResult } from "lit-html";
import { type Assign, type RouteCycleRecord, routesOn, WEEK } from "#areas/routes/cycle";
import type { Route } from "#areas/routes/route";
import { tickableRow } from "#blocks/list/row";
import { Selection } from "#blocks/list/selection";
import type { Host } from "#screen/page";
import { openPage } from "#screen/stack";
import { emptytip, rows, tabStrip } from "#screen/views";

export class WeekGrid {
  private routes: Route[] = [];
  private weekDay = "1";
  private readonly boxes: Selection<Assign>;

  constructor(private readonly host: Host) {
    this.boxes = new Selection(
      ({ weekDay, routeId }) => `${weekDay} ${routeId}`,
      () => host.render(),
    );
  }

  /** Also offers the cycle's routes that aren't in the user's own list: without a box, a save would drop them. */
  fill(routes: readonly Route[], cycle: RouteCycleRecord = {}): void {
    const assigns = WEEK.flatMap(({ weekDay }) => routesOn(weekDay, cycle));
    const all = [...routes, ...assigns.map(({ routeId, routeName }) => ({ id: routeId, name: routeName }))];
    this.routes = all.filter(({ id }, index) => id && all.findIndex((one) => one.id === id) === index);
    this.boxes.set(assigns, true);
  }

  /** Takes out the routes that the user has deleted meanwhile. Those of colleagues were never in the user's list, and stay. */
  update(before: readonly Route[], now: readonly Route[]): void {
    const gone = before.filter(({ id }) => !now.some((route) => route.id === id)).map(({ id }) => id);
    const kept = this.routes.filter(({ id }) => !gone.includes(id));
    this.routes = kept.map((route) => now.find(({ id }) => id === route.id) ?? route);
    this.host.render();
  }

  /** By day, then in the order of the routes. */
  get ticked(): Assign[] {
    return WEEK.flatMap(({ weekDay }) => this.tickedOn(weekDay));
  }

  private tickedOn(weekDay: string): Assign[] {
    return this.routes.map(({ id }) => ({ weekDay, routeId: id })).filter((box) => this.boxes.has(box));
  }

  view(): TemplateResult {
    if (this.routes.length === 0) return emptytip({ text: "还没有路线" });
    const days = WEEK.map(({ weekDay, name }) => ({
      key: weekDay,
      text: name,
      badge: this.tickedOn(weekDay).length,
    }));
    const show = (weekDay: string) => {
      this.weekDay = weekDay;
      this.host.render();
    };
    return html`${tabStrip(days, this.weekDay, show, "cycle-week")}${rows(this.routes.map((route) => this.row(route)))}`;
  }

  private row({ id, name }: Route): TemplateResult {
    const box = { weekDay: this.weekDay, routeId: id };
    const button = { text: "详情", onClick: () => openPage("pages/lineMaintainDetail", { id }) };
    return tickableRow({ title: name, button }, this.boxes.has(box), () => this.boxes.toggle(box));
  }
}
