/** The way by car along a route's terminals, beside where the user is. */
import { html, type TemplateResult } from "lit-html";
import { RouteMap } from "#blocks/map/routeMap";
import { locateUser } from "#phone/map/locate";
import type { StoredPoint } from "#phone/map/point";
import { Page } from "#screen/page";
import { navbar } from "#screen/views";

export default class LineAroundCustomerPage extends Page<{ line?: StoredPoint[] }> {
  static override pageName = "lineAroundCustomer";

  private readonly route = new RouteMap(this, {
    hasCard: false,
    texts: { empty: "", done: "绘制拜访路线完成", failed: "获取拜访数据失败：" },
    onLocate: () => this.locateAgain(),
  });

  /** The route doesn't wait for the position, and does without it. */
  override async pageInit(): Promise<void> {
    this.draw();
    const here = await locateUser(() => {});
    if (here) this.route.showUser(here);
  }

  view(): TemplateResult {
    return html`${navbar({ title: "路线地图" })}<div class="map-frame">${this.route.view()}</div>`;
  }

  private draw(): void {
    this.route.reSetRouter(this.query.line ?? []);
  }

  private async locateAgain(): Promise<void> {
    const here = await locateUser();
    if (!here) return;
    this.route.showUser(here);
    this.draw();
  }
}
