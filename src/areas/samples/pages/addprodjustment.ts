/** A sample of the product adjustment form. */
import { factSection, ORGANIZATION, SamplePage } from "#areas/samples/sample";
import type { Part } from "#screen/views";

export default class AddProAdjustmentController extends SamplePage {
  protected readonly title = "产品调整";

  protected body(): Part {
    return factSection("调整信息", {
      申请组织: ORGANIZATION,
      调出产品: "泉城特曲42度500ml",
      调入产品: "泉城特曲52度500ml",
      调整数量: "20箱",
      调整原因: "终端动销结构变化",
    });
  }
}
