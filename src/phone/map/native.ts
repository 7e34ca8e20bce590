/**
 * The shell's native map. It overlays an element of the page and covers everything there, dialogs included, so a page
 * must hide it while an overlay is open and close it when leaving.
 */
import type { MapMarker } from "#phone/map/marker";
import type { Point } from "#phone/map/point";
import { hasOverlay, watchOverlays } from "#screen/overlays";
import type { Page } from "#screen/page";
import { currentPage } from "#screen/stack";

export interface PhoneMap {
  show(): void;
  hide(): void;
  /** Destroys the map; safe to call twice. */
  close(): void;
  /** Marks where the phone is, and follows it. */
  showUserLocation(): void;
  centerAndZoom(centre: Point, zoom: number): void;
  /** Returns to the initial centre. */
  reset(): void;
  /** Replaces all markers. Their images must be bitmaps. */
  setMarkers(markers: readonly MapMarker[]): void;
  /** A tap outside any marker. */
  onTap(handler: () => void): void;
}

export interface PhoneMaps {
  create(element: HTMLElement): PhoneMap;
  /** Opens directions to a named place in the phone's map app. */
  navigate(from: Point, to: Point, name: string): void;
}

/** From now on the page's map gives way to dialogs, panels and other pages that cover the page. */
export function hideWhileCovered(host: Page<object>, map: () => PhoneMap | undefined): void {
  const showIfUncovered = () => {
    if (currentPage() === host.page && !hasOverlay()) map()?.show();
    else map()?.hide();
  };
  const position = new MutationObserver(showIfUncovered);
  position.observe(host.page.container, { attributeFilter: ["class"] });
  host.onRelease(() => position.disconnect());
  host.onRelease(watchOverlays(showIfUncovered));
  showIfUncovered();
}
