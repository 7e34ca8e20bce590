import assert from "node:assert/strict";
import { test } from "node:test";
import { paged, type Row, search } from "#standin/query";

const noon = (day: string) => new Date(`${day}T12:00`).getTime();

const shops: Row[] = [
  {
    id: "a",
    code: "0212",
    name: "100%纯酒坊",
    canalTypeId: "c1",
    marketAreaId: "area021201",
    sold: 9,
    visited: "2024-03-01 09:30:00",
    ts: noon("2024-03-01"),
    bases: [{ isEnable: 1, gradeId: "g1" }],
  },
  {
    id: "b",
    code: "021201",
    name: "Bar (No.1)",
    canalType: { id: "c2", code: "05" },
    sold: 10,
    visited: null,
    ts: noon("2024-03-02"),
    bases: [
      { isEnable: 2, gradeId: "g1" },
      { isEnable: 1, gradeId: "g2" },
    ],
  },
  { id: "c", code: "0215", name: "酒坊", canalTypeId: "c3", sold: 100, ts: noon("2024-03-03"), bases: [] },
];

const found = (query: Row) =>
  search(shops, query)
    .map(({ id }) => id)
    .join("");

test("filters", () => {
  const cases: [Row, string][] = [
    [{}, "abc"],
    [{ search_EQ_name: "", search_IN_id: "", search_LIKE_visited: "%%", search_type: "1" }, "abc"],
    [{ search_EQ_sold: "10" }, "b"],
    [{ search_NOTEQ_id: "b" }, "ac"],
    [{ search_IN_id: "a,c," }, "ac"],
    [{ search_NOTIN_id: ["a", "b"] }, "c"],

    // References, nested or flat, and lists inside the record
    [{ "search_EQ_canalType.id": "c1" }, "a"],
    [{ "search_EQ_canalType.id": "c2" }, "b"],
    [{ search_EQ_canalType$id: "c3" }, "c"],
    [{ search_IN_canalType: "c2,c3" }, "bc"],
    [{ "search_EQ_canalType.code": "05" }, "b"],
    [{ "search_IN_marketArea.id": "area0215,area0212" }, "a"],
    [{ "search_EQ_bases.isEnable": 1 }, "ab"],
    [{ "search_NOTEQ_bases.isEnable": 2 }, "ac"],
    [{ "search_EQ_bases.grade.id": "g2" }, "b"],

    // Patterns, as a query and as a JSON body carry them
    [{ search_LIKE_name: "%酒坊%" }, "ac"],
    [{ search_LIKE_name: "%25酒坊%25" }, "ac"],
    [{ search_LIKE_name: "%250%" }, ""],
    [{ search_LIKE_name: "%25%" }, ""],
    [{ search_LIKE_name: "酒坊" }, "c"],
    [{ search_LIKE_name: "%bar (no.%" }, "b"],
    [{ search_LIKE_name: "%.%" }, "b"],
    [{ LIKE_name: "100%" }, "a"],

    // Ranges over numbers, texts and points in time
    [{ search_GTE_sold: "10" }, "bc"],
    [{ search_LT_sold: "10" }, "a"],
    [{ search_LTE_visited: "2024-03-01 09:30:00" }, "a"],
    [{ search_GTE_ts_date: String(noon("2024-03-02")), search_LT_ts_date: "2024-03-03" }, "b"],
    [{ search_GTE_visited_date: String(noon("2024-02-29")) }, "a"],
  ];
  for (const [query, expected] of cases) assert.equal(found(query), expected, JSON.stringify(query));
});

test("order: codes by their characters, numbers by size, what is missing first", () => {
  const cases: [string | string[], string][] = [
    ["sold,desc", "cba"],
    ["code", "abc"],
    ["ts,", "abc"],
    ["visited,asc", "bca"],
    ["visited,asc,sold,desc", "cba"],
    [["visited,asc", "sold,desc"], "cba"],
    ["visited,sold,desc", "acb"],
  ];
  for (const [sort, expected] of cases) assert.equal(found({ sort }), expected, String(sort));
});

test("paging", () => {
  assert.deepEqual(paged(shops, { page: "1", size: "2" }), {
    content: [shops[2]],
    totalElements: 3,
    totalPages: 2,
  });
  assert.deepEqual(paged(shops, {}), { content: shops, totalElements: 3, totalPages: 1 });
  assert.deepEqual(paged([], { page: 0, size: 15 }), { content: [], totalElements: 0, totalPages: 0 });
});
