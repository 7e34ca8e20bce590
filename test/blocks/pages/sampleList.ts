/** A list with everything that a list can have, to try the block by itself. The query says what is on. */

import { html } from "lit-html";
import { pagedList } from "#blocks/list/pagedList";
import { listService } from "#blocks/list/source";
import { keywordSearch } from "#blocks/search/keywordSearch";
import type { Nullable } from "#core/nullable";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

type Customer = Nullable<{
  id: string;
  name: string;
}>;
const listCustomers = listService<Customer, object>("HTTP_CUSTOMERS_GETLIST");

interface SampleQuery {
  end?: "total" | "short" | "empty" | "never";
  size?: number;
  cards?: boolean;
  /** Plants a programming error. */
  bug?: "row" | "load";
  actions?: boolean;
  /** Loads anew at every showing. */
  anew?: boolean;
  /** A search in place of the list, which opens its results elsewhere. */
  search?: "dated" | "exact";
}

export default class SampleListPage extends Page<SampleQuery> {
  heard: string[] = [];
  mark = "";

  list = pagedList<Customer>(this, {
    load: () => {
      if (this.query.bug === "load") throw new TypeError("planted in load");
      return listCustomers({ size: this.query.size ?? 10 });
    },
    end: this.query.end,
    rowsDependOn: () => [this.mark],
    row: (customer, index) => {
      this.heard.push(`row ${index}`);
      if (this.query.bug === "row" && index === 1) throw new TypeError("planted in row");
      const title = this.mark + customer.name;
      return this.query.cards
        ? html`<article><h2>${title}</h2></article>`
        : { title, onClick: () => this.heard.push(customer.id ?? "") };
    },
    actions: (customer) =>
      this.query.actions
        ? [
            { text: "编辑", kind: "plain", onClick: () => this.heard.push(`edit ${customer.id}`) },
            { text: "删除", kind: "danger", onClick: () => this.list.remove(customer) },
          ]
        : [],
  });

  search = keywordSearch(this, {
    historyKey: "sampleSearch",
    dated: true,
    exact: this.query.search === "exact",
    open: (keyword) => this.heard.push(`search ${keyword}`),
  });

  override pageInit() {
    Object.assign(window, { sample: this });
  }

  override afterFromPageBack() {
    if (this.query.anew) void this.list.reload();
  }

  view() {
    const { list } = this;
    if (this.query.search)
      return html`${navbar({ title: "搜索" })}${this.search.bar()}${content(this.search.view())}`;
    const edit = () => (list.selecting ? list.stopSelecting() : list.startSelecting());
    return html`
      ${navbar({ title: "列表", right: [{ text: list.selecting ? "取消" : "管理", onClick: edit }] })}
      ${content(list.view())}
      ${list.selectionBar({
        text: "删除",
        kind: "danger",
        disabled: list.selection.count === 0,
        onClick: () => this.heard.push(list.chosen.map(({ id }) => id).join()),
      })}`;
  }
}
