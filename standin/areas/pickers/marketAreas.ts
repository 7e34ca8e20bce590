/** The market areas, level by level as the user may see them. */

import { type Call, list, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged, type Row } from "#standin/query";

provide({
  services: [
    service("HTTP_CUSTOMERS_REFER_MARKETAREAS", areasOfLevel),
    list("reze-zeb-base-ext/app/ext/market-area/market-areas-auth-ref", "marketAreas", { only: isOfUnit }),
  ],
});

/** 1 is the whole organisation, 2 to 4 are regions, branches and city units; `idepth` asks for the top alone. */
function areasOfLevel(call: Call) {
  const { search_type, search_id: parentId, idepth } = call.query;
  const level = Number(search_type ?? (idepth && 2));
  const { tables, query } = call;
  if (level === 1)
    return paged(
      tables.organizations.map(({ code, name }) => ({ id: code, code, name, parentCode: null })),
      query,
    );
  const isBelow = (area: Row) => !parentId || parents(area, call).includes(parentId);
  const areas = tables.marketAreas.filter((area) => area["level"] === level && isOfUnit(area, call));
  return paged(areas.filter(isBelow), query);
}

/** The organisation goes by its id and by its code. */
function parents({ parentId, organizationId }: Row, { tables }: Call): unknown[] {
  if (parentId) return [parentId];
  return [organizationId, tables.organizations.find(({ id }) => id === organizationId)?.["code"]];
}

function isOfUnit({ organizationId }: Row, { user }: Call): boolean {
  return !user["choice"] || organizationId === user["choice"].organization;
}
