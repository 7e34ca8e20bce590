/** Map markers, shared by the web map and the native map. */
import { type Point, pointOf, type StoredPoint } from "#phone/map/point";
import { picture } from "#screen/icons";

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

/** A marker for each place that has a position, numbered by the place's index in the list. */
export const numberedMarkers = <Place extends StoredPoint>(
  places: readonly Place[],
  onTap: (place: Place) => void,
): MapMarker[] =>
  places.flatMap((place, index) => {
    const at = pointOf(place);
    return at ? [{ at, picture: picture("mark_b_sign"), number: index + 1, onTap: () => onTap(place) }] : [];
  });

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
