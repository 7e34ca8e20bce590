import assert from "node:assert/strict";
import { test } from "node:test";
import { wrongImports } from "./imports";

const wrong = (sources: Record<string, string>) => wrongImports(new Map(Object.entries(sources)));

test("imports may point downwards, to records of another area and to later modules", () => {
  const fine = {
    "core/a": 'import type { B } from "#core/b";\nimport data from "./data.json";',
    "core/b": 'import { a } from "#core/a";\nexport const later = () => import("#core/c");',
    "core/c": 'import { b } from "#core/b";',
    "session/start": 'import {\n  a,\n  type A,\n} from "#core/a";',
    "areas/visits/pages/plan": 'import "#session/start";\nexport { row } from "#areas/customers/records";',
    "areas/visits/min/pages/plan": 'import Plan from "#areas/visits/pages/plan";',
    "standin/server": 'import { router } from "#core/a";\nimport "node:http";',
  };
  assert.deepEqual(wrong(fine), []);
});

test("every other import is refused", () => {
  const cases: [from: string, statement: string, reason: RegExp][] = [
    ["core/a", 'import type { Page } from "#screen/page";', /screen lies above core/],
    ["blocks/a", 'const later = await import("#session/login");', /session lies above blocks/],
    ["session/a", 'export * from "#areas/visits/records";', /areas lies above session/],
    [
      "areas/visits/pages/a",
      'import {\n  type Row,\n  row,\n} from "#areas/customers/pages/list";',
      /belongs to its area/,
    ],
    ["areas/visits/a", 'import { b } from "./b";', /by alias/],
    ["core/a", 'import { startServer } from "#standin/server";', /stand-in/],
    ["standin/a", 'import { toast } from "#screen/dialogs";', /stand-in/],
  ];
  for (const [from, statement, reason] of cases) {
    const [found, ...more] = wrong({ [from]: `/** What it is for. */\n${statement}` });
    assert.match(found ?? "nothing", reason, statement);
    assert.equal(more.length, 0);
  }
});

test("a cycle is reported with its path", () => {
  const round = {
    "core/a": 'import "#core/b";',
    "core/b": 'import "#core/c";',
    "core/c": 'import "#core/b";',
  };
  assert.deepEqual(wrong(round), ["cycle: core/b → core/c → core/b"]);
});

test("two areas may not import each other, even through different files", () => {
  const mutual = {
    "areas/customers/search": 'import "#areas/agreements/agreement";',
    "areas/agreements/search": 'import "#areas/customers/customer";',
  };
  assert.deepEqual(wrong(mutual), ["cycle: areas/customers → areas/agreements → areas/customers"]);
});
