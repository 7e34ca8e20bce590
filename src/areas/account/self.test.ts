import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { postArea, workplace } from "#areas/account/self";
import { fakeLocalStorage } from "#core/fakeStorage";
import { setValueToLocalStorage, writeJSON } from "#core/storage";

const north = { id: "m1", name: "北区" };
const south = { id: "m12", name: "南区" };
const personPost = [
  { marketArea: "m1", marketAreaName: "北区一组", department: { name: "一处" } },
  { marketArea: ["m1"], marketAreaName: "北区二组", department: { name: "二处" } },
  { marketArea: 12, marketAreaName: "西区", department: { name: "四处" } },
  { marketArea: "m12", marketAreaName: "南区", department: { name: "三处" } },
];

beforeEach(() => fakeLocalStorage.clear());

function signIn(account: string, choice?: string, more: object = {}): void {
  writeJSON("personInfoStr", {
    organization: [{ organizationName: "一部", personPost }],
    marketArea: [north, south],
    ...more,
  });
  writeJSON("userInfoStr", { _A_P_userLoginName: "wang" });
  writeJSON("preAccounts", { account });
  if (choice) setValueToLocalStorage("wangcurrentRoleAndOrganize", choice);
}

test("the profile shows the market area by the name on the user's post", () => {
  const cases: [account: string, choice: string | undefined, shown: string][] = [
    ["wang", "r1,o1,m1", "北区二组"],
    ["wang", "r1,o1,12", "西区"],
    ["wang", "r1,o1,m9", ""],
    ["wang", "r1,o1,null", "一部"],
    ["123456789", undefined, "一部"],
    ["13800001111", "r1,o1,undefined", "三处"],
  ];
  for (const [account, choice, shown] of cases) {
    fakeLocalStorage.clear();
    signIn(account, choice);
    assert.equal(postArea(), shown, `${account} ${choice}`);
  }
});

test("the home page names the area chosen on this phone, else the server's, else the business unit", () => {
  signIn("wang", "r1,o1,m12", { currentMarketArea: north });
  assert.equal(workplace(), "南区");
  signIn("wang", "r1,o1,null", { currentMarketArea: north });
  assert.equal(workplace(), "北区");
  signIn("wang", "r1,o1,null");
  assert.equal(workplace(), "一部");
});
