/** The customer map's re-centre button, by itself. */
import { html, type TemplateResult } from "lit-html";
import { tellMap } from "#areas/maps/subViews";
import { Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

export default class ResetMapPage extends Page {
  view(): TemplateResult {
    const action = { text: "回到我的位置", onClick: () => tellMap((map) => map.resetMap()) };
    return html`${navbar({ title: "定位" })}${content(emptytip({ text: "把客户地图移回当前位置", action }))}`;
  }
}
