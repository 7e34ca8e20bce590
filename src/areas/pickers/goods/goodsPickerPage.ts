/** Chooses goods from a list, one by a tap or several by ticks. The last step of every goods picker. */

import { html, type TemplateResult } from "lit-html";
import {
  type ChosenGoods,
  type Goods,
  type GoodsConditions,
  listGoods,
  storeChosenGoods,
} from "#areas/goods/goods";
import { goodsFilter } from "#areas/goods/goodsFilter";
import { goodsRow } from "#areas/pickers/goods/goodsRow";
import {
  type GoodsAnswer,
  type GoodsOpening,
  isPromotion,
  openGoodsSearch,
  passedOn,
} from "#areas/pickers/goods/opening";
import { listFilter } from "#blocks/filter/filter";
import { filterButton } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import { PickerPage } from "#blocks/optionPicker/pick";
import { toast } from "#screen/dialogs";
import type { PageUrl } from "#screen/links";
import type { BackRule } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

export interface GoodsPickerQuery extends GoodsOpening, GoodsConditions {
  /** "list": back returns to the previous page. */
  from?: string;
  /** "true": lists what the keyword finds. */
  fromSearch?: string;
  keyword?: string;
}

/** Pages that show details of the chosen goods; the picker stays in the history. */
const INQUIRIES: Partial<Record<string, PageUrl>> = {
  goods: "pages/goodstrade",
  promotion: "pages/proinventory",
};

export abstract class GoodsPickerPage extends PickerPage<GoodsPickerQuery, GoodsAnswer> {
  static override pageName = "SelectGoods";

  protected conditions: GoodsConditions = this.query;
  protected readonly isMulti = this.query.selectMultip !== "false";
  private readonly isSearch = this.query.fromSearch === "true";
  private readonly filter = listFilter(this, goodsFilter, () => this.list.reloadFromTop());

  protected readonly list = pagedList<Goods>(this, {
    load: () => this.loadGoodsList(),
    row: (goods) => ({
      ...goodsRow(goods),
      arrow: false,
      onClick: () => this.selectGoodsAndRtn([goods]),
    }),
    end: "empty",
    selecting: this.isMulti,
    id: "SelectGoodsList",
  });

  /** The goods fields passed on to later pages. */
  protected abstract entryOf(goods: Goods): ChosenGoods;

  private loadGoodsList(): Listing<Goods> {
    const { keyword = "" } = this.query;
    const { technology, component } = this.conditions;
    const wanted = this.isSearch
      ? { technology, component, ...this.filter.getFilterData(), keyword }
      : { ...this.conditions, keyword: undefined };
    return listGoods({ ...wanted, isPromotion: isPromotion(this.query) });
  }

  private selectGoodsAndRtn(goods: readonly Goods[]): void {
    // A second tap while the page slides away chooses nothing.
    if (!this.mayAnswer) return;
    const chosen = goods.map((one) => this.entryOf(one));
    storeChosenGoods(chosen);
    if (chosen.length === 0) {
      toast("请选择商品", "error");
      return;
    }
    const { type = "" } = this.query;
    const inquiry = INQUIRIES[type];
    if (inquiry) void openPage(inquiry, { pk_materials: idsOf(chosen) });
    else this.handBack({ chosen, goods });
  }

  override backRule(): BackRule {
    return { action: () => this.leave() };
  }

  private leave(): void {
    const { from } = this.query;
    void goBack(
      from === "list" || this.isPicking
        ? undefined
        : { url: "pages/goodsSearch", force: true, query: passedOn(this.query) },
    );
  }

  protected listView(): TemplateResult {
    const search = () => openGoodsSearch(this.query);
    return html`
      ${navbar({
        title: "选择商品",
        right: [
          {
            icon: "search",
            label: "搜索",
            id: "search-customer-btn",
            onClick: search,
            // The search hands back only what is ticked there, so ticks made here would be lost.
            hidden: this.isSearch || this.list.chosen.length > 0,
          },
          { ...filterButton(this.filter), hidden: !this.isSearch },
        ],
      })}
      ${content(this.list.view())}
      ${this.list.selectionBar({
        text: "确定",
        className: "attach-item-dele",
        onClick: () => this.selectGoodsAndRtn(this.list.chosen),
      })}`;
  }
}

const idsOf = (goods: readonly ChosenGoods[]): string => goods.map(({ id }) => id).join();
