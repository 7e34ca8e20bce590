/** The side panel behind "新增目标". Targets have no form of their own, so it says where they are entered. */
import { html } from "lit-html";
import { openLayer } from "#screen/layer";
import { bottomBar, content, fact, section } from "#screen/views";

export function openTargetPanel(): void {
  const ways = [
    fact("填报", "在“销量目标”或“回款目标”中点选客户或空白市场。"),
    fact("修改", "大区上报后，请通过目标调整单修改。"),
  ];
  openLayer({
    kind: "side",
    id: "targaddlist",
    view: (layer) =>
      html`${content(section("新增目标", ways))}${bottomBar([{ text: "确定", onClick: () => layer.close() }])}`,
  });
}
