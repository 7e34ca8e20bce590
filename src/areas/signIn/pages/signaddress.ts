/** Picks a place near the user as the address of a sign. */
import { html, type TemplateResult } from "lit-html";
import { type PickedPlace, SignMap } from "#blocks/map/signMap";
import { PickerPage } from "#blocks/optionPicker/pick";
import type { BackRule } from "#screen/page";
import { goBack } from "#screen/stack";
import { navbar } from "#screen/views";

export interface SignAddressAnswer {
  isConfirm: true;
  address: PickedPlace;
}

/** `distance`: the radius of typed searches, in metres. */
export default class SignAddressController extends PickerPage<
  { distance?: number | string },
  SignAddressAnswer
> {
  private readonly map = new SignMap(this, { distance: Number(this.query.distance) || 1000 });

  view(): TemplateResult {
    return html`
      ${navbar({ title: "选择地址", right: [{ text: "确定", onClick: () => this.confirm() }] })}
      ${this.map.view()}`;
  }

  private confirm(): void {
    const address = this.map.getSelectedPoiData();
    if (!address) return;
    this.map.destroyMap();
    this.handBack({ isConfirm: true, address });
  }

  /** The phone's map lies above the page and can't slide away with it. */
  override backRule(): BackRule {
    return {
      action: () => {
        this.map.destroyMap();
        return goBack();
      },
    };
  }
}
