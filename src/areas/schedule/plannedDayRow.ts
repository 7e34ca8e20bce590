import type { CustomerPlan } from "#areas/schedule/customerPlan";
import type { Row, Rows } from "#blocks/pickerForm/pickerForm";
import { format, toDate } from "#core/dates";

/** The form row of a plan's day. A picked day is stored as its local midnight, in milliseconds. */
export const plannedDayRow = (row: Rows<CustomerPlan>, plan: CustomerPlan): Row =>
  row.date(
    {
      get: () => plan.plannedTime && format(plan.plannedTime, "yyyy-MM-dd"),
      set: (day: string) => {
        plan.plannedTime = toDate(day).getTime();
      },
    },
    "计划日期",
  );
