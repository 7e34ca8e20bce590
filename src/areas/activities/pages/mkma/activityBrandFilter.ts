/** Chooses the brands or the product lines of an activity. A search or a pull starts the choice over. */
import { html, type TemplateResult } from "lit-html";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { tickCount } from "#blocks/list/row";
import { listService } from "#blocks/list/source";
import { PickerPage } from "#blocks/optionPicker/pick";
import { listSearch } from "#blocks/search/listSearch";
import { type Nullable, namedRows } from "#core/nullable";
import type { Endpoint } from "#core/service";
import { toast } from "#screen/dialogs";
import { bottomBar, content, emptytip, navbar } from "#screen/views";

interface Entry {
  id: string;
  name: string;
}

const kind = (title: string, endpoint: Endpoint) => ({
  title,
  list: listService<Entry, object>(endpoint, { size: 500 }),
});

const KINDS = {
  brands: kind("品牌", "HTTP_CUSTOMERS_REFER_BRAND"),
  productLines: kind("产品线", "HTTP_CUSTOMERS_REFER_PRODUCTLINE"),
};

type Kind = { type?: keyof typeof KINDS };

export default class ActivityBrandFilterPage extends PickerPage<Kind, Kind & { selectedJson: Entry[] }> {
  static override pageName = "ActivityBrandFilter";

  private readonly kind = this.query.type && KINDS[this.query.type];
  private readonly search = listSearch(this, { placeholder: "请输入名称", clearSearches: false }, () =>
    this.list.reloadFromTop(),
  );

  private readonly list: PagedList<Nullable<Entry>> = pagedList(this, {
    load: () => {
      const { pattern, keyword } = this.search;
      return this.kind?.list(pattern ? { search_name_union: keyword, search_type: "2" } : {});
    },
    row: ({ name }) => ({ title: name }),
    end: "loaded",
    selecting: true,
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: this.kind?.title ?? "请选择" })}
      ${this.search.view()}
      ${content(this.kind ? this.list.view() : emptytip())}
      ${bottomBar([{ text: "确定", onClick: () => this.confirm() }], tickCount(this.list.selection))}`;
  }

  private confirm(): void {
    const selectedJson = namedRows(this.list.chosen).map(({ id, name }) => ({ id: String(id), name }));
    if (selectedJson.length) this.handBack({ selectedJson, type: this.query.type });
    else void toast("请先选择一项", "error");
  }
}
