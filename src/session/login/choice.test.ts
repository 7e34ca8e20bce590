import assert from "node:assert/strict";
import { test } from "node:test";
import type { AuthorizationRecord } from "#core/user";
import { currentChoice, isOpen, narrowed, withoutAlternatives } from "#session/login/choice";

const role = (roleCode: string) => ({ roleCode, roleName: `角色${roleCode}` });
const unit = (organizationId: string) => ({ organizationId, organizationName: `事业部${organizationId}` });
const area = (id: string) => ({ id, name: `市场${id}` });

/** A record with these grants; the first role and unit are current unless told otherwise. */
const record = (
  roles: string[],
  units: string[],
  areas: string[],
  current: { role?: string; unit?: string; area?: string } = {},
): AuthorizationRecord => ({
  authority: { role: [role(current.role ?? roles[0]!)], roleList: roles.map(role) },
  organization: [unit(current.unit ?? units[0]!)],
  organizationList: units.map(unit),
  marketArea: areas.map(area),
  currentMarketArea: current.area ? area(current.area) : undefined,
});

test("only what the server's current choice leaves open has to be chosen", () => {
  const cases: [string, AuthorizationRecord, string[], boolean][] = [
    ["nothing to choose", record(["G1"], ["u1"], ["a1"]), ["G1", "u1", "a1"], false],
    ["no areas at all", record(["G1"], ["u1"], []), ["G1", "u1", "null"], false],
    ["a stale unit, but only one", record(["G1"], ["u1"], ["a1"], { unit: "u9" }), ["G1", "u1", "a1"], false],
    ["a valid role of two", record(["G1", "G2"], ["u1"], ["a1"], { role: "G2" }), ["G2", "u1", "a1"], false],
    ["a lost role of two", record(["G1", "G2"], ["u1"], ["a1"], { role: "G9" }), ["G9", "u1", "a1"], true],
    ["a lost unit of two", record(["G1"], ["u1", "u2"], [], { unit: "u9" }), ["G1", "u9", "null"], true],
    ["no area of two", record(["G1"], ["u1"], ["a1", "a2"]), ["G1", "u1", "null"], true],
    ["an area of two", record(["G1"], ["u1"], ["a1", "a2"], { area: "a2" }), ["G1", "u1", "a2"], false],
  ];
  for (const [name, given, choice, open] of cases) {
    const chosen = withoutAlternatives(given, currentChoice(given));
    assert.deepEqual(chosen, choice, name);
    assert.equal(isOpen(given, chosen), open, name);
  }
});

test("the only market area replaces a former one that the server still names", () => {
  const moved = record(["G1"], ["u1"], ["a1"], { area: "a9" });
  withoutAlternatives(moved, currentChoice(moved));
  assert.deepEqual(moved.currentMarketArea, area("a1"));
});

test("the session's record names the chosen role and unit and keeps everything to choose from", () => {
  const given = record(["G1", "G2"], ["u1", "u2"], ["a1", "a2"], { area: "a1" });
  const session = narrowed(given, "G2", "u2");
  assert.deepEqual(session.authority, { role: [role("G2")], roleList: [role("G1"), role("G2")] });
  assert.deepEqual(session.organization, [unit("u2")]);
  assert.equal(session.currentOrgnizeId, "u2");
  assert.deepEqual([session.marketArea, session.currentMarketArea], [given.marketArea, area("a1")]);
  const numbered = { ...given, organizationList: [{ organizationId: 1 }, { organizationId: 2 }] };
  const { organization } = narrowed(numbered as unknown as AuthorizationRecord, "G2", "2");
  assert.deepEqual(organization, [{ organizationId: 2 }]);
  // A choice that the record does not know leaves it as it came.
  assert.deepEqual(narrowed(given, "G9", "").authority?.role, given.authority?.role);
});
