/**
 * The earlier filter panel of three bill lists, with the same keys as `billFilter`. It sends each record's `id`, the
 * statuses in the order of the taps, and presets no dates. No list opens it at present.
 */
import {
  billDates,
  choiceRow,
  creditBillType,
  references,
  shippedChips,
  statusChips,
} from "#areas/erp/billFilter";
import type { FilterDefinition } from "#blocks/filter/filter";
import type { Endpoint } from "#core/service";

const byId = (key: Parameters<typeof choiceRow>[0], endpoint: Endpoint) =>
  choiceRow(key, () => references(endpoint, { idepth: 1 }));

const OWN_ITEMS = {
  indentOrder: [
    byId("pk_sendtype", "HTTP_INDENT_REFER_TRANSPORT_MODES"),
    byId("sendplace", "HTTP_INDENT_REFER_TRANSPORT_PLACE_MODES"),
  ],
  promotionApply: [],
  creditApply: [creditBillType, byId("creditType", "HTTP_INDENT_REFER_NUM_TYPE_MODES")],
};

export const indentOrderFilter = (kind: keyof typeof OWN_ITEMS): FilterDefinition => ({
  items: [
    billDates(),
    statusChips(kind, "tapped"),
    shippedChips,
    byId("indentCutomer", "HTTP_INDENT_REFER_CUSTOMER"),
    choiceRow("material", () => references("HTTP_INDENT_REFER_MATERIAL", {}), { once: true }),
    ...OWN_ITEMS[kind],
  ],
  empty: "send",
  leavesOnFailure: true,
});
