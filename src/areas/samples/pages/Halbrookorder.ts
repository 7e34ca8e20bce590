/** A sample of a Halbrook order. */

import { banner, GOODS } from "#areas/samples/halbrook";
import { factSection, SamplePage, sampleRows } from "#areas/samples/sample";
import { format } from "#core/dates";
import type { Part } from "#screen/views";

export default class HalbrookOrderPage extends SamplePage {
  protected readonly title = "订单详情";

  protected body(): Part {
    const today = format(Date.now(), "yyyy-MM-dd");
    return [
      banner(2),
      factSection("订单信息", {
        订单编号: `HB${today.replaceAll("-", "")}001`,
        下单日期: today,
        订单金额: "￥189.60",
      }),
      sampleRows(GOODS.slice(0, 2).map((goods) => ({ ...goods, lines: ["×24"] }))),
    ];
  }
}
