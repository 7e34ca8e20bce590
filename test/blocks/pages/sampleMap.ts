/** A map, a route and a day's signs, to try the components by themselves. */
import { html } from "lit-html";
import { RouteMap, type RoutePoint } from "#blocks/map/routeMap";
import { Timeline, type TimelineEntry } from "#blocks/timeline";
import { type MapOptions, mapView } from "#phone/map/view";
import { Calendar } from "#screen/calendar";
import { Page } from "#screen/page";
import { content, navbar, tabStrip } from "#screen/views";

interface SampleQuery {
  tab?: string;
  day?: string;
  points?: RoutePoint[];
  entries?: TimelineEntry[];
  map?: MapOptions;
}

export default class SampleMapPage extends Page<SampleQuery> {
  tab = this.query.tab ?? "map";
  heard: unknown[] = [];
  map = mapView(this, {
    ...this.query.map,
    onTap: () => this.heard.push("map"),
    onLocate: () => this.heard.push("locate"),
  });
  calendar = new Calendar(this, { initialValue: this.query.day });
  timeline = new Timeline(this, { clickable: true, onPhoto: (address) => this.heard.push(address) });
  route = new RouteMap(this, { markClickCallBack: ({ title }) => this.heard.push(title) });

  override pageInit() {
    Object.assign(window, { sample: this });
    this.calendar.onDateChange = (day) => this.heard.push(day);
    this.timeline.render(this.query.entries ?? []);
    if (this.query.points) this.route.reSetRouter(this.query.points);
  }

  view() {
    const tabs = ["map", "route", "day"].map((key) => ({ key, text: key }));
    const choose = (key: string) => {
      this.tab = key;
      this.render();
    };
    return html`${navbar({ title: "地图" })}${tabStrip(tabs, this.tab, choose)}
      ${this.tab === "map" ? this.map.view() : ""}
      ${this.tab === "route" ? this.route.view() : ""}
      ${this.tab === "day" ? content([this.calendar.view(), this.timeline.view()]) : ""}`;
  }
}
