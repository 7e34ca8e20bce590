/**
 * What the place pickers share: a search box, a map, and below it the places to tap. Each page says what it lists
 * and how a tapped place becomes its answer.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import type { FoundPlace, MapPositionRecord } from "#areas/maps/place";
import { type PagedListSettings, pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import { PickerPage } from "#blocks/optionPicker/pick";
import { searchBar } from "#blocks/search/searchBar";
import { inWords } from "#phone/distance";
import { type Point, pointOf } from "#phone/map/point";
import { nativeToast } from "#phone/nativeToast";
import { toast } from "#screen/dialogs";
import type { BackRule } from "#screen/page";
import { type BarButton, content, emptytip, navbar, type Part, type RowOptions } from "#screen/views";

type Degrees = string | number | null;

export interface PlaceQuery {
  fromPageUrl?: string;
  /** The name of the only city in which a place may be picked. */
  district?: string | null;
  /** The position that the opener has. */
  lng?: Degrees;
  lat?: Degrees;
  /** True: start from where the user is, not from `lng` and `lat`. */
  isAdjust?: boolean;
  /** The name of the place to look for. */
  posName?: string | null;
}

export const OUTSIDE_DISTRICT = "只允许选择省市区范围内的数据！";

const MODES = {
  name: { title: "搜索店名", placeholder: "请输入店名关键字" },
  address: { title: "搜索地址", placeholder: "请输入地址关键字" },
};

export abstract class PlacePickerPage<
  Row extends FoundPlace = FoundPlace,
  Answer extends MapPositionRecord = MapPositionRecord,
  Query extends PlaceQuery = PlaceQuery,
> extends PickerPage<Query, Answer> {
  /** After a search by shop name, offers one by address. */
  protected readonly hasAddressMode: boolean = false;
  /** Of a picker without modes. */
  protected readonly title: string = "选择位置";
  /** The map lies above the app's own toasts. */
  protected readonly toastsNatively: boolean = false;

  protected readonly given = pointOf({ longitude: this.query.lng, latitude: this.query.lat });
  /** Of the last search; "" before the first. */
  protected keyword = "";
  /** In the address mode. */
  protected isDrag = false;
  private text = "";

  protected readonly list = pagedList<Row>(this, {
    load: () => this.listing(),
    row: (place) => this.row(place),
    key: (place) => place.id || place,
    start: "asked",
    before: () => emptytip(),
    pull: false,
    ...this.listSettings(),
  });

  protected abstract mapView(): Part;
  /** The places for the keyword, or for none. */
  protected abstract listing(): Listing<Row> | undefined | Promise<Listing<Row> | undefined>;
  /** Tells the user and returns undefined if the place is refused. */
  protected abstract answer(place: Row, at: Point): Promise<Answer | undefined>;

  protected listSettings(): Partial<PagedListSettings<Row>> {
    return {};
  }
  protected buttons(): BarButton[] {
    return [];
  }

  override backRule(): BackRule {
    return this.isDrag ? { action: () => this.switchMode(false) } : {};
  }

  view(): TemplateResult {
    const mode = MODES[this.isDrag ? "address" : "name"];
    return html`
      ${navbar({ title: this.hasAddressMode ? mode.title : this.title, right: this.buttons() })}
      ${searchBar({
        text: this.text,
        placeholder: mode.placeholder,
        inputId: "tipinput",
        onInput: (text) => this.type(text),
        onSearch: () => this.searchPositionMethod(),
      })}
      <div class="place-map">${this.mapView()}</div>
      ${this.resultsView()}`;
  }

  protected resultsView(): Part {
    const offersAddress = this.hasAddressMode && this.keyword && !this.isDrag;
    return html`${
      offersAddress
        ? html`<button type="button" class="place-switch" @click=${() => this.switchMode(true)}>没有找到？按地址搜索</button>`
        : nothing
    }${content(this.list.view(), "place-list")}`;
  }

  protected row(place: Row): RowOptions {
    const { name, address } = place;
    return {
      title: this.isDrag ? address || name : name,
      lines: [this.isDrag ? name : address],
      after: place.distance === undefined ? "" : inWords(place.distance / 1000),
      arrow: false,
      onClick: () => this.goBackData(place),
    };
  }

  protected searchPositionMethod(): void {
    const keyword = this.text.trim();
    if (!keyword) return void (this.toastsNatively ? nativeToast : toast)("请输入检索内容！");
    this.keyword = keyword;
    void this.list.restart();
  }

  protected clearSearch(): void {
    this.keyword = "";
    this.type("");
    this.list.clear();
  }

  private type(text: string): void {
    this.text = text;
    this.render();
  }

  private switchMode(isDrag: boolean): void {
    this.isDrag = isDrag;
    this.clearSearch();
  }

  private goBackData(place: Row): Promise<void> {
    return this.write(async () => {
      const at = pointOf(place);
      if (!at) return void toast("该地址没有经纬度，请选择其他地址", "error");
      const answer = await this.answer(place, at);
      if (answer) this.handBack(answer);
    });
  }
}
