/** The home of the Halbrook ordering pages. */
import { banner } from "#areas/samples/halbrook";
import { SamplePage, sampleRows } from "#areas/samples/sample";
import { data } from "#core/data";
import type { BackRule } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import type { Part } from "#screen/views";

export default class HalbrookIndentPage extends SamplePage {
  protected readonly title = "订货";

  override backRule(): BackRule {
    return {
      action: () => {
        const url = data.isFromMoreModule ? "pages/moreWorkModule" : "pages/scheduleVisitIndex";
        data.isFromMoreModule = false;
        return goBack({ url, force: true });
      },
    };
  }

  protected body(): Part {
    return [
      banner(1),
      sampleRows([
        { title: "分销订单", onClick: () => openPage("pages/indentHalbrookList") },
        { title: "我的订单", onClick: () => openPage("pages/Halbrookorder") },
        { title: "业务员", onClick: () => openPage("pages/Halbrooksalesman") },
      ]),
    ];
  }
}
