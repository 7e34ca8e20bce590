import assert from "node:assert/strict";
import { test } from "node:test";
import { expect } from "@playwright/test";
import { saveBody } from "#areas/terminals/form/body";
import {
  categoryRefusal,
  clashesWithOtherDealers,
  clashesWithTakenOver,
} from "#areas/terminals/form/categories";
import { resolveMapDistrict } from "#areas/terminals/form/district";
import { type FormUser, type MapPlace, TerminalDraft } from "#areas/terminals/form/draft";
import type { Terminal } from "#areas/terminals/terminal";

const division = (code: string, name: string, parent: string) => ({
  id: `${code}000000`,
  code: `${code}000000`,
  name,
  parentId: `${parent}000000`,
  parentFullName: "",
});
const district = (codes: string, names: string) => ({
  ids: codes.split(" ").map((code) => `${code}000000`),
  names: names.split(" "),
});

const LIXIA = district("370000 370100 370102", "山东省 济南市 历下区");
const SHIZHONG = district("370000 370100 370103", "山东省 济南市 市中区");
const LISTS = {
  units: [],
  counties: [division("370102", "历下区", "370100"), division("370103", "市中区", "370100")],
};
const PLACE: MapPlace = {
  lng: 117,
  lat: 36,
  address: "泉城路1号",
  name: "老张烟酒",
  cityname: "济南市",
  adname: "市中区",
  adcode: "370103",
};
const UNKNOWN = { ...PLACE, adname: "新区", adcode: "370199" };
const USER: FormUser = { organizationId: "unit", personId: "me", marketArea: { id: "area" } };

const stored = (more: Terminal = {}): Terminal => ({
  ...{
    id: "t1",
    name: "老张烟酒",
    address: "泉城路1号",
    latitude: 35,
    longitude: 116,
    organizationId: "unit",
  },
  ...{ provinceId: LIXIA.ids[0], cityId: LIXIA.ids[1], countyId: LIXIA.ids[2], provinceName: "山东省" },
  ...{
    canalTypeId: "c1",
    seniorTerminalTypeId: "type1",
    terminalGradeId: "g1",
    secondaryTerminalTypeId: "second1",
    headPhoto: "/door.jpg",
  },
  ...{
    parentId: "p1",
    parentCode: "P1",
    parentName: "银座",
    contictsPerson: "老张",
    remark: "旧",
    businessName: null,
  },
  terminalSuppliers: [
    {
      id: "s1",
      customerId: "other",
      customerName: "别家",
      productCategoryId: "A",
      productCategoryName: "白酒",
      personName: "小李",
    },
    { id: "s2", customerId: "own", customerName: "自家", productCategoryId: "B" },
  ],
  terminalAttachGroupDtos: [{ id: "group", list: [{ id: "f1" }] }],
  ...more,
});

function open({
  record,
  isStandalone = false,
  user = USER,
}: {
  record?: Terminal;
  isStandalone?: boolean;
  user?: FormUser;
} = {}) {
  const draft = new TerminalDraft({}, user, isStandalone);
  if (record) draft.startEdit(record);
  else draft.startNew(LIXIA);
  draft.offerGroups([{ id: "group", list: null }]);
  return draft;
}

type Step = (draft: TerminalDraft) => unknown;
const type: Step = ({ fields }) =>
  Object.assign(fields, {
    canalTypeId: "mine",
    seniorTerminalTypeId: "myType",
    contictsPerson: "我",
    remark: "新",
  });
const place =
  (picked = PLACE): Step =>
  (draft) =>
    draft.takePlace(picked, LISTS);
const takeOver =
  (more?: Terminal): Step =>
  (draft) =>
    draft.takeOver(stored(more));
const noDuplicate: Step = (draft) => draft.noDuplicate();
const decline: Step = (draft) => draft.decline();
const choose =
  (chosen: typeof LIXIA): Step =>
  (draft) =>
    draft.chooseDistrict(chosen);

const CLEAN = {
  id: undefined,
  canalTypeId: null,
  terminalGradeId: null,
  parentName: null,
  headPhoto: null,
  remark: "",
  rows: 1,
  files: 0,
};
const NO_PLACE = { address: "", name: "", latitude: null, longitude: null };

/** The steps on a new form, and what it would save and has locked after them. */
const CASES: [string, Step[], object][] = [
  [
    "a place moves the county",
    [place()],
    { countyId: SHIZHONG.ids[2], addr: "山东省 济南市 市中区", latitude: 36, name: "老张烟酒" },
  ],
  [
    "a renamed county takes its new name",
    [choose(district("370000 370100 370103", "山东省 济南市 旧名区")), place()],
    { countyId: SHIZHONG.ids[2], addr: "山东省 济南市 市中区" },
  ],
  ["a refused place leaves nothing behind", [place(), place(UNKNOWN)], NO_PLACE],
  ["another district drops the place", [place(), choose(LIXIA)], NO_PLACE],
  ["the same district keeps the place", [place(), choose(SHIZHONG)], { latitude: 36, address: "泉城路1号" }],
  [
    "no duplicate keeps the input",
    [type, place(), noDuplicate],
    { canalTypeId: "mine", remark: "新", name: "老张烟酒" },
  ],
  [
    "a decline empties the name alone",
    [type, place(), decline],
    { canalTypeId: "mine", remark: "新", name: "", address: "泉城路1号" },
  ],
  [
    "a take-over edits the found terminal",
    [type, place(), takeOver()],
    {
      id: "t1",
      canalTypeId: "c1",
      seniorTerminalTypeId: "type1",
      terminalGradeId: "g1",
      secondaryTerminalTypeId: "second1",
      parentCode: "P1",
      contictsPerson: "老张",
      latitude: 36,
      rows: 3,
      files: 1,
      locked: "name,channel",
      // The check for duplicates may answer fewer fields. Null would delete them.
      terminalBases: undefined,
      terminalPersons: undefined,
    },
  ],
  [
    "another unit's contact isn't copied",
    [type, place(), takeOver({ organizationId: "x" })],
    { contictsPerson: "我" },
  ],
  [
    "a second take-over keeps nothing of the first",
    [
      place(),
      takeOver(),
      place(),
      takeOver({ id: "t2", canalTypeId: "c2", parentId: null, remark: null, headPhoto: null }),
    ],
    { id: "t2", canalTypeId: "c2", parentName: null, remark: null, headPhoto: null, rows: 3 },
  ],
  ["no duplicate undoes a take-over", [place(), takeOver(), place(), noDuplicate], { ...CLEAN, locked: "" }],
  ["a decline undoes a take-over", [place(), takeOver(), decline], { ...CLEAN, name: "", locked: "" }],
  [
    "another place undoes a take-over before the check",
    [place(), takeOver(), place({ ...PLACE, name: "隔壁烟酒" })],
    { ...CLEAN, name: "隔壁烟酒", locked: "" },
  ],
  [
    "another district undoes a take-over",
    [place(), takeOver(), choose(LIXIA)],
    { ...CLEAN, ...NO_PLACE, locked: "" },
  ],
  ["the same place keeps a take-over", [place(), takeOver(), place()], { id: "t1", locked: "name,channel" }],
];

for (const [name, steps, expected] of CASES)
  test(name, () => {
    const draft = open();
    for (const step of steps) step(draft);
    const body = saveBody(draft);
    const seen: Record<string, unknown> = {
      ...body,
      rows: body.terminalSuppliers?.length,
      files: draft.fields.terminalAttachGroupDtos?.flatMap(({ list }) => list ?? []).length,
      locked: (["name", "channel"] as const).filter((control) => draft.isLocked(control)).join(),
    };
    assert.deepEqual(Object.fromEntries(Object.keys(expected).map((key) => [key, seen[key]])), expected);
  });

test("a plain place clears the terminal of the pick before", () => {
  const draft = open();
  assert.deepEqual(draft.takePlace({ ...PLACE, backTerminalList: { id: "t1" } }, LISTS), {
    checksDuplicate: true,
  });
  assert.equal(draft.existing?.id, "t1");
  draft.takePlace({ ...PLACE, backTerminalList: [] }, LISTS);
  assert.equal(draft.existing?.id, undefined);
});

test("a place is checked for duplicates though the map doesn't know its city or its county", () => {
  const draft = open();
  assert.deepEqual(draft.takePlace({ ...PLACE, cityname: "" }, LISTS), { checksDuplicate: true });
  assert.deepEqual(draft.district, SHIZHONG);
  const inCity = { ...PLACE, adname: "", adcode: "370100" };
  assert.deepEqual(draft.takePlace(inCity, LISTS), { checksDuplicate: true });
  assert.deepEqual(draft.district, SHIZHONG);
  const elsewhere = { ...PLACE, cityname: "", adname: "仙桃市", adcode: "429004" };
  assert.match(draft.takePlace(elsewhere, LISTS).alert ?? "", /仙桃市/);
});

test("a county under the municipality's other unit moves the city too", () => {
  const chosen = district("500000 500100 500103", "重庆市 市辖区 渝中区");
  const lists = {
    units: [division("500200", "县", "500000")],
    counties: [division("500230", "丰都", "500200")],
  };
  const moved = resolveMapDistrict(chosen, { cityname: "重庆市", adname: "丰都县", adcode: "500230" }, lists);
  assert.deepEqual(moved, district("500000 500200 500230", "重庆市 县 丰都县"));
});

test("an edit fills in a missing district and position, and nothing else", () => {
  const draft = open({ record: stored({ latitude: 0, countyId: null }) });
  assert.deepEqual(
    (["district", "map", "address"] as const).map((control) => draft.isLocked(control)),
    [false, false, true],
  );
  draft.chooseDistrict(LIXIA);
  assert.deepEqual(draft.takePlace({ ...PLACE, name: "别的店" }, LISTS), {});
  expect(saveBody(draft)).toMatchObject({ name: "老张烟酒", latitude: 36, countyId: LIXIA.ids[2] });
});

test("an edit by a dealer's staff sends what is shown, and the other dealers' rows as they were", () => {
  const bases = [
    { organizationId: "unit", state: 2, isEnable: 2 },
    { organizationId: "x", state: 2, isEnable: 2 },
  ];
  const draft = open({ record: stored({ terminalBases: bases }), user: { ...USER, dealer: { id: "own" } } });
  Object.assign(draft.fields, { remark: "", headPhoto: null });
  expect(saveBody(draft)).toMatchObject({
    ...{ persistStatus: "upd", remark: "", headPhoto: null, businessName: null },
    terminalSuppliers: [
      { id: "s2", persistStatus: "upd", personId: "me", originalCustomerId: "own" },
      { id: "s1", persistStatus: "upd", originalCustomerId: "other" },
    ],
    terminalBases: [{ state: 0, isEnable: 1 }, bases[1]],
    terminalMarkets: [{ cityMarketId: "area", terminalStoreId: "t1", persistStatus: "new" }],
  });

  const row = draft.suppliers[0]!;
  row.productCategoryId = "B,A";
  assert.deepEqual(clashesWithOtherDealers(draft), [
    "该终端已存在品项：白酒，请联系【别家】的【小李】删除对应的品项。",
  ]);
  row.persistStatus = "fdel";
  assert.deepEqual(clashesWithOtherDealers(draft), []);
});

test("an edit adds no market row if only the kind of its id differs", () => {
  const record = stored({ terminalMarkets: [{ id: "m1", cityMarketId: 50 as unknown as string }] });
  const draft = open({ record, user: { ...USER, marketArea: { id: "50" } } });
  assert.equal(saveBody(draft).terminalMarkets?.length, 1);
});

test("whoever saves a terminal becomes responsible for the suppliers of his business unit", () => {
  const suppliers = ["kept", "removed", "another unit's"].map((id, index) => ({
    ...{ id, customerId: id, productCategoryId: id },
    ...{ organizationId: index < 2 ? "unit" : "x", personId: "colleague" },
  }));
  const draft = open({ record: stored({ terminalSuppliers: suppliers }) });
  draft.suppliers[1]!.persistStatus = "fdel";
  expect(saveBody(draft).terminalSuppliers).toMatchObject([
    { organizationId: "unit", personId: "me", persistStatus: "upd" },
    { organizationId: "unit", personId: "me", persistStatus: "fdel" },
    { organizationId: "x", personId: "colleague", persistStatus: "upd" },
  ]);
});

test("a category is refused for other live rows and for those of a taken-over terminal", () => {
  const draft = open();
  const rows = [
    { productCategoryId: "X" },
    { productCategoryId: "Y,ZZ" },
    { productCategoryId: "W", persistStatus: "fdel" },
  ];
  draft.fields.terminalSuppliers = rows;
  const refusal = (id: string) =>
    Object.keys(categoryRefusal(draft, rows[0]!, [{ id, text: id }]) ?? {}).join();
  assert.deepEqual(["X", "Y", "Z", "W", "A"].map(refusal), ["", "toast", "", "", ""]);
  draft.takeOver(stored());
  assert.equal(refusal("A"), "alert");
  assert.deepEqual(clashesWithTakenOver(draft), []);
  Object.assign(rows[1]!, { productCategoryId: "Y,A", productCategoryName: "黄酒,白酒" });
  assert.match(clashesWithTakenOver(draft).join(), /^该终端已存在白酒，[^,]*$/);
});

test("the standalone page passes stored rows through, and shows those of a terminal of its own unit", () => {
  const draft = open({ record: stored({ cityMarketId: "elsewhere" }), isStandalone: true });
  assert.equal(draft.suppliers.length, 0);
  assert.deepEqual(saveBody(draft).terminalSuppliers, stored().terminalSuppliers);
  assert.equal(saveBody(draft).cityMarketId, "area");

  assert.match(draft.takePlace(UNKNOWN, LISTS).alert!, /370199000000的'新区'档案，请手动选择/);
  assert.ok(draft.isLocked("name"));
  draft.noDuplicate();
  assert.equal(saveBody(draft).id, "t1");

  draft.takeOver(stored({ id: "t2" }));
  assert.deepEqual(
    draft.suppliers.map(({ persistStatus }) => persistStatus),
    ["upd", "upd"],
  );
  draft.takeOver(stored({ id: "t3", organizationId: "x", terminalSuppliers: [{ id: "s9" }] }));
  assert.deepEqual(saveBody(draft).terminalSuppliers, [{ id: "s9" }]);

  draft.takeOver(stored({ id: "t4" }));
  draft.takePlace({ ...PLACE, name: "隔壁烟酒" }, LISTS);
  expect(saveBody(draft)).toMatchObject({ name: "隔壁烟酒", terminalSuppliers: [{ persistStatus: "new" }] });
  assert.equal(saveBody(draft).id, undefined);
});
