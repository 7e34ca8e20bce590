/** What terminals have agreed to: to reach a grade, or to show goods. */

import { archives } from "#standin/data/archives";
import { goodsCategories } from "#standin/data/goods";
import { otherOutlets, outlets } from "#standin/data/outlets";
import { billNumber, dayMs } from "#standin/data/random";
import { pictureUrl } from "#standin/pictures";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

type Outlet = (typeof outlets)[number];

const YEAR = 365;
/** The agreement whose early termination waits for its approval. */
const BEING_ENDED = 6;

const agreement = (kind: string, outlet: Outlet, index: number) => ({
  id: `${kind}${101 + index}`,
  code: billNumber(kind, 101 + index, 5, dayMs(-index * 5 - 3)),
  terminalid: outlet.id,
  terminalcode: outlet.code,
  terminalname: outlet.name,
  detailAddr: outlet.detailAddr,
  organizationId: outlet.organizationId,
  terminalMarketId: outlet.cityMarketId,
  customerId: outlet.terminalSuppliers[0]!.customerId,
  customerCode: outlet.terminalSuppliers[0]!.customerCode,
  customerName: outlet.terminalSuppliers[0]!.customerName,
  creationTime: dayMs(-index * 5 - 3, 10),
  protocolBegindate: dayMs(-index * 5),
  // The one kind ends with the last second of the day, the other with its last millisecond.
  protocolEnddate: dayMs(YEAR + 1 - index * 5) - (kind === "XY" ? 1000 : 1),
});

const items = archives.filter(({ custDoc }) => custDoc.code === "VH012");

const itemRows = (choices: Row[], prefix: string, index: number) =>
  [0, 1].map((place) => {
    const { id, code, name } = choices[(index + place) % choices.length]!;
    return {
      id: `${prefix}${index}-${place}`,
      itemid: id,
      itemcode: code,
      itemname: name,
      displayNum: 2 + ((index + place) % 5),
    };
  });

function gradeAgreement(outlet: Outlet, index: number, state = index % 4) {
  const effect = index === BEING_ENDED ? "2" : state === 2 ? "1" : "0";
  return {
    ...agreement("XY", outlet, index),
    originLevelid: outlet.terminalGradeId,
    originLevelname: outlet.terminalGradeName,
    newLevelid: outlet.terminalGradeId,
    newLevelname: outlet.terminalGradeName,
    auditStatus: String(state),
    ext17: effect,
    effectiveStatus: effect,
    ext26: outlet.seniorTerminalTypeId,
    ext27: outlet.canalTypeId,
    ext28: outlet.canalTypeName,
    ext29: outlet.seniorTerminalTypeName,
    targetSalenum: 200 + (index % 7) * 50,
    ...{ ext3: 12, ext4: 300, ext5: 3600, ext30: pictureUrl(index, "协") },
    applicant: outlet.contictsPerson,
    phone: outlet.contictsPhone,
    applicantName: outlet.personName,
    terminalScaleapplyItems: itemRows(items, "XYI", index).map((row) => ({ ...row, totalPayment: 1800 })),
  };
}

export const agreements = outlets.slice(0, 60).map((outlet, index) => gradeAgreement(outlet, index));

export const displayAgreements = outlets
  .filter(({ parentId }) => parentId)
  .slice(0, 15)
  .map((outlet, index) => {
    const { parentId, parentCode, parentName } = outlet;
    return {
      ...agreement("CL", outlet, index),
      ...{ parentId, parentCode, parentName },
      isPayfee: String(index % 2),
      storeAgreeItems: itemRows(goodsCategories, "CLI", index),
    };
  });

/** The other units' are all in force. */
const otherAgreements = otherOutlets
  .filter((_, index) => index % 5 === 0)
  .map((outlet, index) => {
    const agreement = gradeAgreement(outlet, BEING_ENDED + 1 + index, 2);
    return {
      ...agreement,
      id: `XY${outlet.id}`,
      code: billNumber("XY", 161 + index, 5, agreement.creationTime),
    };
  });

const agreementStops = [agreements[BEING_ENDED]!].map(({ id, code, terminalid, terminalname }) => ({
  ...{ id: `stop${id}`, scaleapplyId: id, code, terminalid, terminalname },
  ...{ stopReason: "门店转让", state: 1 },
}));

declare module "#standin/engine" {
  interface Tables {
    agreements: Row[];
    displayAgreements: Row[];
    /** Requests to end an agreement early. */
    agreementStops: Row[];
  }
}

provide({
  tables: { agreements: [...agreements, ...otherAgreements], displayAgreements, agreementStops },
  afterLoad({ agreements, outlets }) {
    for (const outlet of outlets)
      outlet["terminalScaleApplys"] = agreements.filter(({ terminalid }) => terminalid === outlet["id"]);
  },
});
