/** The filter of the transfer list. */
import { tree } from "#areas/customers/customerFilter";
import { chips, unmarked } from "#blocks/filter/chips";
import { range } from "#blocks/filter/dates";
import type { FilterDefinition } from "#blocks/filter/filter";
import { toDate } from "#core/dates";

const at = (time: string) => (day: string) => toDate(`${day} ${time}`).getTime();

export const transferFilter: FilterDefinition = {
  items: [
    chips({
      key: "state",
      label: "审批状态",
      order: "tapped",
      starts: unmarked,
      chips: ["自由", "审批中", "已审批"].map((name, state) => ({ name, value: String(state) })),
    }),
    range({
      startKey: "startDate",
      endKey: "endDate",
      label: "申请日期",
      format: [at("00:00:00"), at("23:59:59")],
    }),
    tree("personTrsIds", "移交人", "选择移交人", "HTTP_CUSTOMERS_REFER_SALES"),
    tree("personAccIds", "接收人", "选择接收人", "HTTP_CUSTOMERS_REFER_SALES"),
  ],
  empty: "send",
  leavesOnFailure: true,
};
