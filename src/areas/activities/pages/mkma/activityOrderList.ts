/** The products that were ordered at an activity. */
import { html, nothing, type TemplateResult } from "lit-html";
import { isFreeBill } from "#areas/activities/activity";
import { type ComponentQuery, componentQuery } from "#areas/activities/componentPages";
import {
  listOrderDetails,
  listOrderLines,
  type SumOrderProduct,
  searchOrderLines,
} from "#areas/activities/orders/order";
import { pickDetails } from "#areas/activities/orders/orderPages";
import { productKind, productTitle } from "#areas/activities/orders/product";
import { productFilter } from "#areas/activities/orders/productFilter";
import { listFilter } from "#blocks/filter/filter";
import { filterButton } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { unpaged } from "#blocks/list/source";
import { sumOf } from "#blocks/rowEditor/amounts";
import { totalLine } from "#blocks/rowEditor/rowEditor";
import { figure } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

/**
 * The flag below chooses between two services for the same rows. It starts false and is never set
 * back, so after the first confirm or pull each load goes through the search.
 */
export default class ActivityOrderList extends Page<ComponentQuery> {
  /** The page opens with the plain list; a confirm or a pull switches to the service that can filter. */
  private isFiltering = false;

  /**
   * The flag has to be set before the reload, because lines() reads it to choose the service.
   */
  private readonly filter = listFilter(this, productFilter, () => {
    this.isFiltering = true;
    void this.list.reloadFromTop();
  });

  private readonly list = pagedList<SumOrderProduct>(this, {
    load: () => unpaged(() => this.lines()),
    // This sets the flag without starting a load of its own. The search then also applies whatever
    // the filter holds at that time.
    pull: () => {
      this.isFiltering = true;
    },
    // A line without sumOrderDetails counts as ordered by 0 customers.
    row: (line) => ({
      title: productTitle(line),
      after: html`<span class="num">订货 ${figure(line.orderSum)}</span>`,
      lines: [productKind(line), `订货客户 ${line.sumOrderDetails?.length ?? 0} 家`],
      onClick: () => this.open(line),
    }),
  });

  /**
   * The totals bar is worked out from the loaded rows and left out when there are none. Two
   * products with quantities 3 and 5 give a product count of 2 and a total of 8.
   */
  view(): TemplateResult {
    const { rows } = this.list;
    return html`
      ${navbar({ title: "订货明细", right: [filterButton(this.filter)] })}
      ${content(this.list.view())}
      ${rows.length ? bottomBar([], totalLine({ 产品数: rows.length, 订货合计: sumOf(rows, "orderSum") })) : nothing}`;
  }

  /**
   * Only the search receives the filter's data; the plain list takes nothing but the summary's id.
   */
  private lines(): Promise<SumOrderProduct[]> {
    const { sumApplyId } = this.query;
    return this.isFiltering
      ? searchOrderLines(sumApplyId, this.filter.getFilterData())
      : listOrderLines(sumApplyId);
  }

  /**
   * A bill that isn't free leads to the read-only detail. A free one goes straight to the editor,
   * with its stored customers if there are any.
   */
  private async open(line: SumOrderProduct): Promise<void> {
    const query = componentQuery(this.query);
    if (!isFreeBill(query)) return openPage("pages/mkma/activityOrderDetail", { ...query, listData: line });
    await this.write(async () => {
      const stored = await listOrderDetails(line);
      // The picker is asked only when nothing is stored. If it returns two customers, the editor
      // opens with two unsaved rows; if it is cancelled, sumOrderDetails is undefined and the user
      // stays on the list.
      const sumOrderDetails = stored.length > 0 ? stored : await pickDetails(line);
      if (sumOrderDetails)
        await openPage("pages/mkma/activityOrderEdit", { ...query, listData: { ...line, sumOrderDetails } });
    });
  }
}
