/** The filter panels of the bill lists and the target pickers. Every request reads the panel as it was left. */
import { listMonths } from "#areas/targets/period";
import { chips, formatChecklist } from "#blocks/filter/chips";
import { range } from "#blocks/filter/dates";
import type { FilterOption } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { picked } from "#blocks/filter/picked";
import { listService } from "#blocks/list/source";
import { pick } from "#blocks/optionPicker/pick";
import { type Endpoint, WHOLE_LIST } from "#core/service";

const references = (key: string, label: string, endpoint: Endpoint, params?: object): FilterOption =>
  chips({
    key,
    label,
    chips: async () =>
      formatChecklist((await listService<object, object>(endpoint, { size: 0 })(params).fetchPage(0)).rows),
  });

export const productLines = references("productLine", "产品线", "HTTP_CUSTOMERS_REFER_PRODUCTLINE", {
  idepth: 1,
  ...WHOLE_LIST,
});

export const months = (rangeId?: string): FilterOption =>
  chips({
    key: "months",
    label: "月份",
    chips: async () => (await listMonths(rangeId)).map((value) => ({ name: `${value}月`, value })),
  });

export const billDates = range({
  startKey: "startDate",
  endKey: "endDate",
  label: "单据日期",
  format: "daysEndExclusive",
  starts: [-29, 0],
  stays: true,
  periods: [
    { name: "近一周", days: 6 },
    { name: "近一月", days: 29 },
    { name: "近三月", days: 87 },
  ],
});

/** Product groups, brands and customers, with the page's own items. */
export const targetFilter = (...more: FilterOption[]): FilterDefinition => ({
  reopens: "as left",
  arrays: true,
  // The dates start with a value, so they don't count.
  isSet: ({ startDate, endDate, ...others }) => Object.values(others).some((choices) => choices?.length),
  items: [
    references("productGroupIds", "产品组", "HTTP_SALESTARGETS_EXTSLPRODUCT"),
    references("brandIds", "品牌", "HTTP_SALESTARGETS_BRANDS"),
    ...more,
    picked<object>({
      key: "customerIds",
      label: "客户",
      pick: (selectedDatas) => pick("pages/referCustomer", { selectedDatas }),
    }),
  ],
});
