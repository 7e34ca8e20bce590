/** For the services of applications and summaries: the rows that their components start with, and their totals. */
import { FloatCalc } from "#core/numbers";
import { sampleArrangements } from "#standin/areas/activities/arrangements";
import { orderSumOf, sampleOrders } from "#standin/areas/activities/components/orders";
import { sampleParticipants } from "#standin/areas/activities/components/participants";
import { sampleSponsorships } from "#standin/areas/activities/components/sponsorships";
import { sampleTeam } from "#standin/areas/activities/components/teams";
import { nextId, type Row, type TableName, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";

const rowsOf = (tables: Tables, table: TableName, applyId: string): Row[] =>
  tables[table].filter((row) => row["applyId"] === applyId);

function addArrangements(tables: Tables, applyId: string): void {
  for (const [table, rows] of Object.entries(sampleArrangements))
    tables[table as TableName].push(...rows(applyId));
}

/** A new application gets its products and arrangements from its policy. */
export function startApplication(tables: Tables, applyId: string): void {
  tables.activitySponsorships.push(...sampleSponsorships(applyId));
  tables.activityOrderLines.push(...sampleOrders(applyId));
  addArrangements(tables, applyId);
}

/** A new summary starts with the planned team. */
export function startSummary(tables: Tables, applyId: string): void {
  const planned = rowsOf(tables, "applicationTeams", applyId).map((member) => ({
    ...member,
    id: nextId("member"),
  }));
  tables.summaryTeams = [
    ...tables.summaryTeams.filter((member) => member["applyId"] !== applyId),
    ...planned,
  ];
}

/** The totals of an application's record and of its summary, as the rows stand now. */
export function componentTotals(tables: Tables, applyId: string) {
  const rows = (table: TableName) => rowsOf(tables, table, applyId);
  const add = (values: number[]) => values.reduce((sum, value) => FloatCalc.add(sum, value), 0);
  const sum = (table: TableName, field: string) => add(rows(table).map((row) => Number(row[field] ?? 0)));
  return {
    application: {
      totalEstimateSaleTarget: sum("activitySponsorships", "estimateSaleTarget"),
      totalEstimateTotalFee: sum("activitySponsorships", "estimateTotalFee"),
    },
    summary: {
      actualPerson: rows("summaryTeams").length,
      actualAmount: sum("activitySponsorships", "actualAmount"),
      actualTotalFee: sum("activitySponsorships", "actualLibraryFee"),
      orderSum: add(rows("activityOrderLines").map(orderSumOf)),
      cateringProvisionNum: sum("caterings", "actualNum"),
      cateringTotalFee: sum("caterings", "actualFee"),
      accomProvisionNum: sum("accommodations", "actualNum"),
      accomTotalFee: sum("accommodations", "actualFee"),
      conferProvisionNum: sum("conferences", "actualNum"),
      conferTotalFee: sum("conferences", "actualFee"),
      attendrNumber: rows("activityParticipants").length,
    },
  };
}

provide({
  afterLoad(seeds) {
    for (const { id } of seeds.activities) {
      seeds.activityParticipants.push(...sampleParticipants(id));
      seeds.applicationTeams.push(...sampleTeam(id, "plan"));
      seeds.summaryTeams.push(...sampleTeam(id, "summary"));
      seeds.activitySponsorships.push(...sampleSponsorships(id, [200, 150]));
      seeds.activityOrderLines.push(...sampleOrders(id, [[120, 60.5], [80], []]));
      addArrangements(seeds, id);
    }
  },
});
