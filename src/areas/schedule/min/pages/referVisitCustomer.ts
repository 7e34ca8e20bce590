/** The compact build picks a customer here, for whoever opened the page. */

import { html, type TemplateResult } from "lit-html";
import { channelType } from "#areas/schedule/recordFilters";
import { type FilterDefinition, listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { listService } from "#blocks/list/source";
import { listSearch } from "#blocks/search/listSearch";
import type { Nullable } from "#core/nullable";
import { distanceTo } from "#phone/distance";
import type { Point } from "#phone/map/point";
import { getLocation } from "#phone/position";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { titleMenu } from "#screen/menus";
import { Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

type VisitCustomer = Nullable<{
  id: string;
  code: string;
  name: string;
  detailAddr: string;
  latitude: number | string;
  longitude: number | string;
}>;

interface Opening {
  plannedTime?: number;
  afterSelect?: (chosen: Pick<VisitCustomer, "id" | "code" | "name">[]) => void;
}

const listCustomers = listService<VisitCustomer, object>("HTTP_VISIT_CUSTOMERREF", { method: "POST" });

const typeFilter: FilterDefinition = {
  items: [channelType("channelTypeIds")],
  reopens: "blank",
};

const ORDERS = { dis: "距离最近", vstdate: "最近拜访" };
type Order = keyof typeof ORDERS;

export default class CompactReferVisitCustomerPage extends Page<Opening> {
  static override pageName = "ReferVisitCustomer";

  private order: Order = "dis";
  private here?: Point;
  private readonly filter = listFilter(this, typeFilter, () => this.list.reloadFromTop());
  private readonly search = listSearch(this, { placeholder: "请输入客户名称", on: "pause" }, () =>
    this.list.reloadFromTop(),
  );

  private readonly list = pagedList(this, {
    load: () => {
      const { latitude, longitude } = this.here ?? {};
      return listCustomers({
        order: this.order,
        longitude,
        latitude,
        name: this.search.keyword,
        ...this.filter.getFilterData(),
      });
    },
    row: (customer) => ({
      title: customer.name,
      after: this.order === "dis" ? distanceTo(customer) : "",
      lines: [customer.detailAddr],
      onClick: () => this.choose(customer),
    }),
    rowsDependOn: () => [this.order],
    start: "asked",
  });

  override async pageInit(): Promise<void> {
    if (shell()) this.here = await getLocation().catch(() => undefined);
    if (shell() && !this.here) this.order = this.withoutPosition();
    await this.list.reload();
  }

  private withoutPosition(): Order {
    toast("定位失败，请开启定位后重试", "error");
    return "vstdate";
  }

  private sort(order: Order): void {
    if (order === "dis" && !this.here) return void this.withoutPosition();
    this.order = order;
    void this.list.reload();
  }

  private choose({ id, code, name }: VisitCustomer): void {
    const { afterSelect, plannedTime } = this.query;
    if (!afterSelect) {
      const customer = { customerId: id, customerCode: code, customerName: name };
      return void openPage("pages/scheduleVisitAdd", { plannedTime, ...customer });
    }
    afterSelect([{ id, code, name }]);
    void goBack();
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "", center: titleMenu({ entries: ORDERS, chosen: this.order, choose: (order) => this.sort(order) }) })}
      ${this.search.view()}
      ${listBar({ filter: this.filter })}
      ${content(this.list.view())}`;
  }
}
