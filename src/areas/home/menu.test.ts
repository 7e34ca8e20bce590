import assert from "node:assert/strict";
import { before, test } from "node:test";
import "#core/fakeStorage";
import {
  type AppMenuEntry,
  approvalTile,
  buildMenu,
  findTile,
  type HomeMenu,
  tileQuery,
} from "#areas/home/menu";
import { writeJSON } from "#core/storage";

before(() => writeJSON("personInfoStr", { organization: [{ organizationCode: "0212" }] }));

const entry = (id: string, more: AppMenuEntry = {}): AppMenuEntry => ({
  applyCode: `APP${id}`,
  applyName: `模块${id}`,
  applyIcon: "uifont icon-customer",
  applyUrl: `pages/module${id}`,
  isshow: 1,
  ...more,
});
const ids = (menu: HomeMenu) =>
  Object.values(menu).map(({ tiles }) => tiles.map(({ moduleId }) => moduleId).join());

test("the menu's shown entries become tiles, block by block", () => {
  const sections = [
    { childDto: [entry("1")] },
    {
      applyName: "终端",
      childDto: [
        entry("201"),
        entry("202", { isshow: "1" }),
        entry("203", { isshow: 0 }),
        entry("204", { isshow: "0" }),
        entry("205", { isshow: undefined }),
        entry("206", { organizationCode: "0212" }),
        entry("207", { organizationCode: "0215" }),
      ],
    },
    { childDto: [entry("301", { organizationCode: "0215" })] },
    {},
    { childDto: [entry("5")] },
    { childDto: [entry("601"), entry("602", { organizationCode: "0215" })] },
  ];
  assert.deepEqual(ids(buildMenu(sections)), ["201,202,206", "301", "", "601"]);
  assert.equal(buildMenu(sections).MyTaps.title, "终端");
  assert.deepEqual(ids(buildMenu(sections.slice(0, 3))), ["201,202,206", "301", "", ""]);
  assert.deepEqual(ids(buildMenu([null, null])), ["", "", "", ""]);
});

test("a module listed in two blocks opens the first one's page, with the query it needs", () => {
  const menu = buildMenu([
    {},
    { childDto: [entry("208", { applyUrl: "pages/first" }), entry("201")] },
    {},
    { childDto: [entry("208", { applyUrl: "pages/second" })] },
  ]);
  const query = (id: string) => tileQuery(findTile(menu, id)!);
  assert.equal(findTile(menu, "208")?.applyUrl, "pages/first");
  assert.deepEqual(query("208"), { junpPath: "homes" });
  assert.deepEqual(query("201"), { selfPid: "201" });
  assert.equal(findTile(menu, "999"), undefined);
});

test("the pending-approvals dot is on the inbox tile, else on the all-modules tile", () => {
  const inbox = entry("611", { applyUrl: "pages/examineSubmit.html?from=home" });
  const more = entry("118", { applyUrl: "pages/moreWorkModule" });
  const marked = (...childDto: AppMenuEntry[]) => approvalTile(buildMenu([{}, { childDto }]))?.moduleId;
  assert.equal(marked(more, inbox), "611");
  assert.equal(marked(entry("201"), more), "118");
  assert.equal(marked(entry("201")), undefined);
});

test("null fields of one entry cost no other tile", () => {
  const entries = [
    entry("1", { applyCode: null }),
    entry("2", { applyIcon: null, applyUrl: null }),
    entry("3"),
  ];
  const menu = buildMenu([null, { applyName: null, childDto: entries }, { childDto: null }]);
  assert.deepEqual(ids(menu), [",2,3", "", "", ""]);
  assert.equal(findTile(menu, "2")?.className, "");
  assert.equal(approvalTile(menu), undefined);
});
