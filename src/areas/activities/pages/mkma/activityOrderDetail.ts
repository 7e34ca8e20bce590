/** Who ordered how much of one product, to read. */
import { html, type TemplateResult } from "lit-html";
import { isFreeBill } from "#areas/activities/activity";
import { componentQuery, returnTo } from "#areas/activities/componentPages";
import { listOrderDetails, type SumOrderDetail } from "#areas/activities/orders/order";
import { type OrderLineQuery, orderHead } from "#areas/activities/orders/orderPages";
import { loadedRecord } from "#blocks/loadedRecord";
import { figure } from "#screen/helpers/amounts";
import { type BackRule, Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, emptytip, listRow, navbar, type Part, rows, section } from "#screen/views";

const detailRow = ({ customerName, customerCode, orderSum }: SumOrderDetail): Part =>
  listRow({
    title: customerName,
    lines: [customerCode],
    after: html`<span class="num">${figure(orderSum)}</span>`,
  });

export default class ActivityOrderDetail extends Page<OrderLineQuery> {
  /**
   * Without listData the page works on an empty line, so the loader and the head still receive an
   * object.
   */
  private readonly line = this.query.listData ?? {};
  private readonly details = loadedRecord(this, { load: () => listOrderDetails(this.line) });

  view(): TemplateResult {
    // Editing needs the loaded details, because they are handed to the edit page; until they are
    // there the button stays hidden, as it does for a bill that isn't free.
    const edit = {
      text: "编辑",
      hidden: !isFreeBill(this.query) || !this.details.value,
      onClick: () => this.edit(),
    };
    // The quantity in the head is the one the opener passed with the line. It isn't added up from
    // the details loaded here.
    return html`
      ${navbar({ title: "订货详情", right: [edit] })}
      ${content(
        this.details.view((details) => [
          orderHead(this.line, this.line.orderSum),
          details.length ? section("订货客户", rows(details.map(detailRow))) : emptytip(),
        ]),
      )}`;
  }

  /**
   * The back button names the order list as its target, whichever page came before this one.
   */
  override backRule(): BackRule {
    return { button: { action: () => returnTo("pages/mkma/activityOrderList", componentQuery(this.query)) } };
  }

  /**
   * The details go into a copy of the line, placed after the spread so that they replace any the
   * line already carried. The line held by this page stays unchanged.
   */
  private edit(): Promise<void> {
    return this.details.withLatest((sumOrderDetails) => {
      const listData = { ...this.line, sumOrderDetails };
      return openPage("pages/mkma/activityOrderEdit", { ...componentQuery(this.query), listData });
    });
  }
}
