import assert from "node:assert/strict";
import { test } from "node:test";
import {
  type Choosing,
  missingChoice,
  type Offer,
  startChoosing,
  tapArea,
  tapRole,
  tapUnit,
  warnings,
} from "#session/chooser/rules";

const offer: Offer = {
  units: [
    {
      organizationId: "u1",
      organizationName: "一部",
      personPost: [
        { post: { code: "07" }, marketArea: "a1" },
        { post: { code: "03" }, marketArea: ["a2", "a3"] },
        { post: {}, marketArea: "a1" },
        { post: { code: "09" } },
      ],
    },
    {
      organizationId: "u2",
      organizationName: "二部",
      personPost: [{ post: { code: "09" }, marketArea: "a3" }],
    },
    { organizationId: "u3", organizationName: "三部" },
  ],
  areas: [
    { id: "a1", name: "东区", organizationId: "u1" },
    { id: "a2", name: "西区", organizationId: "u1" },
    { id: "a3", name: "南区", organizationId: ["u1", "u2", "u3"] },
    { id: "a4", name: "北区" },
  ],
  roles: [
    { roleCode: "G07", roleName: "代表", organizationList: ["u1"] },
    { roleCode: "G03", roleName: "主任", organizationList: "u1,u2" },
    { roleCode: "G09", roleName: "巡查", organizationList: ["u2"] },
    { roleCode: "G08", roleName: "游客" },
  ],
};
const withoutAreas: Offer = { ...offer, areas: [] };

/** Taps entries by their names, from the start on. */
function after(from: Offer, ...taps: string[]): Choosing {
  return taps.reduce((now, name) => {
    const unit = from.units.find((one) => one.organizationName === name);
    const area = from.areas.find((one) => one.name === name);
    if (unit) return tapUnit(from, now, unit);
    if (area) return tapArea(from, now, area);
    return tapRole(now, from.roles.find((one) => one.roleName === name)!);
  }, startChoosing(from));
}

/** "chosen | areas that can be chosen | roles that can be chosen" */
const inWords = ({ unit, area, role, openAreas, openRoles }: Choosing): string =>
  [
    [unit?.organizationName, area?.name, role?.roleName].filter(Boolean),
    openAreas.map(({ name }) => name),
    openRoles.map(({ roleName }) => roleName),
  ].join(" | ");

test("every tap enables the matching entries and clears the dependent ones", () => {
  const cases: [Offer, string[], string][] = [
    [offer, [], " |  | "],
    [offer, ["东区", "代表"], " |  | "],
    [offer, ["一部"], "一部 | 东区,西区,南区 | "],
    [offer, ["一部", "东区"], "一部,东区 | 东区,西区,南区 | 代表"],
    [offer, ["一部", "东区", "代表"], "一部,东区,代表 | 东区,西区,南区 | 代表"],
    [offer, ["一部", "东区", "主任"], "一部,东区 | 东区,西区,南区 | 代表"],
    [offer, ["一部", "东区", "代表", "代表"], "一部,东区 | 东区,西区,南区 | 代表"],
    [offer, ["一部", "东区", "代表", "南区"], "一部,南区 | 东区,西区,南区 | 主任"],
    [offer, ["一部", "东区", "东区"], "一部 | 东区,西区,南区 | 代表"],
    [offer, ["一部", "东区", "代表", "二部"], "二部 | 南区 | "],
    [offer, ["二部", "南区"], "二部,南区 | 南区 | 巡查"],
    [offer, ["三部", "南区"], "三部,南区 | 南区 | "],
    // A deselected business unit still enables its areas, but no role.
    [offer, ["一部", "东区", "代表", "一部"], " | 东区,西区,南区 | "],
    [offer, ["一部", "一部", "东区"], "东区 | 东区,西区,南区 | "],
    [withoutAreas, [], " |  | 代表,主任,巡查,游客"],
    [withoutAreas, ["游客"], "游客 |  | 代表,主任,巡查,游客"],
    [withoutAreas, ["游客", "二部"], "二部 |  | 主任,巡查"],
    [withoutAreas, ["二部", "二部"], " |  | 主任,巡查"],
  ];
  for (const [from, taps, expected] of cases)
    assert.equal(inWords(after(from, ...taps)), expected, taps.join(" → "));
});

test("a role whose code names no post is open in its business unit", () => {
  const salesman = { roleCode: "0001", roleName: "业务员", organizationList: ["u1"] };
  const plain: Offer = { ...offer, roles: [...offer.roles, salesman] };
  assert.equal(inWords(after(plain, "一部", "东区")), "一部,东区 | 东区,西区,南区 | 代表,业务员");
  assert.equal(inWords(after(plain, "二部", "南区")), "二部,南区 | 南区 | 巡查");
  assert.equal(inWords(after(plain, "一部", "一部", "东区")), "东区 | 东区,西区,南区 | ");
});

test("ids may come as numbers in one place and as texts in another", () => {
  const mixed = {
    units: [
      { organizationId: 12, organizationName: "一部", personPost: [{ post: { code: "07" }, marketArea: 5 }] },
    ],
    areas: [
      { id: "5", name: "东区", organizationId: 12 },
      { id: 6, name: "西区", organizationId: ["12"] },
      { id: 7, name: "南区", organizationId: 112 },
    ],
    roles: [
      { roleCode: "G07", roleName: "代表", organizationList: [12] },
      { roleCode: "0001", roleName: "业务员", organizationList: "11,12" },
    ],
  } as unknown as Offer;
  assert.equal(inWords(after(mixed, "一部", "东区")), "一部,东区 | 东区,西区 | 代表,业务员");
});

test("the role is asked for first, a market area only where there are any", () => {
  const cases: [Offer, string[], string | undefined][] = [
    [offer, [], "请选择角色"],
    [offer, ["一部", "东区"], "请选择角色"],
    [offer, ["一部", "东区", "代表", "东区", "代表"], "请选择区域市场"],
    [offer, ["一部", "东区", "代表"], undefined],
    [withoutAreas, ["代表"], "请选择事业部"],
    [withoutAreas, ["一部", "代表"], undefined],
  ];
  for (const [from, taps, text] of cases)
    assert.equal(missingChoice(from, after(from, ...taps)), text, taps.join(" → "));
});

test("entries that belong to no business unit are named", () => {
  assert.deepEqual(warnings(offer), [
    "该账户的【游客】角色没有关联事业部ID，请联系管理员解决！",
    "该账户的【北区】角色没有关联区域市场ID，请联系管理员解决2！",
  ]);
});
