/** The walking route to a terminal, shown by the map service's mobile page. */
import { html, type TemplateResult } from "lit-html";
import { settings } from "#core/config";
import { frame } from "#screen/frame";
import { Page } from "#screen/page";
import { navbar } from "#screen/views";

/** Where the way starts, and where it leads. */
interface Opening {
  latitude?: number | string;
  longitude?: number | string;
  signAddress?: string | null;
  terminalLatitude?: number | string | null;
  terminalLongitude?: number | string | null;
  terminalName?: string | null;
}

export default class MapPathPage extends Page<Opening> {
  static override pageName = "MapPath";

  view(): TemplateResult {
    const title = `从这里 到 ${this.query.terminalName ?? ""}`;
    return html`${navbar({ title })}${frame(wayAddress(this.query), title)}`;
  }
}

/** The service takes its parameters as a part of the path. */
function wayAddress(way: Opening): string {
  const parameters = {
    saddr: [way.longitude, way.latitude, way.signAddress].join(),
    daddr: [way.terminalLongitude, way.terminalLatitude, way.terminalName].join(),
    mode: "walk",
    policy: "1",
    src: "mypage",
    coordinate: "gaode",
    callnative: "0",
  };
  const pairs = Object.entries(parameters).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return settings.mapPageUrl + pairs.join("&");
}
