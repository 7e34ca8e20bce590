/** What routes and cycles have in common. */
import type { Nullable } from "#core/nullable";
import { type Endpoint, post } from "#core/service";
import { filledWith } from "#core/utils";

export type BaseRecord = Nullable<{
  id: string;
  persistStatus: string;
  /** "public": assigned out to others. */
  type: string;
}>;

/** The services expect every field of a new record, set or not. */
export const nulls = (fields: string): Record<string, null> => filledWith(null, fields.split(" "));

export const NEW_RECORD = {
  id: null,
  dr: 0,
  ...nulls("ts creator creationTime modifier modifiedTime"),
  persistStatus: "new",
  ...nulls("oldValue promptMessage"),
};

export const UNITS =
  "officeId officeCode officeName regionId regionCode regionName agencyId agencyCode agencyName cityUnitId";
export const SPARES = "ext01 ext02 ext03 ext04 ext05";

/** An edit replaces all rows: it sends the stored ones back as deleted. */
export const asDeleted = <Row extends object>(rows: readonly Row[]): Row[] =>
  rows.map((row) => ({ ...row, persistStatus: "fdel" }));

export function deleteRecords(endpoint: Endpoint, records: readonly BaseRecord[]): Promise<unknown> {
  const ids = records.map(({ id }) => id).join();
  return post(endpoint, { ids }, { query: { ids } });
}
