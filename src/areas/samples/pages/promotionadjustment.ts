/** A sample list of promotion adjustments. */
import { html } from "lit-html";
import { ORGANIZATION, SamplePage, sampleRows } from "#areas/samples/sample";
import type { Part } from "#screen/views";

export default class PromotionAdjustmentController extends SamplePage {
  protected readonly title = "促销品调整";

  protected body(): Part {
    return sampleRows(
      ["01", "02", "03", "04"].map((id) => ({
        media: html`<span class="sample-picture">图片</span>`,
        title: `${id} ${ORGANIZATION}`,
        after: "2018-04-03",
        lines: ["2018-3-30", "25kg8-20-30"],
      })),
    );
  }
}
