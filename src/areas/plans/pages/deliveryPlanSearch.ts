/** Finds goods by keyword for three pages: among all goods, in a plan template, or in a plan. */

import { html, type TemplateResult } from "lit-html";
import type { Goods } from "#areas/goods/goods";
import { LEVELS, lineFilterPath } from "#areas/plans/level";
import { type DemandPlanLine, filterLines } from "#areas/plans/plan";
import { lineRow, templateRow } from "#areas/plans/planViews";
import { filterTemplate, type PlanTemplateLine } from "#areas/plans/template";
import type { PagedListSettings } from "#blocks/list/pagedList";
import { getRows } from "#blocks/list/source";
import { PickerPage } from "#blocks/optionPicker/pick";
import { keywordSearch } from "#blocks/search/keywordSearch";
import { searchBar } from "#blocks/search/searchBar";
import { constant } from "#core/constant";
import { dotted, nameOrCode } from "#core/texts";
import { toast } from "#screen/dialogs";
import { bottomBar, content, emptytip, navbar, type Part } from "#screen/views";

interface Query {
  listType?: string;
  /** The id of the template or of the plan. */
  Messageid?: string;
  /** The line filter of the plan's level. */
  SearchUrl?: string;
}

interface Answer {
  goodsCodes?: string[];
  templateLines?: readonly PlanTemplateLine[];
  planMessageSearch?: readonly DemandPlanLine[];
}

interface Kind<R> extends Pick<PagedListSettings<R>, "row" | "key" | "selecting" | "onFailure"> {
  historyKey: string;
  placeholder: string;
  find: (params: { keyword?: string; pageIndex?: number }) => Promise<R[]>;
  /** Gets the ticked rows or, without tick boxes, all that were found. */
  answer: (rows: readonly R[]) => Answer;
}

/** One reply brings all rows. From this many on, the list says where it ends. */
const SCREENFUL = 8;

const BY_GOODS = "商品编码、名称、规格、型号";

export default class DeliveryPlanSearchPage extends PickerPage<Query, Answer> {
  static override pageName = "DeliveryPlanSearch";

  private readonly body = this.searchOfKind();

  view(): TemplateResult {
    return html`${navbar({ title: "搜索商品" })}${this.body()}`;
  }

  private searchOfKind(): () => Part {
    const { listType, Messageid: headId, SearchUrl } = this.query;
    // The request carries the session, so it only goes to a known service.
    const level = LEVELS.find((one) => lineFilterPath(one) === SearchUrl);
    if (listType === "DeliveryPlanTrak") return this.search(goodsKind);
    if (listType === "SelectProduct")
      return this.search<PlanTemplateLine>({
        historyKey: constant.KEY_STORE_PLANSEARCH_HISTORY_JSON,
        placeholder: BY_GOODS,
        find: (params) => filterTemplate({ headId, ...params }),
        row: templateRow,
        selecting: true,
        answer: (templateLines) => ({ templateLines }),
      });
    if (listType === "PlanMessageSearch" && level)
      return this.search<DemandPlanLine>({
        historyKey: constant.KEY_STORE_PLANSMESSAGEEARCH_HISTORY_JSON,
        placeholder: "商品，规格，型号",
        find: (params) => filterLines(level, { headId, ...params }),
        row: lineRow,
        key: (line) => line,
        onFailure: () => toast("要货计划详情显示列表失败", "error"),
        answer: (planMessageSearch) => ({ planMessageSearch }),
      });
    return () => [searchBar({ text: "", onInput() {} }), content(emptytip({ text: "暂无搜索历史" }))];
  }

  private search<R>({ historyKey, placeholder, find, answer, ...results }: Kind<R>): () => Part {
    /** Sent only once the user has pulled the list or tapped an entry of the history. */
    let pageIndex: number | undefined;
    const load = (keyword: string, isTyped: boolean) => {
      if (!isTyped) pageIndex = 1;
      const fetchPage = async () => {
        const rows = await find({ keyword: keyword || undefined, pageIndex });
        return { rows, total: rows.length };
      };
      return { size: SCREENFUL, fetchPage };
    };
    const search = keywordSearch<R>(this, {
      historyKey,
      placeholder,
      results: { ...results, load, end: "loaded", keepsSelection: true },
    });
    return () => {
      const { selecting, selection, rows, isEmpty } = search.list!;
      const confirm = {
        text: selecting ? `确定（已选 ${selection.count}）` : "确定",
        hidden: !isEmpty && rows.length === 0 && selection.count === 0,
        onClick: () => this.handBack(answer(selecting ? selection.records : rows)),
      };
      return [search.bar(), content(search.view()), bottomBar([confirm])];
    };
  }
}

const goodsKind: Kind<Goods> = {
  historyKey: constant.KEY_STORE_PRICEAPPLYTARK_HISTORY_JSON,
  placeholder: BY_GOODS,
  async find({ keyword, pageIndex }) {
    const params = { size: 100, keyword, pageIndex };
    return getRows<Goods>("zeb-base/base/goods/find-goods-fuzzy", params);
  },
  row: ({ code, fullName, specification, model }) => ({
    title: nameOrCode(fullName, code),
    lines: [dotted(code, specification, model)],
  }),
  key: ({ code }) => code,
  selecting: true,
  answer: (goods) => ({ goodsCodes: goods.flatMap(({ code }) => code || []) }),
};
