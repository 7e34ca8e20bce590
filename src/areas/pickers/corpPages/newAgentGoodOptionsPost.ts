/** The option picker that sends POST requests, for the subjects and customers of a visit. */

import { postedKinds } from "#areas/pickers/kinds/posted";
import { BRIEF, type Extent, type ReferPickerResult, texts } from "#blocks/optionPicker/answer";
import {
  given,
  hasService,
  type OptionEntry,
  type OptionKindTable,
  type OptionQuery,
  type OptionRequest,
} from "#blocks/optionPicker/kind";
import { OptionPickerPage } from "#blocks/optionPicker/optionPickerPage";
import { like, post } from "#core/service";

interface PostedQuery extends OptionQuery {
  /** Goes into the first request beside the kind's own conditions. */
  searchParams?: Record<string, unknown>;
}

export default class NewAgentGoodOptionsPostController extends OptionPickerPage<PostedQuery> {
  protected readonly kinds: OptionKindTable = postedKinds;

  protected request(keyword?: string): OptionRequest | undefined {
    const { endpoint } = this.kind;
    const params =
      keyword === undefined
        ? this.firstConditions()
        : { search_LIKE_name: keyword && like(keyword), page: 0, size: 20 };
    if (!params || !endpoint || !hasService(this.kind)) return undefined;
    return { fetch: () => post(endpoint, params), whenEmpty: "confirmable" };
  }

  private firstConditions(): object | undefined {
    const { extras } = this.kind;
    const own = extras ? extras(this.query) : {};
    return own && { ...own, ...given(this.query.searchParams) };
  }

  protected override earlierIds(): unknown {
    const { selectValue } = this.query;
    return typeof selectValue === "object" ? "" : selectValue;
  }

  protected override get extent(): Extent {
    const namesCodes = this.type === "goods" || this.type === "goods_categorys";
    return namesCodes ? { ...BRIEF, joined: ["id", "code", "text"] } : BRIEF;
  }

  protected override single(option: OptionEntry): Partial<ReferPickerResult> {
    return { ...texts(option), ext: "" };
  }
}
