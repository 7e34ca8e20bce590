/** How customers of each kind look in lists. */

import { addressOf, type Customer } from "#areas/customers/customer";
import { dotted, orNone } from "#core/texts";
import { approveStatus } from "#screen/helpers";
import { type RowOptions, tag } from "#screen/views";

export const customerRow = (customer: Customer): RowOptions => ({
  title: customer.name,
  after: customer.channelTypeName && tag(customer.channelTypeName),
  lines: [dotted(customer.code, customer.linkman, customer.mobile), addressOf(customer)],
});

export const prospectRow = (prospect: Customer): RowOptions => ({
  ...customerRow(prospect),
  after: tag(orNone(prospect.channelTypeName)),
});

export const applicationRow = (application: Customer): RowOptions => ({
  ...customerRow(application),
  after: approveStatus(application.state),
});
