import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { fakeLocalStorage } from "#core/fakeStorage";
import { setValueToLocalStorage, writeJSON } from "#core/storage";
import {
  type AuthorizationRecord,
  appUser,
  authorization,
  currentOrganization,
  currentRole,
  department,
  marketAreas,
  person,
  salesOrganization,
  userMarketArea,
} from "#core/user";

const north = { id: "m1", name: "北区" };
const south = { id: "m2", name: "南区" };

beforeEach(() => fakeLocalStorage.clear());

const signIn = (record: AuthorizationRecord) => writeJSON("personInfoStr", record);

test("a missing, unreadable or partial record answers like an empty one", () => {
  const answers = () => [
    authorization(),
    person(),
    appUser(),
    currentRole(),
    currentOrganization(),
    department(),
    userMarketArea(),
    salesOrganization().code ?? {},
  ];
  const empty = answers().map(() => ({}));
  assert.deepEqual(answers(), empty);
  setValueToLocalStorage("personInfoStr", '{"person": {"id"');
  assert.deepEqual(answers(), empty);
  assert.deepEqual(marketAreas(), []);
  setValueToLocalStorage(
    "personInfoStr",
    '{"person": null, "authority": {"role": []}, "organization": [{}]}',
  );
  assert.deepEqual(answers().slice(1), empty.slice(1));
});

test("the current role, business unit and department are the record's first ones", () => {
  const unit = { organizationId: "o1", organizationCode: "0212", organizationName: "一部" };
  signIn({
    authority: { role: [{ roleCode: "0001" }], roleList: [{ roleCode: "0002" }, { roleCode: "0001" }] },
    organization: [{ ...unit, personPost: [{ department: { id: "d1" } }, { department: { id: "d2" } }] }],
  });
  assert.equal(currentRole().roleCode, "0001");
  assert.equal(currentOrganization().organizationId, "o1");
  assert.equal(department().id, "d1");
  assert.deepEqual(salesOrganization(), { code: "0212", name: "一部" });

  signIn({ organization: [{ ...unit, saleOrganizationCode: "S1", saleOrganizationName: "销售一部" }] });
  assert.deepEqual(salesOrganization(), { code: "S1", name: "销售一部" });
});

test("the market area is the chosen one, else the server's, else the first", () => {
  writeJSON("userInfoStr", { _A_P_userLoginName: "li" });
  const choose = (choice: string) => setValueToLocalStorage("licurrentRoleAndOrganize", choice);

  signIn({ marketArea: [north, south] });
  assert.deepEqual(userMarketArea(), north);
  choose("0001,o1,null");
  assert.deepEqual(userMarketArea(), north);
  choose("0001,o1,m2");
  assert.deepEqual(userMarketArea(), south);

  signIn({ marketArea: [north, south], currentMarketArea: south });
  choose("0001,o1,m1");
  assert.deepEqual(userMarketArea(), north);
  choose("0001,o1,elsewhere");
  assert.deepEqual(userMarketArea(), south);

  // Another account on the same phone has its own choice.
  writeJSON("userInfoStr", { _A_P_userLoginName: "wang" });
  choose("0001,o1,m1");
  assert.deepEqual(userMarketArea(), south);
});

test("the department is that of the post in the market area the user works for", () => {
  const personPost = [
    { marketArea: "m1", department: { id: "d1" } },
    { marketArea: ["m2", "m3"], department: { id: "d2" } },
  ];
  signIn({ organization: [{ personPost }], marketArea: [north, south], currentMarketArea: south });
  assert.equal(department().id, "d2");
});
