import assert from "node:assert/strict";
import { test } from "node:test";
import { CustomerPhotos, type PictureRecord } from "#areas/customers/customerPhotos";

const photo = (picType: string, more?: Partial<PictureRecord>): PictureRecord => ({
  fileUrl: `/${picType}.jpg`,
  displayUrl: `/files/${picType}.jpg`,
  fileGroup: "1",
  picType,
  ...more,
});
const photos = (codes: string, kind?: string) =>
  new CustomerPhotos(
    codes
      .split(" ")
      .filter(Boolean)
      .map((code) => photo(code)),
    kind,
  );

test("the first required photo that is missing is named", () => {
  const cases: [kind: string | undefined, codes: string, missing: string | undefined][] = [
    ["applyClientType", "", "法人身份证正面不能为空！"],
    ["applyClientType", "102 108 109 110 112 113 114", "法人身份证正面不能为空！"],
    ["applyClientType", "101 102 108 109 110 112 113 114", "仓库外景不能为空！"],
    ["applyClientType", "101 102 108 109 110 111 112 113 114", undefined],
    ["commonClientType", "101 102", "门店外景不能为空！"],
    ["commonClientType", "105", undefined],
    ["potentialClientType", "", undefined],
    [undefined, "", undefined],
    ["constructor", "", undefined],
  ];
  for (const [kind, codes, missing] of cases)
    assert.equal(photos(codes, kind).missing(), missing, `${kind} ${codes}`);
});

test("only photos that a slot shows are counted", () => {
  assert.equal(photos("101 105 105 117 999", "commonClientType").count, 2);
});

test("a stored photo is marked for the save, a new one goes at once", () => {
  const given = [photo("105", { id: "1" }), photo("101", { persistStatus: "new" }), photo("999")];
  const changed = new CustomerPhotos(given, "commonClientType");
  for (const { slots } of changed.groups)
    for (const slot of slots) {
      const shown = changed.at(slot);
      if (shown) changed.remove(shown);
    }
  assert.deepEqual(
    changed.files.map(({ picType, persistStatus }) => [picType, persistStatus]),
    [
      ["105", "fdel"],
      ["999", undefined],
    ],
  );
  assert.equal(changed.missing(), "门店外景不能为空！");
  assert.equal(given[0]!.persistStatus, undefined);
});
