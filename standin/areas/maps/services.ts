/** Outlets and customers around a place. */

import { known } from "#standin/data/team";
import { degrees, TOWN_CENTRE } from "#standin/data/town";
import { hostile } from "#standin/demo";
import { type Call, type Row, service } from "#standin/engine";
import { metresBetween } from "#standin/map/places";
import { provide } from "#standin/provide";
import { paged, search } from "#standin/query";
import { ok } from "#standin/reply";

provide({
  services: [
    service("HTTP_POS_AROUND_ALL", recordedOutlets),
    service("HTTP_POS_AROUND", outletsAround),
    service("HTTP_CUTOMER_NEAR_MAP", customersAround),
  ],
  // The demo's phone stands on the main square, and the map first shows 500 metres around it.
  afterLoad({ outlets }) {
    const central = outlets
      .filter(({ countyName, organizationId }) => countyName === "历下区" && organizationId === "org0212")
      .slice(-8);
    for (const [index, outlet] of hostile([], central).entries()) {
      const reach = 0.0012 + index * 0.0002;
      outlet["latitude"] = degrees(TOWN_CENTRE.latitude + reach * Math.sin(index * 2.4));
      outlet["longitude"] = degrees(TOWN_CENTRE.longitude + reach * Math.cos(index * 2.4));
    }
  },
  tiles: [
    {
      id: "290",
      name: "客户地图",
      icon: "icon-workbench_map",
      url: "pages/customerMap",
      sections: { salesman: "客户与活动" },
    },
  ],
});

/** The rows within so many kilometres, the nearest first, each with its `distance` in metres. */
function within(rows: Row[], longitude: string, latitude: string, kilometres: string): Row[] {
  const centre = { longitude: Number(longitude), latitude: Number(latitude) };
  return rows
    .filter((row) => row["longitude"] && row["latitude"])
    .map((row) => {
      const at = { longitude: Number(row["longitude"]), latitude: Number(row["latitude"]) };
      return { ...row, ...at, distance: Math.round(metresBetween(at, centre)) };
    })
    .filter(({ distance }) => distance <= Number(kilometres) * 1000)
    .sort((one, other) => one.distance - other.distance);
}

const asNearby = (outlet: Row): Row => ({
  ...outlet,
  addr: outlet["address"],
  mobile: outlet["contictsPhone"],
  person: outlet["contictsPerson"],
});

function recordedOutlets({ query, tables, user }: Call) {
  const { search_EQ_longitude, search_EQ_latitude, search_distance, search_LIKE_name = "" } = query;
  const wanted = known(tables.outlets, user).filter(
    ({ isEnable, name }) => isEnable === 1 && name.includes(search_LIKE_name),
  );
  return paged(within(wanted, search_EQ_longitude, search_EQ_latitude, search_distance).map(asNearby), query);
}

function outletsAround({ query, tables, user }: Call) {
  const { search_longitude, search_latitude, search_distance, search_type, ...conditions } = query;
  return ok(
    within(
      search(known(tables.outlets, user), conditions),
      search_longitude,
      search_latitude,
      search_distance,
    ).map(asNearby),
  );
}

/** The map's filter sends terminal types as channel types: a dealer counts as of the types that it supplies. */
function customersAround({ query, tables, user }: Call) {
  const types = String(query["search_EQ_channelType.id"] ?? "")
    .split(",")
    .filter(Boolean);
  const supplies = (id: string) =>
    tables.outlets.some(
      (outlet) =>
        types.includes(outlet["seniorTerminalTypeId"]) &&
        outlet["terminalSuppliers"]?.some(({ customerId }: Row) => customerId === id),
    );
  const wanted = known(tables.customers, user).filter(
    ({ id, ownerId }) =>
      String(query["search_type"]).includes(ownerId === user["person"]?.id ? "0" : "1") &&
      (types.length === 0 || supplies(id)),
  );
  const near = within(wanted, query["search_longitude"], query["search_latitude"], query["search_distance"]);
  return ok(
    near.map(({ id, code, name, detailAddr, mobile, longitude, latitude, channelTypeId }) => ({
      id,
      code,
      name,
      addr: detailAddr,
      mobile,
      longitude,
      latitude,
      typeId: channelTypeId,
    })),
  );
}
