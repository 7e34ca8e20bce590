/**
 * The phone's own map on a page, used as the web map is (`#phone/map/view`). It lies above all that the app draws,
 * so it hides while a dialog, a panel or another page covers its own, and it goes with the page.
 */
import { html, type TemplateResult } from "lit-html";
import { data } from "#core/data";
import { hideWhileCovered, type PhoneMap } from "#phone/map/native";
import type { MapMarker, Viewport } from "#phone/map/view";
import { shell } from "#phone/shell";
import type { Page } from "#screen/page";
import { emptytip } from "#screen/views";

interface NativeMapOptions {
  /** A tap beside all markers. */
  onTap?: () => void;
  /** On Android, where a map is slow to create, all visits of the page share one. */
  isReused?: boolean;
}

/** Milliseconds: the native map can't slide in with its page, so it opens after that. */
const AFTER_SLIDING = 300;

/** The element that the reused map, `data.map`, lies over. */
let reusedElement: HTMLElement | undefined;

export class NativeMap {
  private readonly isReused: boolean;
  private readonly el: HTMLElement;
  private map?: PhoneMap;
  private markers: readonly MapMarker[] = [];
  private look?: Viewport;

  constructor(
    private readonly host: Page<object>,
    private readonly options: NativeMapOptions = {},
  ) {
    this.isReused = Boolean(options.isReused) && shell()?.os.name === "Android";
    this.el = (this.isReused && data.map && reusedElement) || document.createElement("div");
    this.el.className = "map-frame map-native";
    const opening = setTimeout(() => this.open(), AFTER_SLIDING);
    host.onRelease(() => {
      clearTimeout(opening);
      this.destroyMap();
    });
  }

  view(): TemplateResult {
    return shell() ? html`${this.el}` : emptytip({ text: "请使用APP定位！" });
  }

  render({ markers }: { markers: readonly MapMarker[] }): void {
    this.markers = markers;
    this.map?.setMarkers(markers);
  }

  move(look: Viewport): void {
    this.look = look;
    this.map?.centerAndZoom(look.centre, look.zoom);
  }

  private open(): void {
    const kept = this.el === reusedElement ? (data.map as PhoneMap | null) : null;
    this.map = kept ?? shell()?.maps.create(this.el);
    if (!this.map) return;
    if (this.options.isReused) data.map = this.map;
    if (this.isReused) reusedElement = this.el;
    this.map.onTap(() => this.options.onTap?.());
    this.map.showUserLocation();
    this.map.setMarkers(this.markers);
    if (this.look) this.move(this.look);
    hideWhileCovered(this.host, () => this.map);
  }

  private destroyMap(): void {
    const { map } = this;
    this.map = undefined;
    map?.hide();
    // The handler would keep the page alive.
    if (this.isReused) return void map?.onTap(ignoreTap);
    map?.close();
    if (data.map === map) data.map = null;
  }
}

const ignoreTap = (): void => {};
