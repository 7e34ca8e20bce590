/** Listing, saving, deleting and approving activity applications. */

import { toDate } from "#core/dates";
import { STATE } from "#standin/approvalFlow";
import { applicationTotals, startApplication } from "#standin/areas/activities/components/index";
import { APPLICATION_PROCESS, activityStatus, submittedByApplicant } from "#standin/areas/activities/data";
import { qrCodeOf } from "#standin/areas/activities/qrCode";
import { type ActivityType, typeFields } from "#standin/areas/activities/types";
import { publishActivity } from "#standin/areas/execution/activities";
import { billNumber } from "#standin/data/random";
import { type Call, detail, type Row, type Service, save, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged, search } from "#standin/query";
import { ok, refuse } from "#standin/reply";

/**
 * The agreement service sends this text as it stands, under `content`, for whichever application
 * is open, since it reads nothing from the call.
 */
const COMMITMENT = `
  <h3>市场活动申请承诺书</h3>
  <p>本人申请举办本次市场活动，并郑重承诺：</p>
  <ol>
    <li>活动真实举办，参会人员、费用和照片均如实填报；</li>
    <li>严格按照活动政策使用费用和助促销品，不挪作他用；</li>
    <li>活动结束后七日内提交活动总结。</li>
  </ol>`;

/** Statuses may come joined by ",", under an EQ filter. */
function listApplications({ query, tables }: Call) {
  // These three are taken out so that they don't also reach `search` as plain conditions. A joined
  // value such as "1,2" compared as one whole would match no single status.
  const { search_EQ_approveStatus, search_EQ_applyBillStatus, channelTypeIds, ...conditions } = query;
  // The keys after the spread win, so a sort order sent by the client gives way to newest first.
  // The bill status is sent as `applyBillStatus` but stored as `applyBillStatusCode`, hence the
  // changed name.
  const found = search(tables.activities, {
    ...conditions,
    search_IN_approveStatus: search_EQ_approveStatus,
    search_IN_applyBillStatusCode: search_EQ_applyBillStatus,
    search_IN_channelTypeId: channelTypeIds,
    sort: "creationTime,desc",
  });
  return paged(found, query);
}

/**
 * `withServerFields` passes on a value for these four in whatever it saves: milliseconds, or null
 * where the field is missing or empty. An update that leaves a date out therefore sends null for
 * it.
 */
const DATES = ["beginDate", "endDate", "trackBeginDate", "trackEndDate"];

/** Stores dates as times, however they were sent, and puts the server's own fields over the sent ones. */
export const withServerFields = (saving: Service, fields: (call: Call) => Row): Service => ({
  ...saving,
  // Hands the wrapped service a copy of the call with a new body, so the call itself stays as
  // sent. `fields` gets the original call and sees the dates before their conversion.
  answer: (call) => {
    // The detail service adds `qrCode` to its answer, so a client that sends the whole detail back
    // would otherwise have the code stored with the row.
    const { qrCode, ...sent } = call.body;
    const times = DATES.map((field) => [field, sent[field] ? toDate(sent[field]).getTime() : null]);
    // The order decides who wins: converted dates replace the sent ones, and the server's fields
    // replace both. A client can't choose its own `billCode` when applying.
    return saving.answer({ ...call, body: { ...sent, ...Object.fromEntries(times), ...fields(call) } });
  },
});

/**
 * Gives undefined when no type has the sent id. Spreading that in `newApplication` adds nothing,
 * so the application is then saved without the type's fields.
 */
export function typeOf({ body, tables }: Call) {
  const type = tables.activityTypes.find(({ id }) => id === body["applyTypeId"]);
  return type && typeFields(type as ActivityType);
}

/**
 * One counter serves all prefixes and is raised before use, so the first number handed to
 * `billNumber` is 501. It starts again whenever the module is loaded afresh.
 */
let lastNumber = 500;
export const nextBillCode = (prefix: string) => billNumber(prefix, ++lastNumber);

/**
 * Runs once for each POST, so the bill code and time are new each time. The PUT service passes an
 * empty set of fields instead, which keeps a changed application's code and status.
 * `approveStatus` 0 is the state that `deleteFree` asks for.
 */
const newApplication = (call: Call): Row => ({
  ...typeOf(call),
  ...activityStatus("01"),
  ...{ billCode: nextBillCode("HD"), applyTime: Date.now(), merPolicyTopic: call.body["merPolicyName"] },
  ...{ processDefinitionKey: APPLICATION_PROCESS, approveStatus: 0 },
});

/** Policies are deleted through the applications' service too. */
function deleteFree({ params, tables }: Call) {
  // The id is tried in both tables. For a policy's id, the first round finds no bill and keeps all
  // activities, and the second removes the policy. An id found in neither still gets a plain ok.
  for (const table of ["activities", "policies"] as const) {
    const bill = tables[table].find(({ id }) => id === params["ids"]);
    // The comparison is strict, so a bill without a status is refused too. The check stands before
    // the removal, so a refused bill stays in its table.
    if (bill && bill["approveStatus"] !== 0) return refuse("非自由态不可删除");
    tables[table] = tables[table].filter((one) => one !== bill);
  }
  return ok(null);
}

/**
 * Answers null both for an unknown customer and for one without areas.
 */
function brandsOfCustomer({ query, tables }: Call) {
  const scopes: Row[] = tables.customers.find(({ id }) => id === query["id"])?.["customerAreas"] ?? [];
  // Repeated values are joined once: areas with brands b1, b1 and b2 give `brandIds` "b1,b2". Ids
  // and names are reduced separately, so their positions agree only while each id has one name of
  // its own.
  const joined = (field: string) => [...new Set(scopes.map((scope) => scope[field]))].join();
  const fields = ["brandId", "brandName", "prodlineId", "prodlineName"];
  return ok(scopes.length ? Object.fromEntries(fields.map((field) => [`${field}s`, joined(field)])) : null);
}

provide({
  services: [
    service("HTTP_ACT_GETAPPLY", listApplications),
    detail("HTTP_ACT_GETAPPLYDETAIL", "activities", {
      // Totals and QR code are worked out at each reading and placed after the stored fields, so
      // they follow later changes to the sponsored products.
      row: (application, call) => ({
        ...application,
        ...applicationTotals(call.tables, application["id"]),
        qrCode: qrCodeOf(application["id"], call),
      }),
    }),
    withServerFields(
      save("HTTP_ACT_APPLY", "activities", { fresh: ({ tables }) => ({ id: startApplication(tables) }) }),
      newApplication,
    ),
    withServerFields(save("PUT HTTP_ACT_APPLY", "activities"), () => ({})),
    service("POST HTTP_ACT_DELETEAPPLY", deleteFree),
    service("HTTP_ACT_CUSTOMER_FINDAREAID", brandsOfCustomer),
    service("reze-act/mer/agreements/get-content", () => ok({ content: COMMITMENT })),
  ],
  tiles: [
    {
      id: "930",
      name: "活动申请",
      icon: "icon-workbench_zhuanxiang",
      url: "pages/mkma/activityApplyList?junpPath=homes&isShow=1",
      sections: { salesman: "客户与活动", manager: "申请单据" },
    },
  ],
  bills: [
    {
      process: APPLICATION_PROCESS,
      name: "活动申请",
      table: "activities",
      stateField: "approveStatus",
      about: (bill) => `${bill["applyTypeName"]}：${bill["merTopic"]}`,
      // Runs the publishing only for the passed state; with another outcome the expression is just
      // false and the execution area gets no activity.
      settle: (bill, state, tables) => state === STATE.passed && publishActivity(bill, tables),
      submitted: submittedByApplicant,
    },
  ],
});
