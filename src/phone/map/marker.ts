/** Map markers, shared by the web map and the native map. */
import type { Point } from "#phone/map/point";

export interface MapMarker {
  at: Point;
  /** Image URL; the image is anchored at its bottom centre. */
  picture: string;
  /** Image for the selected state; without it the selected marker bounces. */
  chosenPicture?: string;
  /** Written on the picture: the number of a stop. */
  number?: number;
  /** The name below it. */
  label?: string;
  /** Shown in a popup above the marker when it is tapped. */
  note?: string;
  onTap?: () => void;
}

/** Renders a marker for the web map. Labels are untrusted, so they are only inserted as text. */
export function drawMarker({ picture, number, label }: MapMarker): HTMLElement {
  const pin = element("div", "map-pin");
  const image = element("img", "") as HTMLImageElement;
  image.src = picture;
  image.alt = "";
  pin.append(image);
  if (number !== undefined) pin.append(element("b", "map-pin-number", String(number)));
  if (label) pin.append(element("span", "map-pin-label", label));
  return pin;
}

const element = (tag: string, className: string, text = ""): HTMLElement =>
  Object.assign(document.createElement(tag), { className, textContent: text });
