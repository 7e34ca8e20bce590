/** What terminals have agreed to: to reach a grade, or to show goods. */

import { customers } from "#standin/data/customers";
import { outlets } from "#standin/data/outlets";
import { dayMs } from "#standin/data/random";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

const YEAR = 365;

const agreement = (kind: string, outlet: (typeof outlets)[number], index: number) => ({
  id: `${kind}${101 + index}`,
  code: `${kind}2024${String(101 + index).padStart(5, "0")}`,
  terminalid: outlet.id,
  terminalcode: outlet.code,
  terminalname: outlet.name,
  detailAddr: outlet.detailAddr,
  protocolBegindate: dayMs(-index * 5),
  protocolEnddate: dayMs(YEAR - index * 5),
});

export const agreements = outlets.slice(0, 60).map((outlet, index) => ({
  ...agreement("XY", outlet, index),
  newLevelid: outlet.terminalGradeId,
  newLevelname: outlet.terminalGradeName,
  customerId: customers[0]!.id,
  customerName: customers[0]!.name,
  auditStatus: String(index % 4),
  ext27: outlet.canalTypeId,
  ext28: outlet.canalTypeName,
}));

export const displayAgreements = outlets.slice(60, 75).map((outlet, index) => agreement("CL", outlet, index));

declare module "#standin/engine" {
  interface Tables {
    agreements: Row[];
    displayAgreements: Row[];
  }
}

provide({ tables: { agreements, displayAgreements } });
