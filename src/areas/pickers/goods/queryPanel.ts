/**
 * Builds a goods query from a category, a product line, a brand and attributes, each tapped or typed. The bar at the
 * top shows one removable condition of each kind. The page decides what the query does:
 *
 *     panel = new GoodsQueryPanel(this, (conditions) => openPage("pages/selectGoods", conditions));
 *     view = () => html`${navbar({ title: "商品查询" })}${this.panel.view()}`;
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { ref } from "lit-html/directives/ref.js";
import { repeat } from "lit-html/directives/repeat.js";
import { Categories } from "#areas/goods/categories";
import { type GoodsConditions, listBrands, listProductLines, type Named } from "#areas/goods/goods";
import { OPTIONS } from "#areas/goods/goodsFilter";
import { type GoodsOpening, isPromotion, openGoodsSearch } from "#areas/pickers/goods/opening";
import { listBar } from "#blocks/list/listBar";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import { reportFailure } from "#core/service";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import type { Page } from "#screen/page";
import { currentPage, goBack } from "#screen/stack";
import { bottomBar, content, type Part, rows, section, titleOf } from "#screen/views";

/** The kind of a condition. Promotional goods have their own categories. */
type Kind = Exclude<keyof GoodsConditions, "itemId"> | "productTypes" | "promotionType";

interface Condition {
  pid: Kind;
  label: string;
  value: string;
}

export class GoodsQueryPanel {
  /** In the order in which they were set. */
  private chosen: readonly Condition[] = [];
  /** The last tapped option of each kind. Removing any condition clears all highlights. */
  private marked: Partial<Record<Kind, string>> = {};
  private typed: Partial<Record<Kind, string>> = {};

  private readonly category: Kind;
  private readonly categories: Categories;
  private readonly productLines: PagedList<Named>;
  private readonly brands: PagedList<Named>;

  constructor(
    private readonly page: Page<GoodsOpening>,
    private readonly submit: (conditions: GoodsConditions) => void,
  ) {
    const isPromotional = isPromotion(page.query);
    this.category = isPromotional ? "promotionType" : "productTypes";
    this.categories = new Categories(page, {
      isPromotion: isPromotional,
      ...this.optionRows(this.category),
    });
    this.productLines = this.options("productLine", listProductLines);
    this.brands = this.options("brands", listBrands, (failure) => {
      reportFailure(failure);
      if (currentPage() === page.page) void goBack();
    });
  }

  /* ---------- Conditions ---------- */

  private contentDetailDealFun(condition: Condition, isTyped = false): void {
    const { pid, label, value } = condition;
    const others = this.chosen.filter((one) => one.pid !== pid);
    this.chosen = label.trim() ? [...others, condition] : others;
    this.marked = { ...this.marked, [pid]: isTyped ? undefined : value };
    this.typed = { ...this.typed, [pid]: isTyped ? label : "" };
    this.page.render();
  }

  private remove(condition?: Condition): void {
    this.chosen = condition ? this.chosen.filter((one) => one !== condition) : [];
    this.marked = {};
    this.typed = condition ? { ...this.typed, [condition.pid]: "" } : {};
    this.page.render();
  }

  private query(): void {
    if (this.chosen.length === 0) {
      toast("请至少填写一项进行查询", "error");
      return;
    }
    const chosen = (pid: Kind) => this.chosen.find((one) => one.pid === pid)?.value ?? "";
    this.submit({
      itemId: chosen(this.category),
      productLine: chosen("productLine"),
      brands: chosen("brands"),
      models: chosen("models"),
      specifications: chosen("specifications"),
      technology: chosen("technology"),
      component: chosen("component"),
    });
  }

  /* ---------- The view ---------- */

  view(): TemplateResult {
    const { page } = this;
    const search = {
      text: "搜索商品",
      id: "search-goods-btn",
      onClick: () => openGoodsSearch(page.query),
    };
    return html`
      ${listBar({ search })}
      ${this.conditionBar()}
      ${content([
        section(
          html`<span class="${this.category}Tab">${isPromotion(page.query) ? "促销品分类" : "商品分类"}</span>`,
          html`<div class="productTypesListPanel" id=${this.category}>${this.categories.strip()}${this.categories.view()}</div>`,
        ),
        section("产品线", this.productLines.view()),
        section("品牌", this.brands.view()),
        section("型号", [this.words("models"), this.field("models", "其他型号")]),
        section("规格", [this.words("specifications"), this.field("specifications", "其他规格")]),
        section("工艺", this.words("technology")),
        section("成分", this.words("component")),
      ])}
      ${bottomBar([
        { text: "清空", kind: "plain", className: "pro-a", onClick: () => this.remove() },
        { text: "查询", className: "sub-a", onClick: () => this.query() },
      ])}`;
  }

  private conditionBar(): TemplateResult {
    return html`<nav class="slideList" aria-label="已选条件">
      ${this.chosen.length === 0 ? html`<p>请选择查询条件</p>` : nothing}
      ${repeat(
        this.chosen,
        ({ pid, value }) => pid + value,
        (
          condition,
        ) => html`<span class="showList" pid=${condition.pid} data-value=${condition.value} ${ref(intoSight)}><b>${condition.label}</b>
          <button type="button" class="clearSpan" aria-label="移除${condition.label}" @click=${() => this.remove(condition)}>${icon("close")}</button></span>`,
      )}
    </nav>`;
  }

  private options(
    pid: Kind,
    list: () => Listing<Named>,
    onFailure?: (failure: unknown) => void,
  ): PagedList<Named> {
    return pagedList<Named>(this.page, {
      load: list,
      pull: false,
      onFailure,
      id: `${pid}Html`,
      ...this.optionRows(pid),
    });
  }

  private optionRows(pid: Kind) {
    return {
      className: "goods-options Content-list",
      row: ({ id, name }: Named) => this.option({ pid, label: name, value: id }),
      rowsDependOn: () => [this.marked[pid]],
    };
  }

  private words(pid: keyof typeof OPTIONS): Part {
    const options = OPTIONS[pid].map((word) => this.option({ pid, label: word, value: word }));
    return html`<div class="goods-options Content-list" id=${pid}>${rows(options.map((option) => html`<li class="row">${option}</li>`))}</div>`;
  }

  private option(condition: Condition): TemplateResult {
    const { pid, value, label } = condition;
    const isMarked = this.marked[pid] === value;
    return html`<button type="button" class="ui-checklist-item Content-details ${isMarked ? "active comColor" : ""}"
      pid=${pid} data-value=${value} aria-pressed=${isMarked} @click=${() => this.contentDetailDealFun(condition)}><span>${titleOf(label)}</span></button>`;
  }

  private field(pid: Kind, placeholder: string): TemplateResult {
    const type = (event: Event) => {
      const { value } = event.target as HTMLInputElement;
      this.contentDetailDealFun({ pid, label: value, value }, true);
    };
    return html`<input class="filter-text inputStyle" pid=${pid} autocomplete="off" placeholder=${placeholder} aria-label=${placeholder}
      .value=${live(this.typed[pid] ?? "")} @input=${type} />`;
  }
}

/** The newest condition may be scrolled out of view. */
const intoSight = (condition?: Element): void =>
  queueMicrotask(() => condition?.scrollIntoView({ block: "nearest", inline: "end" }));
