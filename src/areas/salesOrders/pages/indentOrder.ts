/** The sales orders of the user's customers, with the quantities ordered, out and still to go out. */
import { html, type TemplateResult } from "lit-html";
import { billFilter } from "#areas/erp/billFilter";
import {
  filteredConditions,
  getOrderScope,
  isAllOut,
  listOrders,
  type OrderScope,
  type OrderSummary,
  orderKey,
  plainConditions,
} from "#areas/salesOrders/order";
import { orderRow } from "#areas/salesOrders/orderViews";
import { listFilter } from "#blocks/filter/filter";
import { pagedList } from "#blocks/list/pagedList";
import { unpaged } from "#blocks/list/source";
import { listSearch } from "#blocks/search/listSearch";
import type { Maybe } from "#core/nullable";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { pickOne } from "#screen/pickers";
import { openPage } from "#screen/stack";
import { content, figureStrip, navbar, type Part } from "#screen/views";

const NEWEST = { value: "dbilldate desc", text: "最新订单" };
const OLDEST = { value: "dbilldate asc", text: "最早订单" };

const whole = (total: Maybe<number>): number => Math.floor(Number(total) || 0);

export default class IndentOrderPage extends Page {
  static override pageName = "indent";

  private scope?: OrderScope;
  /** Not sent until the user has chosen an order. */
  private sortcondition?: string;

  private readonly reload = (): Promise<void> => this.list.reloadFromTop();
  private readonly search = listSearch(this, { placeholder: "订单或客户", on: "key" }, this.reload);
  private readonly filter = listFilter(
    this,
    billFilter("indentOrder", () => this.scope?.startYearDate),
    this.reload,
  );

  private readonly list = pagedList(this, {
    load: () => this.orders(),
    key: orderKey,
    row: (order) => orderRow(order, () => this.open(order)),
    endText: "没有更多数据!",
    endToast: "没有更多数据了",
  });

  private async orders(): Promise<ReturnType<typeof listOrders>> {
    if (!this.scope?.customers.length) this.scope = await getOrderScope();
    const { scope, filter, search, sortcondition } = this;
    // Without customers the ERP system would answer with everybody's orders.
    if (scope.customers.length === 0) {
      void toast("当前业务员没有所负责的客户", "tips");
      return unpaged(async () => []);
    }
    return listOrders({
      ...(filter.isSet ? filteredConditions(filter.getFilterData(), scope) : plainConditions(scope)),
      sortcondition,
      keyword: search.pattern === undefined ? undefined : search.keyword,
    });
  }

  view(): TemplateResult {
    const order = this.sortcondition === OLDEST.value ? OLDEST : NEWEST;
    const sort = {
      text: order.text,
      isDescending: order === NEWEST,
      onClick: () => this.chooseOrder(order.value),
    };
    const search = {
      icon: "search",
      label: "搜索全部订单",
      onClick: () => openPage("pages/indentOrderSearch"),
    };
    return html`
      ${navbar({ title: "销售订单", right: [search] })}
      ${this.search.bar({ filter: this.filter, sort })}
      ${this.totals()}
      ${content(this.list.view())}`;
  }

  private totals(): Part {
    const totals = this.list.rows.at(-1)?.totals;
    if (!totals) return "";
    const { totalordernum, totaloutnum, totalnotoutnum } = totals;
    return figureStrip(
      { 订货数量: whole(totalordernum), 出库数量: whole(totaloutnum), 未出库数量: whole(totalnotoutnum) },
      "order-totals",
    );
  }

  private async chooseOrder(value: string): Promise<void> {
    const chosen = await pickOne([NEWEST, OLDEST], { title: "按订单日期排序", value });
    if (!chosen) return;
    this.sortcondition = chosen;
    await this.reload();
  }

  private open(order: OrderSummary): Promise<unknown> {
    const { csaleorderId, fstatusflag, state } = order;
    return openPage("pages/indentDetailMessage", {
      indentOrderId: csaleorderId ?? "",
      fstatusflag,
      state,
      flag: isAllOut(order),
    });
  }
}
