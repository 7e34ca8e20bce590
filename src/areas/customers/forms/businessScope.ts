/** The business-scope blocks of an application: between the record's joined lists and the form's chips. */
import type { BusinessScopeRow } from "#areas/customers/customer";
import type { TableEntry } from "#areas/customers/lookupTables";
import type { Maybe } from "#core/nullable";

export interface ScopeTables {
  brand: TableEntry[];
  prodline: TableEntry[];
}
type Kind = keyof ScopeTables;

export interface ScopeBlock {
  /** The chosen ids. */
  brand: string[];
  prodline: string[];
  staffUserId?: string | null;
  staffUserName?: string | null;
  /** The row that the block started from. */
  stored: BusinessScopeRow;
}

const split = (joined: Maybe<string>): string[] =>
  String(joined ?? "")
    .split(",")
    .map((part) => part.trim());

function storedEntries(row: BusinessScopeRow, kind: Kind): TableEntry[] {
  const names = split(row[`${kind}Name`]);
  const codes = split(row[`${kind}Code`]);
  return split(row[`${kind}Id`])
    .map((id, index) => ({ id, name: names[index] ?? "", code: codes[index] ?? "" }))
    .filter(({ id }) => id);
}

export const toScopeBlock = (row: BusinessScopeRow): ScopeBlock => ({
  brand: storedEntries(row, "brand").map(({ id }) => id),
  prodline: storedEntries(row, "prodline").map(({ id }) => id),
  staffUserId: row.staffUserId,
  staffUserName: row.staffUserName,
  stored: row,
});

/** The table's entries, then the stored ones that it lacks: an edit must not drop those unseen. */
export function scopeChoices(block: ScopeBlock, kind: Kind, tables: ScopeTables): TableEntry[] {
  const isListed = ({ id }: TableEntry) => tables[kind].some((entry) => entry.id === id);
  return [...tables[kind], ...storedEntries(block.stored, kind).filter((entry) => !isListed(entry))];
}

export function toScopeRow(block: ScopeBlock, tables: ScopeTables): BusinessScopeRow {
  const joined = (kind: Kind, field: keyof TableEntry) =>
    scopeChoices(block, kind, tables)
      .filter(({ id }) => block[kind].includes(id))
      .map((entry) => entry[field])
      .join();
  return {
    brandId: joined("brand", "id"),
    brandName: joined("brand", "name"),
    brandCode: joined("brand", "code"),
    prodlineId: joined("prodline", "id"),
    prodlineName: joined("prodline", "name"),
    prodlineCode: joined("prodline", "code"),
    staffUserId: block.staffUserId,
  };
}
