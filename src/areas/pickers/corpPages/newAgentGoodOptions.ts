/** The goods and document picker: it fetches a kind's whole list, and again for every keyword. */

import { type GoodsKind, type GoodsQuery, goodsKinds } from "#areas/pickers/kinds/goods";
import { type ReferPickerResult, texts } from "#blocks/optionPicker/answer";
import {
  given,
  hasService,
  type OptionEntry,
  type OptionKindTable,
  type OptionRequest,
} from "#blocks/optionPicker/kind";
import { OptionPickerPage } from "#blocks/optionPicker/optionPickerPage";
import { get, like } from "#core/service";

export default class NewAgentGoodOptionsController extends OptionPickerPage<GoodsQuery, GoodsKind> {
  protected readonly kinds: OptionKindTable<GoodsQuery, GoodsKind> = goodsKinds;
  protected readonly searchSize: number = 2000;

  protected override get title(): string {
    const { title, usualTitle = "请选择" } = this.kind;
    return title ?? (this.query.mtitle || usualTitle);
  }

  protected request(keyword?: string): OptionRequest | undefined {
    const { endpoint, extras, isClosed, isBrief, keyword: name = "search_LIKE_name" } = this.kind;
    const own = extras ? extras(this.query) : {};
    if (!own || !endpoint || !hasService(this.kind)) return undefined;
    const isSearch = keyword !== undefined;
    const params = {
      ...(isSearch && { [name]: keyword && like(keyword), page: 0, size: this.searchSize }),
      ...given(own),
      ...given(isClosed ? {} : this.query.searchParams),
    };
    return {
      fetch: () => get(endpoint, params),
      whenEmpty: !isSearch ? "told" : isBrief ? "confirmable" : "kept",
    };
  }

  protected override earlierIds(): unknown {
    const { selectValue } = this.query;
    return typeof selectValue === "object" ? "" : selectValue;
  }

  protected override single(option: OptionEntry): Partial<ReferPickerResult> {
    const answer = super.single(option);
    return this.kind.isBrief ? { ...texts(option), name: answer.name, ext: "" } : answer;
  }
}
