/** A sample purchase of one Halbrook article. */

import { banner, GOODS, Stepper } from "#areas/samples/halbrook";
import { SamplePage, sampleRows } from "#areas/samples/sample";
import type { Part } from "#screen/views";

export default class HalbrookPurchasePage extends SamplePage {
  protected readonly title = "采购";
  private readonly stepper = new Stepper(this);

  protected body(): Part {
    return [banner(3), sampleRows(GOODS.slice(0, 1)), this.stepper.view()];
  }
}
