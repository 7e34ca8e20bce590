/** The tab of the product classes: top classes in a column, and beside it the hot ones or those below the chosen one. */
import { html, type TemplateResult } from "lit-html";
import { getClasses, getHotClasses, type ProductClassRecord } from "#areas/ordering/product";
import { productPicture } from "#areas/ordering/views";
import { listBar } from "#blocks/list/listBar";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, emptytip, navbar, type Part, section } from "#screen/views";

const openList = ({ id, cName }: ProductClassRecord) => openPage("pages/products", { cid: id, cName });

/** A class without sub-classes stands for itself. */
const below = (parent: ProductClassRecord): ProductClassRecord[] =>
  parent.lsChildClass?.length ? rowsOf(parent.lsChildClass) : [parent];

const tiles = (title: Part, classes: ProductClassRecord[]) =>
  section(
    title,
    html`<div class="class-tiles">${classes.map(
      (one) => html`<button type="button" @click=${() => openList(one)}>
        <img src=${productPicture(one.cImgUrl)} alt="" loading="lazy" />${one.cName}
      </button>`,
    )}</div>`,
  );

export default class CategoryPageController extends Page {
  private readonly classes = loadedRecord(this, { load: getClasses });
  private readonly hot = loadedRecord(this, { load: getHotClasses });
  /** None: the hot classes. */
  private current?: ProductClassRecord;

  pageGetScanData(keyword: string): void {
    void openPage("pages/products", { keyword, nosort: "yes", dataType: "searchProduct" });
  }

  view(): TemplateResult {
    const scan = { icon: "scan", label: "扫码", onClick: () => openPage("pages/barCode") };
    return html`
      ${navbar({ title: "分类", back: this.page.fromPage !== undefined, right: [scan] })}
      ${listBar({ search: { text: "搜索商品", onClick: () => openPage("pages/products", { from: "search" }) } })}
      ${this.classes.view(
        (classes) => html`<div class="class-page">
          <nav class="class-column">${this.entry()}${classes.map((top) => this.entry(top))}</nav>
          ${content(this.shownClasses())}
        </div>`,
      )}`;
  }

  private entry(top?: ProductClassRecord): TemplateResult {
    const choose = ({ currentTarget }: Event) => {
      if (top && String(top.iDepth) === "1" && !top.lsChildClass?.length) return void openList(top);
      this.current = top;
      if (!top) void this.hot.load();
      const entry = currentTarget as HTMLElement;
      entry.parentElement?.scrollTo({ top: entry.offsetTop, behavior: "smooth" });
      this.render();
    };
    return html`<button type="button" aria-current=${top === this.current} @click=${choose}>${top ? top.cName : "热门分类"}</button>`;
  }

  private shownClasses(): Part {
    if (this.current) return below(this.current).map((one) => tiles(one.cName, below(one)));
    return this.hot.view((hot) => (hot.length ? tiles("热门分类", hot) : emptytip()));
  }
}
