/** Browses the goods categories down to a leaf. Subclasses decide what a tap opens. */
import { html, nothing, type TemplateResult } from "lit-html";
import { Categories } from "#areas/goods/categories";
import type { Named } from "#areas/goods/goods";
import { type GoodsAnswer, type GoodsOpening, openGoodsSearch } from "#areas/pickers/goods/opening";
import { listBar } from "#blocks/list/listBar";
import { PickerPage } from "#blocks/optionPicker/pick";
import { type BarButton, content, navbar } from "#screen/views";

export abstract class CategoryPage<
  Q extends GoodsOpening = GoodsOpening,
  Answer extends object = GoodsAnswer,
> extends PickerPage<Q, Answer> {
  protected readonly title: string = "商品分类";
  protected abstract choose(category: Named): void;

  private readonly categories = new Categories(this, {
    isPromotion: this.isPromotion,
    canPull: this.canPull,
    row: (category) => ({ title: category.name, onClick: () => this.choose(category) }),
  });

  /** Only promotional goods, only the others, or all. */
  protected get isPromotion(): boolean | undefined {
    return undefined;
  }
  /** Offers the keyword search, which finds goods. */
  protected get isSearchable(): boolean {
    return true;
  }
  protected get canPull(): boolean {
    return true;
  }
  protected buttons(): BarButton[] {
    return [];
  }

  view(): TemplateResult {
    const search = { text: "搜索商品", id: "search-goods-btn", onClick: () => openGoodsSearch(this.query) };
    return html`
      ${navbar({ title: this.title, right: this.buttons() })}
      ${this.isSearchable ? listBar({ search }) : nothing}
      ${this.categories.strip()}
      ${content(this.categories.view())}`;
  }
}
