/** The list of a customer's activities: the base of the hosted and the joined list. */
import { html, type TemplateResult } from "lit-html";
import { activityRow, type CustomerActivity, type OfCustomer } from "#areas/customers/activity";
import { pagedList } from "#blocks/list/pagedList";
import type { Listing } from "#blocks/list/source";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export abstract class ActivityListPage extends Page<OfCustomer> {
  protected abstract readonly title: string;
  protected abstract readonly activities: (of: OfCustomer) => Listing<CustomerActivity>;

  private readonly list = pagedList(this, {
    load: () => this.activities({ customerId: this.query.customerId }),
    row: activityRow,
    end: "never",
    endToast: "没有更多数据了",
  });

  view(): TemplateResult {
    return html`${navbar({ title: this.title })}${content(this.list.view())}`;
  }
}
