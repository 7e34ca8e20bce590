import type { SmokeEntries } from "../support/smoke";

const square = { lng: 117.0215, lat: 36.6612 };
const card = { name: "泉城名烟名酒", addr: "泉城路188号", phone: "13800000000" };

export default {
  "pages/adjustposition": { query: square },
  "pages/posdragmap": { query: square, shows: "酒" },
  "pages/mapposition": { query: { ...square, address: "泉城路188号", customerId: "customer10001" } },
  "pages/lineAroundcustomer": { query: (db) => ({ line: db.outlets.slice(0, 4) }) },
  "pages/maps_map_sub": { query: card, shows: card.name },
  "pages/map_search_result": { query: card, shows: card.name },
} satisfies SmokeEntries;
