/**
 * The phone's own map, as its shell offers it. It lies over an element of the page and covers whatever the page
 * draws there, dialogs included, so a page hides it meanwhile and closes it on every way out.
 */
import type { MapMarker } from "#phone/map/marker";
import type { Point } from "#phone/map/point";

export interface PhoneMap {
  show(): void;
  hide(): void;
  /** For good; closing it again does nothing. */
  close(): void;
  /** Marks where the phone is, and follows it. */
  showUserLocation(): void;
  centerAndZoom(centre: Point, zoom: number): void;
  /** Back to where it was first centred. */
  reset(): void;
  /** In place of the earlier ones. Its pictures must be bitmaps. */
  setMarkers(markers: readonly MapMarker[]): void;
  /** A tap beside all markers. */
  onTap(handler: () => void): void;
}

export interface PhoneMaps {
  create(element: HTMLElement): PhoneMap;
  /** Hands the way to a named place over to the phone's map app. */
  navigate(from: Point, to: Point, name: string): void;
}
