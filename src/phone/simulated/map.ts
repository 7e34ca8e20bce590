/** The simulated phone's own map: drawn as the web map is, over the page's element. */

import { render } from "lit-html";
import type { PhoneMap } from "#phone/map/native";
import { pointOf, type StoredPoint } from "#phone/map/point";
import { MapView, type Viewport } from "#phone/map/view";
import { detachedHost } from "#screen/detachedHost";

interface Owner {
  /** The maps currently on screen. */
  maps: Set<PhoneMap>;
  /** A failure has no place on the map. */
  position: StoredPoint | object;
}

export function createMap(element: HTMLElement, phone: Owner): PhoneMap {
  const layer = document.createElement("div");
  layer.className = "phone-map";
  element.append(layer);
  let tapped = (): void => {};
  let first: Viewport | undefined;
  const host = detachedHost;
  const map = new MapView(host, { onTap: () => tapped() });
  render(map.view(), layer);

  const phoneMap: PhoneMap = {
    show: () => {
      layer.hidden = false;
    },
    hide: () => {
      layer.hidden = true;
    },
    close: () => {
      map.destroy();
      layer.remove();
      phone.maps.delete(phoneMap);
    },
    showUserLocation: () => map.render({ here: pointOf(phone.position) }),
    centerAndZoom: (centre, zoom) => {
      first ??= { centre, zoom };
      map.move({ centre, zoom });
    },
    reset: () => (first ? map.move(first) : map.reset()),
    setMarkers: (markers) => map.render({ markers }),
    onTap: (handler) => {
      tapped = handler;
    },
  };
  phone.maps.add(phoneMap);
  return phoneMap;
}
