/** The compact goods and document picker has fewer kinds, smaller searches and a smaller answer. */

import NewAgentGoodOptionsController from "#areas/pickers/corpPages/newAgentGoodOptions";
import { type GoodsKind, type GoodsQuery, goodsKinds } from "#areas/pickers/kinds/goods";
import { BRIEF, type Extent, type ReferPickerResult } from "#blocks/optionPicker/answer";
import type { OptionEntry, OptionKindTable } from "#blocks/optionPicker/kind";

const { signType, getallSubject, getProductInfo, getDealGoods, productCategoryId, ...known } = goodsKinds;

export default class CompactNewAgentGoodOptionsController extends NewAgentGoodOptionsController {
  protected override readonly kinds: OptionKindTable<GoodsQuery, GoodsKind> = {
    ...known,
    custdoc: { ...known.custdoc, title: "地点类型" },
    getSubject: { ...known.getSubject, endpoint: "HTTP_VISIT_GETSUBJECT" },
    address: { ...known.address, extras: (query) => ({ ...known.address.extras(query), size: 9999 }) },
  };
  protected override readonly searchSize = 20;

  protected override get extent(): Extent {
    return { ...BRIEF, joined: ["id", "code", "text"] };
  }
  protected override single(option: OptionEntry): Partial<ReferPickerResult> {
    const { name, ...answer } = super.single(option);
    return answer;
  }
}
