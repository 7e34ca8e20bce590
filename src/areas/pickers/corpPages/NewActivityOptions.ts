/** The option picker of the activity forms, mainly for a fee's payee. */

import { type ActivityKind, activityKinds } from "#areas/pickers/kinds/activity";
import { BRIEF, type Extent, type ReferPickerResult, texts } from "#blocks/optionPicker/answer";
import {
  hasService,
  type OptionEntry,
  type OptionKindTable,
  type OptionQuery,
  type OptionRequest,
} from "#blocks/optionPicker/kind";
import { OptionPickerPage } from "#blocks/optionPicker/optionPickerPage";
import { get, like } from "#core/service";

interface ActivityQuery extends OptionQuery {
  /** The caller's row and payee kind; both are echoed in the answer. */
  index?: unknown;
  payObjectTypeCode?: unknown;
}

export default class NewActivityOptionsController extends OptionPickerPage<ActivityQuery, ActivityKind> {
  protected readonly kinds: OptionKindTable<OptionQuery, ActivityKind> = activityKinds;

  /** Callers read fields of the whole record. */
  protected override get kind(): Partial<ActivityKind> {
    return { ...super.kind, item: true };
  }

  protected request(keyword?: string): OptionRequest | undefined {
    const { endpoint, extras, ask = (params: object) => get(endpoint!, params) } = this.kind;
    if (!hasService(this.kind)) return undefined;
    const params = keyword
      ? { search_LIKE_name: like(keyword), page: 0, size: 100 }
      : (extras?.(this.query) ?? {});
    return { fetch: () => ask(params), whenEmpty: "confirmable" };
  }

  /** Clearing the search box keeps the last results. Without any, it brings the first list back. */
  protected override search(keyword: string): void {
    if (keyword || this.list.isEmpty || this.list.loading) super.search(keyword);
    else this.render();
  }

  protected override get placeholder(): string {
    return "请输入搜索内容";
  }
  protected override get extent(): Extent {
    return BRIEF;
  }

  protected override single(option: OptionEntry): Partial<ReferPickerResult> {
    const { payObjectTypeCode, index } = this.query;
    return { ...texts(option), item: option["item"], payObjectTypeCode, index, ext: "" };
  }
}
