/** A sample of the search for adjustments. */
import { SamplePage, sampleRows } from "#areas/samples/sample";
import { openPage } from "#screen/stack";
import type { Part } from "#screen/views";

export default class AdjustSearchController extends SamplePage {
  protected readonly title = "调整查询";

  protected body(): Part {
    return sampleRows([
      { title: "促销品调整", onClick: () => openPage("pages/promotionadjustment") },
      { title: "产品调整", onClick: () => openPage("pages/addprodjustment") },
    ]);
  }
}
