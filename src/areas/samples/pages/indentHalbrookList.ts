/** The Halbrook order list, opened from a visit or from the module table. */

import { banner, GOODS, Stepper } from "#areas/samples/halbrook";
import { SamplePage, sampleRows } from "#areas/samples/sample";
import { data } from "#core/data";
import { openPage } from "#screen/stack";
import type { Part } from "#screen/views";

export default class IndentHalbrookListPage extends SamplePage<{ fromPage?: string }> {
  protected readonly title = "分销订单";
  private readonly stepper = new Stepper(this);

  override pageInit(): void {
    if (this.query.fromPage?.includes("moreWorkModule")) data.isFromMoreModule = true;
  }

  override pageAfterBack(): void {
    data.isFromMoreModule = false;
  }

  protected body(): Part {
    return [
      banner(5),
      sampleRows(
        GOODS.map((goods) => ({
          ...goods,
          className: "label-item-checkbox",
          onClick: () => openPage("pages/Halbrookpurchase"),
        })),
      ),
      this.stepper.view(),
    ];
  }
}
