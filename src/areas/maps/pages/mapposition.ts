/** A customer's stored position, which the user may move. */
import { html, type TemplateResult } from "lit-html";
import type { MapPositionRecord } from "#areas/maps/place";
import { pick } from "#blocks/optionPicker/pick";
import type { Maybe } from "#core/nullable";
import { post, reportFailure } from "#core/service";
import { type Point, pointOf } from "#phone/map/point";
import { mapView } from "#phone/map/view";
import { ask, toast } from "#screen/dialogs";
import { picture } from "#screen/icons";
import { unchecked } from "#screen/links";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { navbar } from "#screen/views";

interface Query {
  fromPageUrl?: string;
  lng?: Maybe<string | number>;
  lat?: Maybe<string | number>;
  address?: Maybe<string>;
  customerId?: Maybe<string>;
  /** Belongs to the opener, which gets it back. */
  type?: Maybe<string>;
}

export default class MapPositionPage extends Page<Query> {
  static override pageName = "MapPosition";

  /** As stored on the server. */
  private position = pointOf({ longitude: this.query.lng, latitude: this.query.lat });
  private address = this.query.address ?? "";
  private readonly map = mapView(this, { centre: this.position, zoom: 14 });

  override pageInit(): void {
    void this.initMapPosition();
  }

  /** The opener is loaded anew, since it shows the address. */
  override backRule(): BackRule {
    return { action: () => this.leave() };
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "客户位置", right: [{ text: "调整位置", onClick: () => this.adjust() }] })}
      ${this.map.view()}`;
  }

  private leave(): Promise<boolean> {
    const { fromPageUrl, customerId, type } = this.query;
    if (!fromPageUrl) return goBack();
    return goBack({ url: unchecked(fromPageUrl), force: true, query: { customerId, ...(type && { type }) } });
  }

  private async initMapPosition(): Promise<void> {
    if (this.position) return this.show(this.position);
    if (await ask("该客户没有地理位置信息，请去设置客户的地理位置", "温馨提示")) await this.adjust();
    else await this.leave();
  }

  private show(at: Point): void {
    this.map.render({ markers: [{ at, picture: picture("terminal-pin"), note: `地址:${this.address}` }] });
    this.map.move({ centre: at });
  }

  private async adjust(): Promise<void> {
    const { longitude: lng, latitude: lat } = this.position ?? {};
    const query = { fromPageUrl: this.page.url, lng, lat, isAdjust: !this.position };
    const place = await pick("pages/adjustposition", query);
    if (place) {
      if (!(await ask("是否修改该客户的地理位置", "温馨提示"))) return void this.leave();
      await this.write(() => this.save(place).catch(reportFailure));
    }
    await this.initMapPosition();
  }

  private async save({ lng, lat, address }: MapPositionRecord): Promise<void> {
    const moved = { longitude: lng, latitude: lat };
    await post("HTTP_CUSTOMERS_DETAIL_ALTERADDR", {
      ...moved,
      detailAddr: address,
      id: this.query.customerId,
    });
    this.position = pointOf(moved);
    this.address = address;
    void toast("地址修改成功", "success");
  }
}
