/** A sample of a deal report. */
import { factSection, SamplePage } from "#areas/samples/sample";
import type { Part } from "#screen/views";

export default class DealReportController extends SamplePage {
  protected readonly title = "成交上报";

  protected body(): Part {
    return factSection("成交信息", {
      客户: "济南远山商贸有限公司",
      产品: "泉城老窖52度500ml",
      成交数量: "30箱",
      成交金额: "￥84,240.00",
    });
  }
}
