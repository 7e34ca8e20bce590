/** One person's signs of a day: on a timeline below the calendar, and as a route on the map. */
import { html, type TemplateResult } from "lit-html";
import { getSignRecord } from "#areas/signIn/sign";
import { routePoints, signTimeline, timelineEntries } from "#areas/signIn/signViews";
import { loadedRecord } from "#blocks/loadedRecord";
import { RouteMap } from "#blocks/map/routeMap";
import { format } from "#core/dates";
import { Calendar } from "#screen/calendar";
import { Page } from "#screen/page";
import { content, emptytip, navbar, tabStrip } from "#screen/views";

const TABS = [
  { key: "list", text: "列表" },
  { key: "map", text: "地图" },
];

export default class SignTracePage extends Page<{ dateStr: string; personId?: string; personName?: string }> {
  static override pageName = "SignTrace";
  private dateStr = this.query.dateStr || format(Date.now(), "yyyy-MM-dd");
  private tab = "list";
  private readonly calendar = new Calendar(this, { initialValue: this.dateStr });
  private readonly timeline = signTimeline(this);
  private readonly route = new RouteMap(this);

  private readonly signs = loadedRecord(this, {
    load: () => getSignRecord(this.dateStr, this.query.personId),
    onLoad: (signs) => {
      this.timeline.render(timelineEntries(signs));
      this.route.reSetRouter(routePoints(signs));
    },
    skeletonOnReload: true,
  });

  override pageInit(): void {
    this.calendar.onDateChange = (day) => {
      this.dateStr = day;
      void this.signs.load();
    };
  }

  view(): TemplateResult {
    const { personName } = this.query;
    return html`
      ${navbar({ title: personName ? `${personName}的签到轨迹` : "签到轨迹" })}
      ${tabStrip(TABS, this.tab, (tab) => this.showTab(tab))}
      ${this.tab === "list" ? this.listView() : this.mapView()}`;
  }

  private listView(): TemplateResult {
    const list = this.signs.view((signs) =>
      signs.length ? this.timeline.view() : emptytip({ text: "当天没有签到记录" }),
    );
    return content([this.calendar.view(), this.countView(), list]);
  }

  private mapView(): TemplateResult {
    return html`${this.countView()}${content(
      this.signs.view(() => this.route.view()),
      "sign-route",
    )}`;
  }

  private countView(): TemplateResult {
    const signs = this.signs.value;
    return html`<p class="sign-count num"><span>${this.dateStr}</span><span>${signs && `共签到 ${signs.length} 次`}</span></p>`;
  }

  private showTab(tab: string): void {
    this.tab = tab;
    this.render();
    if (tab === "map" && this.signs.value) this.route.reSetRouter(routePoints(this.signs.value));
  }
}
