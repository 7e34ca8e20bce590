/** A sample list of sales reports. */
import { monthBefore, SamplePage, sampleRows } from "#areas/samples/sample";
import { openPage } from "#screen/stack";
import { type Part, tag } from "#screen/views";

export default class SalesReportListPage extends SamplePage {
  protected readonly title = "销量上报";
  protected override readonly action = { text: "新增", onClick: () => openPage("pages/salesReportAdd") };

  protected body(): Part {
    return sampleRows(
      [monthBefore(1), monthBefore(2)].map((title) => ({
        title,
        after: tag("已上报", "green"),
        lines: ["济南远山商贸有限公司"],
        onClick: () => openPage("pages/salesReportMessage"),
      })),
    );
  }
}
