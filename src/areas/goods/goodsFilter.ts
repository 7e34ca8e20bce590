/** The filter panel of a goods list, and what goods of this company can be narrowed by besides. */

import { allOf, type GoodsConditions, listBrands, listProductLines, type Named } from "#areas/goods/goods";
import { chips } from "#blocks/filter/chips";
import { text } from "#blocks/filter/entries";
import { type Choices, joined, type PanelValues } from "#blocks/filter/field";
import { openPanel, type PanelMode } from "#blocks/filter/openPanel";
import type { Listing } from "#blocks/list/source";
import type { BarButton } from "#screen/views";

/** The services don't list these; they know them by the words themselves. */
export const OPTIONS = {
  models: ["38度", "42度", "46度", "52度", "53度", "56度"],
  specifications: ["100ml", "125ml", "250ml", "500ml", "750ml", "1000ml"],
  technology: ["固态法", "固液法", "液态法"],
  component: ["高粱", "多粮"],
};

const same = (given?: Choices) => given;
const words = (options: string[]): Choices => options.map((word) => ({ name: word, value: word }));
const named = (list: () => Listing<Named>) => async (): Promise<Choices> =>
  (await allOf(list())).map(({ id, name }) => ({ name, value: id }));

export const productFilter: PanelMode = [
  chips({ key: "agentBrand", label: "品牌", chips: named(listBrands), starts: same }),
  chips({ key: "agentLine", label: "产品线", chips: named(listProductLines), starts: same }),
];

export const goodsFilter: PanelMode = [
  ...productFilter,
  chips({
    key: "agentModel",
    label: "规格",
    chips: words(OPTIONS.specifications),
    choose: "one",
    starts: same,
  }),
  text({ key: "otherModel", label: "其他规格" }),
  text({ key: "agentXinghao", label: "型号" }),
  chips({ key: "agentGongYi", label: "工艺", chips: words(OPTIONS.technology), choose: "one", starts: same }),
];

/** What has been chosen in the panel, and the button that opens it. */
export class GoodsFilter {
  private values: PanelValues = {};

  constructor(
    private readonly mode: PanelMode,
    private readonly changed: () => void,
  ) {}

  /** Only what narrows the list. */
  get conditions(): GoodsConditions {
    const chosen = (key: string) => joined(this.values[key]);
    const conditions = {
      brands: chosen("agentBrand"),
      productLine: chosen("agentLine"),
      specifications: chosen("agentModel") || chosen("otherModel"),
      models: chosen("agentXinghao"),
      technology: chosen("agentGongYi"),
    };
    return Object.fromEntries(Object.entries(conditions).filter(([, value]) => value));
  }

  button(): BarButton {
    const isSet = Object.keys(this.conditions).length > 0;
    return {
      icon: "filter",
      label: isSet ? "筛选（已设置）" : "筛选",
      id: "screen_button",
      className: isSet ? "goods-filter-set" : "",
      onClick: () => this.ask(),
    };
  }

  private async ask(): Promise<void> {
    const values = await openPanel(this.mode, this.values);
    if (!values) return;
    this.values = values;
    this.changed();
  }
}
