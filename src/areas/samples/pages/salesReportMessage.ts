/** A sample of a sales report. */
import { factSection, monthBefore, ORGANIZATION, SamplePage } from "#areas/samples/sample";
import type { Part } from "#screen/views";

export default class SalesReportMessagePage extends SamplePage {
  protected readonly title = "销量上报详情";

  protected body(): Part {
    return [
      factSection("基本信息", {
        上报月份: monthBefore(1),
        客户: "济南远山商贸有限公司",
        上报组织: ORGANIZATION,
      }),
      factSection("销量", { 泉城老窖: "120箱", 泉城特曲: "260箱" }),
    ];
  }
}
