/** The reference picker: dealers, customers, persons, types, bills. Its lists are paged and cached. */

import { AllowedGoods } from "#areas/pickers/allowedGoods";
import type { ReferenceKind, ReferenceQuery, ReferenceTable } from "#areas/pickers/kinds/reference";
import { referenceBills } from "#areas/pickers/kinds/referenceBills";
import { referenceCustomers } from "#areas/pickers/kinds/referenceCustomers";
import { referenceProducts } from "#areas/pickers/kinds/referenceProducts";
import { referenceTerminals } from "#areas/pickers/kinds/referenceTerminals";
import { isSet, type ReferPickerResult, texts } from "#blocks/optionPicker/answer";
import { given, hasService, type OptionEntry, type OptionRequest, type Row } from "#blocks/optionPicker/kind";
import { OptionPickerPage } from "#blocks/optionPicker/optionPickerPage";
import { BASE_DATA_KEY, cachedQuery } from "#core/baseData";
import { type EndpointKey, router } from "#core/router";
import { get, like } from "#core/service";

const kinds = { ...referenceCustomers, ...referenceBills, ...referenceTerminals, ...referenceProducts };

export default class NewAgentOptionsController extends OptionPickerPage<ReferenceQuery, ReferenceKind> {
  protected readonly kinds: ReferenceTable = kinds;
  private readonly allowedGoods =
    this.type === "activityGoodsFilter" ? new AllowedGoods(this, this.list) : undefined;

  protected request(keyword = ""): OptionRequest | undefined {
    const { kind, query, allowedGoods } = this;
    if (allowedGoods?.found) return allowedGoods.found;
    if (!hasService(kind)) return undefined;
    const { size = 15, isWhole, extras, keyword: name = "search_LIKE_name" } = kind;
    const endpoint = kind.endpoint as EndpointKey;
    const ask = kind.ask ?? ((params: Row) => get(endpoint, params));
    const conditions = {
      ...given(extras?.(query)),
      ...(allowedGoods && { dr: allowedGoods.dr }),
      ...(keyword && { [name]: like(keyword) }),
    };
    return {
      pageSize: isWhole || query.pageable === false ? 0 : size,
      whenEmpty: allowedGoods?.hasSwitched ? "confirmable" : "told",
      fetch: (page, isAwaited) =>
        askOnce({ page, size, ...conditions, url: router[endpoint] }, ask, isAwaited),
    };
  }

  /** Not every form keeps the earlier answer's id: some only its code or its ERP id. */
  protected override isCurrent(option: OptionEntry): boolean {
    const earlier = (this.query.selectValue ?? {}) as Partial<ReferPickerResult>;
    const key = ["id", "code", "extOne"].find((name) => isSet(earlier[name]));
    return key !== undefined && String(earlier[key]) === texts(option)[key];
  }

  protected override get canRefresh(): boolean {
    return true;
  }
  protected override forgetKeyword(): void {
    super.forgetKeyword();
    this.allowedGoods?.forgetKeyword();
  }

  protected override head() {
    return this.allowedGoods?.head() ?? super.head();
  }
}

/** Reads from the cache, else from the service. A stale reply isn't cached. */
function askOnce(
  query: Row,
  ask: (query: Row) => Promise<unknown>,
  isAwaited: () => boolean,
): Promise<unknown> {
  return new Promise((answer, fail) => {
    const askFirst = async () => {
      const reply = await ask(query);
      answer(reply);
      if (!isAwaited()) return undefined;
      // Caching a long reply is slow, so render the options first.
      await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
      return reply;
    };
    cachedQuery({ query, keySuffix: BASE_DATA_KEY, ask: askFirst }).then(answer, fail);
  });
}
