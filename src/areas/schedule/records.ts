/** The services that list visits and bills beyond a single day. */
import type { ActivityBill } from "#areas/schedule/bill";
import type { VisitRecord } from "#areas/visits/visit";
import { listService } from "#blocks/list/source";

export const ownRecords = {
  terminal: listService<VisitRecord, object>("HTTP_VISIT_RECORDSGETROCORDS"),
  dealer: listService<VisitRecord, object>("HTTP_VISIT_CUSTOMERRECORDSGETRECORDS"),
  order: listService<ActivityBill, object>("HTTP_ACTIVITY_APPLY_SUMINSPECTBASEFINDALL"),
  patrol: listService<ActivityBill, object>("HTTP_ACTIVITY_VISIT_SUM_POTROL_FIND_ALL"),
};

/** The services know from the session who the subordinates are. */
export const subordinateRecords = {
  terminal: listService<VisitRecord, object>("HTTP_VISIT_APPRECORDS"),
  dealer: listService<VisitRecord, object>("HTTP_VISIT_SUB_CUSTOMERRECORDSGETRECORDS"),
  order: listService<ActivityBill, object>("HTTP_VISIT_FINDNOAUTH"),
};

/** The compact build's one list. */
export const filterVisits = listService<VisitRecord, object>("HTTP_VISIT_FILTERRECORD", { method: "POST" });
