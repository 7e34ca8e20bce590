/** Those who are to become customers: applied for, or only known so far. */

import { customers } from "#standin/data/customers";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

export const applications = customers.slice(8, 24).map((customer, index) => ({
  ...customer,
  id: `application${101 + index}`,
  code: `SQ${10101 + index}`,
  state: String(index % 4),
  remark: "",
}));

export const prospects = customers.slice(20, 34).map((customer, index) => ({
  ...customer,
  id: `prospect${101 + index}`,
  code: `QZ${10101 + index}`,
  ispotential: 1,
  remark: "",
}));

declare module "#standin/engine" {
  interface Tables {
    applications: Row[];
    prospects: Row[];
  }
}

provide({ tables: { applications, prospects } });
