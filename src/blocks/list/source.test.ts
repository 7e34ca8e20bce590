import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import { allRows, continuedBy, getRows, listService } from "#blocks/list/source";
import { fakeService } from "#core/fakeService";

interface Bill {
  id: string;
}
const bills: Bill[] = [{ id: "1" }, { id: "2" }];

test("each service gets its own paging parameters", async () => {
  fakeService.answer = { body: { content: bills, totalElements: 7 } };
  await listService<Bill>("some/list")({ sort: "ts,desc" }).fetchPage(2);
  assert.deepEqual(fakeService.last().query, { sort: "ts,desc", page: "2", size: "15" });

  const numbered = listService<Bill, object>("some/list", {
    firstPage: 1,
    pageName: "pageNumber",
    sizeName: "pageSize",
  });
  await numbered({ pageSize: 20 }).fetchPage(0);
  assert.deepEqual(fakeService.last().query, { pageNumber: "1", pageSize: "20" });

  const whole = listService<Bill>("some/list", { size: 0 })();
  assert.equal(whole.size, 0);
  await whole.fetchPage(0);
  assert.deepEqual(fakeService.last().query, {});

  const posted = listService<Bill, { keyword: string }>("some/list", {
    method: "POST",
    firstPage: 1,
    size: 20,
  });
  await posted({ keyword: "a" }).fetchPage(0);
  assert.deepEqual(JSON.parse(fakeService.last().body), { keyword: "a", page: 1, size: 20 });
});

test("rows and total are found where the service puts them", async () => {
  const plain = listService<Bill>("some/list");
  const named = listService<Bill, object, { respdata: { bills: Bill[] }; count: number }>("some/list", {
    read: (reply) => ({
      rows: reply?.respdata?.bills,
      total: reply?.count,
    }),
  });
  for (const [service, body, expected] of [
    [plain, { content: bills, totalElements: 7 }, { rows: bills, total: 7 }],
    [plain, { status: 1, data: bills }, { rows: bills }],
    [plain, { status: 1, data: null }, { rows: undefined, total: undefined }],
    [named, { respdata: { bills }, count: 9 }, { rows: bills, total: 9 }],
  ] as const) {
    fakeService.answer = { body };
    assert.deepEqual(await service().fetchPage(0), expected);
  }
  for (const body of [bills, { content: bills }]) {
    fakeService.answer = { body };
    assert.deepEqual(await getRows("some/list"), bills);
  }
  fakeService.answer = { body: { records: bills, total: 7 } };
  await assert.rejects(plain().fetchPage(0), { kind: "server" });
});

test("further pages may use another method than the first", async () => {
  const road = (name: string) => ({ size: 10, fetchPage: async (page: number) => ({ rows: [name + page] }) });
  const both = continuedBy(road("found"), road("area"));
  assert.deepEqual([(await both.fetchPage(0)).rows, (await both.fetchPage(1)).rows], [["found0"], ["area1"]]);
});

test("all rows are fetched up to the total, or else up to a page that isn't full", async () => {
  const cases: [pages: number[][], total: number | undefined, requests: number][] = [
    [
      [
        [1, 2],
        [3, 4],
      ],
      4,
      2,
    ],
    [[[1], [2], [3]], 3, 3],
    [[[1, 2], [3]], undefined, 2],
    [[[1, 2]], 9, 2],
  ];
  for (const [pages, total, requests] of cases) {
    let asked = 0;
    const fetchPage = async (index: number) => {
      asked++;
      return { rows: pages[index], total };
    };
    assert.deepEqual(await allRows({ size: 2, fetchPage }), pages.flat());
    assert.equal(asked, requests);
  }
});
