/** The fees of each activity. One row holds both the application's estimate and the summary's actual amount. */
import { activities, actualFees, summaries } from "#standin/areas/activities/data";
import { policyFees } from "#standin/areas/activities/policies";
import { type Call, type Row, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

const rowsFor = (application: Row): Row[] =>
  policyFees.map((fee) => ({
    ...fee,
    id: `${application["id"]}-${fee.feeItemId}`,
    applyId: application["id"],
    actualFee: null,
    ...(fee.payObjectTypeCode === "02" && {
      payObjectCustId: application["masterCustomerId"],
      payObjectCustCode: application["masterCustomerCode"],
      payObjectCustName: application["masterCustomerName"],
    }),
  }));

const activityFees = activities.flatMap((application, number) => {
  const isSummarised = summaries.some(({ applyBaseId }) => applyBaseId === application.id);
  return rowsFor(application).map((fee, index) => ({
    ...fee,
    actualFee: isSummarised ? actualFees(number)[index] : null,
  }));
});

/** A new application takes its policy's fees. */
export function feesOf(tables: Tables, applyId: unknown): Row[] {
  const application = tables.activities.find(({ id }) => id === applyId);
  const own = () => tables.activityFees.filter((fee) => fee["applyId"] === applyId);
  if (application && own().length === 0) tables.activityFees.push(...rowsFor(application));
  return own();
}

/** The region's market bears what the company pays. */
const withShares = (fee: Row): Row => ({
  marketDeptUndertakeFee: fee["undertakeTypeCode"] === "01" ? fee["actualFee"] : null,
  ...fee,
});

/** Takes the payee and the one amount that this service is for. */
const saveFees =
  (amount: "estimateFee" | "actualFee") =>
  ({ body, tables }: Call) =>
    ok(
      Object.values<Row>(body).map((sent) => {
        const changes = Object.entries(sent).filter(
          ([field]) => field === amount || field.startsWith("payObject"),
        );
        const stored = tables.activityFees.find(({ id }) => id === sent["id"]) ?? {};
        return Object.assign(stored, Object.fromEntries(changes));
      }),
    );

declare module "#standin/engine" {
  interface Tables {
    activityFees: Row[];
  }
}

provide({
  tables: { activityFees },
  services: [
    service("HTTP_ACT_FEE", ({ query, tables }) => ok(feesOf(tables, query["applyId"]))),
    service("HTTP_ACT_SUMFEELIST", ({ query, tables }) =>
      ok(feesOf(tables, query["applyBaseId"]).map(withShares)),
    ),
    service("POST HTTP_ACT_FEESAVE", saveFees("estimateFee")),
    service("POST HTTP_ACT_SUMFEEUPDATE", saveFees("actualFee")),
  ],
});
