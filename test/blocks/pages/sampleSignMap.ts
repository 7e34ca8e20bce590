/** The choice of a place near the user, to try it by itself. */
import { html } from "lit-html";
import { SignMap } from "#blocks/map/signMap";
import { Page } from "#screen/page";
import { navbar } from "#screen/views";

export default class SampleSignMapPage extends Page {
  signMap = new SignMap(this, { distance: 3000 });

  override pageInit() {
    Object.assign(window, { sample: this });
  }

  view() {
    return html`${navbar({ title: "选择地址" })}${this.signMap.view()}`;
  }
}
