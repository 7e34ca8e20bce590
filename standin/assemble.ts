/** Joins what the areas provide, and refuses anything declared twice. */
import type { Row, Service, TableName, Tables } from "#standin/engine";
import type { Provision } from "#standin/provide";

export function assemble(provisions: Provision[]): { seeds: Tables; services: Service[] } {
  const tables = provisions.flatMap(({ tables = {} }) => Object.entries<Row[]>(tables));
  refuseDuplicates("table", tables, ([name]) => name);
  const seeds = Object.fromEntries(tables.map(([name, rows]) => [name, [...rows]])) as unknown as Tables;
  for (const [name, rows] of provisions.flatMap(({ rows = {} }) => Object.entries<Row[]>(rows)))
    seeds[name as TableName].push(...rows);

  const services = provisions.flatMap(({ services = [] }) => services);
  const bills = provisions.flatMap(({ bills = [] }) => bills);
  const tiles = provisions.flatMap(({ tiles = [] }) => tiles);
  refuseDuplicates("service", services, requestOf);
  refuseDuplicates("process", bills, ({ process }) => process);
  refuseDuplicates("tile", tiles, ({ id }) => id);
  refuseDuplicates(
    "template",
    seeds.templates ?? [],
    (row) => `${row["busiObject"]} ${row["organizationId"] ?? ""}`,
  );

  for (const { afterLoad } of provisions) afterLoad?.(seeds);
  return { seeds, services: services.sort((a, b) => specificity(b) - specificity(a)) };
}

function requestOf({ method, path, when = {} }: Service): string {
  const conditions = Object.entries(when).map(([name, value]) => `${name}=${value}`);
  return [method, path.replace(/:\w+/g, ":"), ...conditions.sort()].join(" ");
}

/** Where several services fit a request, a literal path wins over a pattern, and more conditions over fewer. */
const specificity = ({ path, when = {} }: Service): number =>
  Object.keys(when).length - 100 * path.split(":").length;

function refuseDuplicates<T>(kind: string, items: T[], nameOf: (item: T) => string): void {
  const seen = new Set<string>();
  for (const name of items.map(nameOf)) {
    if (seen.has(name)) throw new Error(`The stand-in declares the ${kind} "${name.trim()}" twice`);
    seen.add(name);
  }
}
