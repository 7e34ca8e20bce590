/** What stands on a map: the web map and the phone's own take the same markers. */
import type { Point } from "#phone/map/point";

export interface MapMarker {
  at: Point;
  /** Address of its picture, whose foot stands on the place. */
  picture: string;
  /** Takes the picture's place while the marker is chosen; without it the marker hops. */
  chosenPicture?: string;
  /** Written on the picture: the number of a stop. */
  number?: number;
  /** The name below it. */
  label?: string;
  /** Told in a bubble over the marker when it is tapped. */
  note?: string;
  onTap?: () => void;
}

/** The marker as the web map shows it. Names may hold anything, so they are only ever text. */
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
