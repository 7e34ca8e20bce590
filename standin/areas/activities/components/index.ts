/** For the services of applications and summaries: the rows that their components start with, and their totals. */

import { sampleArrangements } from "#standin/areas/activities/arrangements";
import { sampleOrders } from "#standin/areas/activities/components/orders";
import { sampleParticipants } from "#standin/areas/activities/components/participants";
import { sampleSponsorships } from "#standin/areas/activities/components/sponsorships";
import { sampleTeam } from "#standin/areas/activities/components/teams";
import { goodsOf } from "#standin/areas/activities/promotionGoods";
import { nextId, type Row, service, type TableName, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";
import { totalOf } from "#standin/totals";

/**
 * Gives a new array holding the stored rows themselves, so a change to one of them is a change to
 * the table.
 */
const rowsOf = (tables: Tables, table: TableName, applyId: string): Row[] =>
  tables[table].filter((row) => row["applyId"] === applyId);

/**
 * Call this once for an activity: the row ids are made from its id, so a second call would add the
 * same ids again.
 */
function addArrangements(tables: Tables, applyId: string): void {
  for (const [table, rows] of Object.entries(sampleArrangements))
    tables[table as TableName].push(...rows(applyId));
}

/** A new application gets its products and arrangements from its policy. Returns its id. */
export function startApplication(tables: Tables): string {
  // The id is needed first, since all the rows below carry it. Without targets or quantities the
  // products start with estimates of 0 and the order lines without customers.
  const applyId = nextId("activity");
  tables.activitySponsorships.push(...sampleSponsorships(applyId));
  tables.activityOrderLines.push(...sampleOrders(applyId));
  addArrangements(tables, applyId);
  return applyId;
}

/** A new summary starts with the planned team. */
export function startSummary(tables: Tables, applyId: string): void {
  // The members are copied under new ids, so changing or removing one in the summary leaves the
  // planned team as it was.
  const planned = rowsOf(tables, "applicationTeams", applyId).map((member) => ({
    ...member,
    id: nextId("member"),
  }));
  // Members already in the summary for this application are dropped before the planned ones go in,
  // so starting a summary twice doesn't double the team.
  tables.summaryTeams = [
    ...tables.summaryTeams.filter((member) => member["applyId"] !== applyId),
    ...planned,
  ];
}

/**
 * With the seeded targets of 200 and 150, the sale target is 350 and the fee 200 × 20 + 150 × 8.5
 * = 5275.
 */
export function applicationTotals(tables: Tables, applyId: string): Row {
  const sponsorships = rowsOf(tables, "activitySponsorships", applyId);
  return {
    totalEstimateSaleTarget: totalOf(sponsorships, "estimateSaleTarget"),
    totalEstimateTotalFee: totalOf(sponsorships, "estimateTotalFee"),
  };
}

/**
 * Nothing here is stored; the figures are added up from the tables at each request. `actualAmount`
 * and `actualTotalFee` depend on sales tracking having filled the sponsored products first.
 * `orderSum` adds the customers' details, not the lines: 120 + 60.5 + 80 = 260.5 for a seeded
 * activity. `attendrNumber` counts all participants, signed in or not.
 */
function summaryTotals(tables: Tables, applyId: string): Row {
  const rows = (table: TableName) => rowsOf(tables, table, applyId);
  const sum = (table: TableName, field: string) => totalOf(rows(table), field);
  return {
    actualPerson: rows("summaryTeams").length,
    actualAmount: sum("activitySponsorships", "actualAmount"),
    actualTotalFee: sum("activitySponsorships", "actualLibraryFee"),
    orderSum: totalOf(
      rows("activityOrderLines").flatMap((line) => line["sumOrderDetails"]),
      "orderSum",
    ),
    cateringProvisionNum: sum("caterings", "actualNum"),
    cateringTotalFee: sum("caterings", "actualFee"),
    accomProvisionNum: sum("accommodations", "actualNum"),
    accomTotalFee: sum("accommodations", "actualFee"),
    conferProvisionNum: sum("conferences", "actualNum"),
    conferTotalFee: sum("conferences", "actualFee"),
    attendrNumber: rows("activityParticipants").length,
    promEstimateAmount: totalOf(goodsOf(tables, applyId), "estimateAmount"),
    promEstimateTotalFee: totalOf(goodsOf(tables, applyId), "estimateTotalFee"),
  };
}

provide({
  services: [
    service("HTTP_ACT_GETRELEVANTINFO", ({ params, tables }) =>
      ok(summaryTotals(tables, params["applyBaseId"])),
    ),
  ],
  // The sample rows need the ids of the loaded policies and activities, so they are made here and
  // not with the tables.
  afterLoad(seeds) {
    // A policy's products share the table with those of activities, with the policy's id as
    // `applyId`. Their fees come to 2000 × 20 = 40000 and 1500 × 8.5 = 12750.
    for (const { id } of seeds.policies)
      seeds.activitySponsorships.push(...sampleSponsorships(id, [2000, 1500]));
    for (const { id } of seeds.activities) {
      seeds.activityParticipants.push(...sampleParticipants(id));
      seeds.applicationTeams.push(...sampleTeam(id, "plan"));
      seeds.summaryTeams.push(...sampleTeam(id, "summary"));
      seeds.activitySponsorships.push(...sampleSponsorships(id, [200, 150]));
      // The first product has orders from two customers, the second from one and the third from
      // none, so an empty line occurs as well.
      seeds.activityOrderLines.push(...sampleOrders(id, [[120, 60.5], [80], []]));
      addArrangements(seeds, id);
    }
  },
});
