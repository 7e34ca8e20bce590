/** A sample of the Halbrook salesman who serves a store. */
import { banner } from "#areas/samples/halbrook";
import { factSection, ORGANIZATION, SamplePage } from "#areas/samples/sample";
import type { Part } from "#screen/views";

export default class HalbrookSalesmanPage extends SamplePage {
  protected readonly title = "业务员";

  protected body(): Part {
    return [
      banner(4),
      factSection("业务员信息", { 姓名: "王磊", 所属组织: ORGANIZATION, 负责区域: "历下区" }),
    ];
  }
}
