import assert from "node:assert/strict";
import { test } from "node:test";
import { regionOf } from "#areas/customers/customer";
import { hasRequiredPictures } from "#areas/customers/customerPhotos";
import { scopeChoices, toScopeBlock, toScopeRow } from "#areas/customers/forms/businessScope";
import {
  ageProblem,
  capitalProblem,
  digitsProblem,
  hasSpecialInvoice,
  isSpecialInvoiceType,
} from "#areas/customers/forms/checks";
import { toRecord } from "#areas/customers/forms/draft";

test("ages, counts and the registered capital are checked as numbers, and blanks pass", () => {
  for (const age of [null, "", " ", 0, "12.5", "999.5", "+30"])
    assert.equal(ageProblem(age), false, `${age}`);
  for (const age of ["-3", "abc", "3."]) assert.equal(ageProblem(age), "年龄必须为正数!");
  assert.equal(ageProblem("1000"), "年龄输入不合法!");
  assert.equal(digitsProblem(" ", "年销量"), false);
  assert.equal(digitsProblem("50000.00", "年销量"), false);
  assert.equal(digitsProblem("1.5", "年销量"), "年销量必须是数字!");
  for (const capital of ["1234567890.12", "100.", "1000000.00000000", "人民币壹仟贰佰万元整左右"])
    assert.equal(capitalProblem(capital), false);
  assert.equal(capitalProblem("12345678901"), "资金状况整数不能大于10位!");
  assert.equal(capitalProblem("1.234"), "资金状况小数不能大于2位!");
});

test("a special-invoice tax class is known by its ERP id or its own", () => {
  const [erpId, id] = ["1001Z01000000003W0WB", "1f559bb5-936f-4c71-bd86-e15f0c0958bc"];
  assert.deepEqual(
    [erpId, id, "other", null].map((taxtypeId) => hasSpecialInvoice({ taxtypeId })),
    [true, true, false, false],
  );
  assert.deepEqual([{ id: "a", extOne: erpId }, { id }, { id: "a" }].map(isSpecialInvoiceType), [
    true,
    true,
    false,
  ]);
});

test("a scope row lists its choices in table order and keeps a stored brand that the table lacks", () => {
  const entry = (id: string) => ({ id, name: `名${id}`, code: `C${id}` });
  const tables = { brand: [entry("1"), entry("2"), entry("3")], prodline: [entry("7")] };
  const block = toScopeBlock({
    brandId: "9,2",
    brandName: "停产,名2",
    brandCode: "C9,C2",
    prodlineId: null,
    staffUserId: "p1",
  });
  assert.deepEqual(
    scopeChoices(block, "brand", tables).map(({ name }) => name),
    ["名1", "名2", "名3", "停产"],
  );
  assert.deepEqual(toScopeRow({ ...block, brand: [...block.brand, "1"] }, tables), {
    brandId: "1,2,9",
    brandName: "名1,名2,停产",
    brandCode: "C1,C2,C9",
    prodlineId: "",
    prodlineName: "",
    prodlineCode: "",
    staffUserId: "p1",
  });
});

test("removed pictures and a prospect's store front don't count towards the required ones", () => {
  const rows = (kinds: string) => kinds.split(" ").map((fileId) => ({ fileId, fileUrl: `/${fileId}.jpg` }));
  const eight = rows("101 102 108 109 110 111 113 114");
  const removed = (fileId: string) => ({ id: "1", fileId, persistStatus: "fdel" });
  assert.equal(hasRequiredPictures([...eight, removed("112"), ...rows("117")], "applyClientType"), false);
  assert.equal(hasRequiredPictures([...eight, removed("112"), ...rows("112")], "applyClientType"), true);
  assert.equal(hasRequiredPictures([removed("105"), ...rows("101")], "commonClientType"), false);
});

test("what is sent has no lone blanks, keeps 0 and null, and leaves the form's blocks out", () => {
  const draft = {
    bank: " ",
    townId: " ",
    dotnum: 0,
    phone: null,
    years: " 30 ",
    iPrivateUserSize: "12",
    scopes: [],
  };
  assert.deepEqual(toRecord(draft), {
    bank: "",
    townId: null,
    dotnum: 0,
    phone: null,
    years: "30",
    iPrivateUserSize: 12,
  });
});

test("the region joins the names that are there", () => {
  assert.equal(
    regionOf({ provinceName: "山东省", cityName: "济南市", countyName: "null", townName: null }),
    "山东省 济南市",
  );
  assert.equal(regionOf({ addr: "null" }), "");
});
