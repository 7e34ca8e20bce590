/** The filter of the transfer list. */
import { tree } from "#areas/customers/customerFilter";
import { chips } from "#blocks/filter/chips";
import { range } from "#blocks/filter/dates";
import { joined, type PanelValues } from "#blocks/filter/field";
import { toDate } from "#core/dates";

export const transferFilter = [
  chips({
    key: "applyStatus",
    label: "审批状态",
    order: "tapped",
    chips: ["自由", "审批中", "已审批"].map((name, state) => ({ name, value: String(state) })),
  }),
  range({ startKey: "applyDate", endKey: "applytoDate", label: "申请日期", starts: [0, 0] }),
  tree("personTrs", "移交人", "选择移交人", "HTTP_CUSTOMERS_REFER_SALES"),
  tree("personAcc", "接收人", "选择接收人", "HTTP_CUSTOMERS_REFER_SALES"),
];

const moment = (day: string, time: string): number | null =>
  day ? toDate(`${day} ${time}`).getTime() : null;

export const transferConditions = (values: PanelValues) => ({
  state: joined(values["applyStatus"]),
  personTrsIds: joined(values["personTrs"]),
  personAccIds: joined(values["personAcc"]),
  startDate: moment(joined(values["applyDate"]), "00:00:00"),
  endDate: moment(joined(values["applytoDate"]), "23:59:59"),
});
