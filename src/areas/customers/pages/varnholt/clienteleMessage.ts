/** One of the client firm's customers. There is no service for it: the page shows the row that its list hands over. */
import { html, type TemplateResult } from "lit-html";
import { addressOf, type Customer, regionOf } from "#areas/customers/customer";
import { relations } from "#areas/customers/detail/relations";
import { headCard, phoneLink } from "#areas/customers/detail/views";
import { Page } from "#screen/page";
import { content, emptytip, facts, navbar, type Part, section } from "#screen/views";

export default class FirmCustomerPage extends Page<{
  customer?: Customer;
  customerId?: string;
  code?: string;
  type?: string;
  isFilter?: boolean;
  fromPageUrl?: string;
}> {
  view(): TemplateResult {
    const { customer } = this.query;
    return html`${navbar({ title: "客户详情" })}${content(customer ? customerView(customer) : emptytip())}`;
  }
}

const customerView = (customer: Customer): Part => [
  headCard(customer),
  section(
    "基本信息",
    facts({
      联系人: customer.linkman,
      联系电话: phoneLink(customer.mobile),
      区域市场: customer.marketAreaName,
      负责人: customer.ownerName,
      省市区: regionOf(customer),
      详细地址: addressOf(customer),
    }),
  ),
  relations(customer),
];
