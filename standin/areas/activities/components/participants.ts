/** Who takes part in each activity, and how they sign in: through the staff, or by the activity's QR code. */
import { refusal } from "#standin/areas/activities/components/shared";
import { customers } from "#standin/data/customers";
import { persons } from "#standin/data/organization";
import { type Call, list, nextId, type Row, remove, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged } from "#standin/query";
import { ok } from "#standin/reply";

/**
 * One table holds customers and persons. They are told apart by `type`, "01" or "02", and by which
 * set of fields, customer or person, is filled.
 */
declare module "#standin/engine" {
  interface Tables {
    activityParticipants: Row[];
  }
}

/**
 * Puts a customer's fields under the names that a participant row uses; fields not listed here are
 * left out.
 */
const asCustomer = ({ id, code, name, linkman, mobile, marketAreaId, marketAreaName }: Row): Row => ({
  customerId: id,
  customerCode: code,
  customerName: name,
  customerLinkman: linkman,
  customerMobile: mobile,
  marketId: marketAreaId,
  marketName: marketAreaName,
});

/**
 * The person search answers in this shape too, so a person found there already has the `personId`
 * that `enrol` compares.
 */
const asPerson = ({ id, code, name, phone, departmentId, departmentCode, departmentName }: Row): Row => ({
  personId: id,
  personCode: code,
  personName: name,
  personPhone: phone,
  departmentId,
  departmentCode,
  departmentName,
});

/** Four customers and two persons; the first of each kind has signed in. */
export const sampleParticipants = (applyId: string): Row[] =>
  [
    ...customers.slice(0, 4).map((one, index) => ({ type: "01", isSign: index ? 0 : 1, ...asCustomer(one) })),
    ...persons.slice(1, 3).map((one, index) => ({ type: "02", isSign: index ? 0 : 1, ...asPerson(one) })),
  ].map((row, index) => ({ id: `${applyId}-guest${index + 1}`, applyId, ...row }));

provide({
  tables: { activityParticipants: [] },
  services: [
    list("HTTP_ACT_GETPARTICIPANT", "activityParticipants"),
    remove("HTTP_ACT_DELETEPARTICIPANT", "activityParticipants"),
    service("POST HTTP_ACT_ADDPARTICIPANT", enrol),
    service("POST HTTP_ACT_GETAPPLYBATCHSIGN", ({ params, tables }) => {
      // "a,b" signs in both participants. A missing parameter becomes the text "undefined", which
      // matches no seeded or generated row.
      const ids = String(params["ids"]).split(",");
      // Changes the stored rows in place. Signing in someone twice is harmless here, whereas
      // `checkIn` refuses it.
      for (const row of tables.activityParticipants) if (ids.includes(row["id"])) row["isSign"] = 1;
      return ok(null);
    }),
    service("HTTP_ACT_FINDPERSON", ({ params, tables }) => {
      // Name and code are joined by a space so that one input can match either. Without input the
      // empty text matches everyone, and the whole list is paged.
      const isFound = ({ name, code }: Row) => `${name} ${code}`.includes(params["inputStr"] ?? "");
      return paged(tables.persons.filter(isFound).map(asPerson), params);
    }),
    service("POST reze-act/app/callback/checkPhone", checkPhone, { open: true }),
    service("POST reze-act/app/callback/check-in", checkIn, { open: true }),
  ],
});

/**
 * Checks the sent rows against the stored list before adding any, so one person already enrolled
 * refuses the whole batch and leaves the table as it was.
 */
function enrol({ body, tables }: Call) {
  const sent = Object.values<Row>(body);
  // The activity is part of the key, so a customer enrolled in one activity can still be added to
  // another.
  const keyOf = (row: Row) => `${row["applyId"]} ${row["customerId"] ?? row["personId"]}`;
  const enrolled = new Set(tables.activityParticipants.map(keyOf));
  const twice = sent.find((row) => enrolled.has(keyOf(row)));
  if (twice) return refusal(`${twice["customerName"] ?? twice["personName"]}已在参会名单中`);
  for (const row of sent) {
    // The kind is decided by the presence of `customerId`. As `id`, `type` and `isSign` follow the
    // spread, sent values for them don't count, and a new participant starts as not signed in.
    const type = row["customerId"] ? "01" : "02";
    tables.activityParticipants.push({ ...row, id: nextId("guest"), type, isSign: 0 });
  }
  return ok(null);
}

/**
 * Finds the participant but doesn't sign anyone in. When only the phone is unknown, the answer
 * still names the activity in `act`; when the activity itself is gone, it can't.
 */
function checkPhone({ params: { id, phone }, tables }: Call) {
  const activity = tables.activities.find((one) => one["id"] === id);
  if (!activity) return { success: "0", msg: "活动不存在或已被删除" };
  const act = { id, merTopic: activity["merTopic"] };
  // Customers keep their number in `customerMobile` and persons in `personPhone`. The match is
  // exact, so a number written with spaces would not be found.
  const content = tables.activityParticipants.find(
    (row) => row["applyId"] === id && (row["customerMobile"] ?? row["personPhone"]) === phone,
  );
  return content ? { success: "1", content, act } : { success: "0", msg: "该手机号不在参会名单中", act };
}

/**
 * Takes the participant's own id, as `checkPhone` returned it in `content`, not the activity's. It
 * looks the row up again because staff may have removed it in between.
 */
function checkIn({ body, tables }: Call) {
  const content = tables.activityParticipants.find(({ id }) => id === body["id"]);
  if (!content) return { success: "0", msg: "该参会人员已被移除" };
  if (content["isSign"] === 1) return { success: "0", msg: "该客户/人员已签到，不能重复签到" };
  content["isSign"] = 1;
  return { success: "1", content };
}
