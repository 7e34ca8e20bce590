/** The terminals on record around a place. */
import { type FoundPlace, NO_REGION, withAddress } from "#areas/maps/place";
import type { TerminalPerson, TerminalSupplier } from "#areas/terminals/terminal";
import { type Listing, listService, readPage, rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, type Paged } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";
import { type Point, pointOf } from "#phone/map/point";

export type NearbyTerminalRecord = Nullable<{
  id: string;
  code: string;
  name: string;
  addr: string;
  longitude: number;
  latitude: number;
  mobile: string;
  /** The contact person. */
  person: string;
  /** Metres from the centre of the search. */
  distance: number;
  canalTypeId: string;
  seniorTerminalTypeId: string;
  terminalGradeId: string;
  /** Only the place picker's service sends these. */
  terminalSuppliers: TerminalSupplier[];
  terminalPersons: TerminalPerson[];
  pcode: string;
}>;

/** All that the user may see within `search_distance` kilometres. */
export async function terminalsAround(centre: Point, conditions: object): Promise<NearbyTerminalRecord[]> {
  const request = { ...aroundUser(centre), search_type: 0, ...conditions };
  return rowsOf(await get<NearbyTerminalRecord[]>("HTTP_POS_AROUND", request));
}

/** The request parameters for the user and the centre of the search. */
export const aroundUser = ({ longitude, latitude }: Point) => ({
  search_longitude: String(longitude),
  search_latitude: String(latitude),
  userid: getValueFromLocalStorage("userId"),
});

/** A row of the place picker that stands for a terminal on record. */
export interface RecordedPlace extends FoundPlace {
  terminal?: NearbyTerminalRecord;
}

const SIZE = 15;

const listAll = listService<NearbyTerminalRecord, object, Paged<NearbyTerminalRecord>>(
  "HTTP_POS_AROUND_ALL",
  {
    read: (reply) => ({
      rows: readPage<NearbyTerminalRecord>("HTTP_POS_AROUND_ALL", reply).rows,
      total: reply?.totalElements ?? (reply?.totalPages ?? 0) * SIZE,
    }),
  },
);

/** The enabled terminals of all business units: those within a kilometre, or those of a name however far away. */
export function listRecorded({ longitude, latitude }: Point, name?: string): Listing<RecordedPlace> {
  const terminals = listAll({
    search_distance: name ? 1000 : 1,
    search_EQ_longitude: longitude,
    search_EQ_latitude: latitude,
    search_EQ_isEnable: 1,
    search_LIKE_name: name,
  });
  return withAddress({
    size: SIZE,
    async fetchPage(index) {
      const { rows, total } = await terminals.fetchPage(index);
      return { rows: rows?.map(asPlace), total };
    },
  });
}

function asPlace(terminal: NearbyTerminalRecord): RecordedPlace {
  const distance = Number.parseFloat(String(terminal.distance));
  return {
    ...NO_REGION,
    ...pointOf(terminal),
    id: terminal.id ?? "",
    name: terminal.name ?? "",
    address: terminal.addr ?? "",
    pcode: terminal.pcode ?? "",
    distance: Number.isNaN(distance) ? undefined : distance,
    terminal,
  };
}
